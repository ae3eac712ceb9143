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
const FIRST_TALK = 50100
const FIRST_TUTORIAL = 53

/** The time in which the first line of a page is uncovered, in frames. */
const REVEAL_TIME = 60
/** The time after which the page turns by itself, in frames. */
const PAGE_TIME = 300

const TEXT = { x: 270, y: 100, width: 675, height: 115 }
/** A strip covers each line of the text until it is uncovered. */
const STRIP_Y = [70, 42, 14]
const STRIP_HEIGHT = 35
/** In points per frame. */
const REVEAL_SPEED = 12

const FINGER_EFFECT = 14
const FINGER_POSITION = { x: 900, y: 60 }
const OWN_PORTRAIT_SCALE = 0.6

const LOWER_BAND_HEIGHT = 126

/** The speaker's name if the player himself speaks. */
const PLAYER_HIMSELF = '0'
const NO_PORTRAIT = '0'

/** A story dialog between two fights, page by page, with the portrait and the name of the speaker. */
export class NewlyCopyTalkView extends QVPanel {
  private readonly portrait = this.addOwn(new QVSprite())
  private readonly text = this.addOwn(facade.displayFactory.newQVLabel(20))
  private readonly strips: readonly QVImageView[]
  private id = 0
  private pages: string[][] = []
  private index = -1
  private shownPortrait = ''
  /** The timer and the finger of the current page. */
  private running: Disposable[] = []
  private isRevealing = false

  constructor(private readonly controller: ScenePanelController) {
    super('newlyCopyTalkView.ExportJson', { closesWithSession: true })
    const { winWidth, winHeight } = gameData
    this.find('bg', QVImageView).setContentSize(winWidth, winHeight)
    this.find('upBg', QVImageView).setContentSize(winWidth, 88)
    this.find('upBg').setPosition(0, winHeight - 88)
    // The same picture as above, upside down, so that its golden line is on the inner side
    const downBg = this.find('downBg', QVImageView)
    downBg.setContentSize(winWidth, LOWER_BAND_HEIGHT)
    downBg.setScale(1, -1)
    downBg.setPosition(0, LOWER_BAND_HEIGHT)
    this.find('jumpBtn').setPosition(winWidth - 80, winHeight - 45)
    this.portrait.setPosition(130, 132)
    this.text.setAnchorPoint(0, 1)
    this.text.setPosition(TEXT.x, TEXT.y)
    this.text.setDimensions(TEXT.width, TEXT.height)
    this.strips = STRIP_Y.map(y => {
      const strip = this.addOwn(makeBoard('bar/ui_newlyBar3.jpg', TEXT.width, STRIP_HEIGHT))
      strip.setPosition(TEXT.x, y)
      return strip
    })
    this.onPress({ bg: this.uncoverOrTurnPage, jumpBtn: this.end })
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.end)
  }

  /** Replaces the talk that is shown. */
  setInfo(descriptionId: string | number) {
    this.id = Number(descriptionId)
    this.pages = facade.stringUtils.strItemSplitToStrs(facade.descriptTable.getDescript(descriptionId))
    this.index = -1
    this.nextPage()
  }

  private nextPage() {
    this.stop()
    const page = this.pages[++this.index]
    if (!page) return this.end()
    const [portrait = NO_PORTRAIT, speaker = '', textId] = page
    const { nick, career } = gameData.selfPlayerInfo!
    const isPlayer = speaker === PLAYER_HIMSELF
    this.setTexts({ nameLabel: isPlayer ? nick : speaker })
    this.text.text = facade.descriptTable.getDescript(textId)
    this.portrait.setScale(isPlayer ? OWN_PORTRAIT_SCALE : 1)
    if (isPlayer) this.showPortrait(`outPic/roleImg${career}.png`)
    else this.showPortrait(portrait === NO_PORTRAIT ? '' : facade.resPath.getMonsterHead(`big${portrait}`))
    this.revealText()
  }

  private showPortrait(path: string) {
    if (path === this.shownPortrait) return
    this.shownPortrait = path
    this.portrait.visible = path !== ''
    if (path) this.showPicture(this.portrait, path)
  }

  /** Uncovers the first line from left to right, and then the other lines at once. */
  private revealText() {
    this.isRevealing = true
    for (const strip of this.strips) strip.visible = true
    let frames = 0
    this.running.push(
      this.eachFrame(() => {
        frames++
        if (this.isRevealing) this.uncoverFirstLine(frames * REVEAL_SPEED)
        if (frames === REVEAL_TIME) this.inviteTouch()
        if (frames >= PAGE_TIME) this.nextPage()
      }),
    )
  }

  private uncoverFirstLine(width: number) {
    const [strip] = this.strips
    strip!.x = TEXT.x + width
    strip!.setContentSize(Math.max(0, TEXT.width - width), STRIP_HEIGHT)
  }

  /** Shows a finger, which invites the player to turn the page. */
  private inviteTouch() {
    this.uncoverAll()
    const finger = showEffect(this, this, FINGER_EFFECT, FINGER_POSITION)
    if (finger) this.running.push(finger)
  }

  private uncoverAll() {
    this.isRevealing = false
    for (const strip of this.strips) strip.visible = false
  }

  private uncoverOrTurnPage() {
    if (this.isRevealing) this.uncoverAll()
    else this.nextPage()
  }

  private stop() {
    for (const each of this.running) this.drop(each)
    this.running = []
    this.uncoverFirstLine(0)
  }

  /** Closes the view and continues the game. Not called at a logout, since nothing must start then. */
  private end() {
    const { id } = this
    this.controller.hideNpcTalkView()
    if (id === FIRST_TALK) facade.guideShow(FIRST_TUTORIAL)
    else facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, true)
  }
}
