import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { makeBoard } from '../../../ui/common/board'
import { showEffect } from '../../../ui/common/showEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'

/** The first talk in the game, which is followed by a tutorial. */
const FIRST_TALK_ID = 50100
const FIRST_TUTORIAL_ID = 53

/** After this many frames the whole text of a page is uncovered. */
const UNCOVER_FRAMES = 60
/** After this many frames the page turns by itself. */
const FRAMES_PER_PAGE = 300

const TEXT_AREA = { x: 270, y: 100, width: 675, height: 115 }
/** Each line of the text has a strip that covers it at first. These are the y positions of the strips. */
const COVER_STRIP_YS = [70, 42, 14]
const COVER_STRIP_HEIGHT = 35
/** How fast the first line is uncovered, in points per frame. */
const UNCOVER_SPEED = 12

const FINGER_EFFECT_ID = 14
const FINGER_POSITION = { x: 900, y: 60 }
const PORTRAIT_POSITION = { x: 130, y: 132 }
const OWN_PORTRAIT_SCALE = 0.6

// The dialog has a band at the upper edge of the window and one at the lower edge.
const UPPER_BAND_HEIGHT = 88
const LOWER_BAND_HEIGHT = 126
/** Where the skip button stands, measured from the upper right corner. */
const SKIP_BUTTON_INSET = { right: 80, top: 45 }

/** The speaker's name if the player himself speaks. */
const PLAYER_AS_SPEAKER = '0'
const NO_PORTRAIT = '0'

/** A story dialog between two fights, page by page, with the portrait and the name of the speaker. */
export class NewlyCopyTalkView extends QVPanel {
  private readonly portrait = this.addOwn(new QVSprite())
  private readonly text = this.addOwn(facade.displayFactory.newQVLabel(20))
  private readonly strips: readonly QVImageView[]
  private id = 0
  /** For each page a portrait, the name of the speaker and the id of the text. */
  private pages: string[][] = []
  private pageIndex = -1
  private shownPortrait = ''
  /** The timer that turns the current page, and the finger that invites the player to turn it. */
  private pageAnimations: Disposable[] = []
  private isUncovering = false

  constructor(private readonly controller: ScenePanelController) {
    super('newlyCopyTalkView.ExportJson', { closesWithSession: true })
    this.layOutBands()
    this.portrait.name = 'portrait'
    this.portrait.setPosition(PORTRAIT_POSITION.x, PORTRAIT_POSITION.y)
    this.text.setAnchorPoint(0, 1)
    this.text.setPosition(TEXT_AREA.x, TEXT_AREA.y)
    this.text.setDimensions(TEXT_AREA.width, TEXT_AREA.height)
    this.strips = COVER_STRIP_YS.map(y => this.addStrip(y))
    this.onPress({ bg: this.uncoverOrTurnPage, jumpBtn: this.endTalk })
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.endTalk)
  }

  private layOutBands() {
    const { winWidth, winHeight } = gameData
    this.find('bg', QVImageView).setContentSize(winWidth, winHeight)
    const upperBand = this.find('upBg', QVImageView)
    upperBand.setContentSize(winWidth, UPPER_BAND_HEIGHT)
    upperBand.setPosition(0, winHeight - UPPER_BAND_HEIGHT)
    // The same picture as above, upside down, so that its golden line is on the inner side
    const lowerBand = this.find('downBg', QVImageView)
    lowerBand.setContentSize(winWidth, LOWER_BAND_HEIGHT)
    lowerBand.setScale(1, -1)
    lowerBand.setPosition(0, LOWER_BAND_HEIGHT)
    this.find('jumpBtn').setPosition(winWidth - SKIP_BUTTON_INSET.right, winHeight - SKIP_BUTTON_INSET.top)
  }

  private addStrip(y: number) {
    const strip = this.addOwn(makeBoard('bar/ui_newlyBar3.jpg', TEXT_AREA.width, COVER_STRIP_HEIGHT))
    strip.setPosition(TEXT_AREA.x, y)
    return strip
  }

  /** Replaces the talk that is shown. */
  setInfo(descriptionId: string | number) {
    this.id = Number(descriptionId)
    this.pages = facade.stringUtils.strItemSplitToStrs(facade.descriptTable.getDescript(descriptionId))
    this.pageIndex = -1
    // A scene tip would cover the name of the speaker.
    facade.tipsManager.quickTip.hideScene()
    this.nextPage()
  }

  private nextPage() {
    this.stopPageAnimations()
    this.pageIndex++
    const page = this.pages[this.pageIndex]
    if (!page) {
      this.endTalk()
      return
    }
    const [portrait = NO_PORTRAIT, speaker = '', textId] = page
    if (speaker === PLAYER_AS_SPEAKER) this.showPlayer()
    else this.showSpeaker(speaker, portrait)
    this.text.text = facade.descriptTable.getDescript(textId)
    this.uncoverText()
  }

  private showPlayer() {
    const { nick, career } = gameData.selfPlayerInfo!
    this.setTexts({ nameLabel: nick })
    this.showPortrait(`outPic/roleImg${career}.png`, OWN_PORTRAIT_SCALE)
  }

  private showSpeaker(name: string, portrait: string) {
    const path = portrait === NO_PORTRAIT ? '' : facade.resPath.getMonsterHead(`big${portrait}`)
    this.setTexts({ nameLabel: name })
    this.showPortrait(path, 1)
  }

  private showPortrait(path: string, scale: number) {
    this.portrait.setScale(scale)
    if (path === this.shownPortrait) return
    this.shownPortrait = path
    // While the file loads, the previous speaker's portrait must not stand beside the new name.
    this.portrait.visible = false
    this.showPicture(this.portrait, path, () => {
      if (path === this.shownPortrait) this.portrait.visible = true
    })
  }

  /** Uncovers the first line from left to right, and then the other lines at once. */
  private uncoverText() {
    this.isUncovering = true
    for (const strip of this.strips) strip.visible = true
    let frameCount = 0
    const timer = this.eachFrame(() => {
      frameCount++
      if (this.isUncovering) this.uncoverFirstLine(frameCount * UNCOVER_SPEED)
      if (frameCount === UNCOVER_FRAMES) this.inviteTouch()
      if (frameCount >= FRAMES_PER_PAGE) this.nextPage()
    })
    this.pageAnimations.push(timer)
  }

  /** Uncovers the start of the first line, by moving the left end of the strip that covers it. */
  private uncoverFirstLine(uncoveredWidth: number) {
    const strip = this.strips[0]!
    strip.x = TEXT_AREA.x + uncoveredWidth
    strip.setContentSize(Math.max(0, TEXT_AREA.width - uncoveredWidth), COVER_STRIP_HEIGHT)
  }

  /** Shows a finger, which invites the player to turn the page. */
  private inviteTouch() {
    this.uncoverAll()
    const finger = showEffect(this, this, FINGER_EFFECT_ID, FINGER_POSITION)
    if (finger) this.pageAnimations.push(finger)
  }

  private uncoverAll() {
    this.isUncovering = false
    for (const strip of this.strips) strip.visible = false
  }

  private uncoverOrTurnPage() {
    if (this.isUncovering) this.uncoverAll()
    else this.nextPage()
  }

  private stopPageAnimations() {
    for (const each of this.pageAnimations) this.drop(each)
    this.pageAnimations = []
    this.uncoverFirstLine(0)
  }

  /** Closes the view and continues the game. Not called at a logout, since nothing must start then. */
  private endTalk() {
    const { id } = this
    this.controller.hideNpcTalkView()
    if (id === FIRST_TALK_ID) facade.guideShow(FIRST_TUTORIAL_ID)
    else facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, true)
  }
}
