import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { makeBoard } from '../../../ui/common/board'
import { showEffect } from '../../../ui/common/showEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'

/** The newcomers' first words, after which a finger leads on. */
const OPENING_TALK = 50100
const FIRST_GUIDE = 53

/** In frames: how long the first line takes to open, and when the page turns by itself. */
const REVEAL = 60
const PAGE_TIME = 300

/** Where the text stands, and how a strip over each of its lines goes aside. */
const TEXT = { x: 270, y: 100, width: 675, height: 115 }
const STRIPS = [70, 42, 14]
const STRIP_HEIGHT = 35
const REVEAL_SPEED = 12

const FINGER = 14
const FINGER_PLACE = { x: 900, y: 60 }
const OWN_HEAD = 0.6

/** How high the lower band is. */
const BAND = 126

const HIMSELF = '0'
const NOBODY = '0'

/** What is told between two fights, page by page, with who says it. */
export class NewlyCopyTalkView extends QVPanel {
  private readonly head = this.addOwn(new QVSprite())
  private readonly text = this.addOwn(facade.displayFactory.newQVLabel(20))
  private readonly strips: readonly QVImageView[]
  private id = 0
  private pages: string[][] = []
  private index = -1
  private shownHead = ''
  /** What belongs to the page that is shown. */
  private running: Disposable[] = []
  private isRevealing = false

  constructor(private readonly controller: ScenePanelController) {
    super('newlyCopyTalkView.ExportJson', { closesWithSession: true })
    const { winWidth, winHeight } = gameData
    this.find('bg', QVImageView).setContentSize(winWidth, winHeight)
    this.find('upBg', QVImageView).setContentSize(winWidth, 88)
    this.find('upBg').setPosition(0, winHeight - 88)
    // The same band upside down, with its golden line towards the picture
    const downBg = this.find('downBg', QVImageView)
    downBg.setContentSize(winWidth, BAND)
    downBg.setScale(1, -1)
    downBg.setPosition(0, BAND)
    this.find('jumpBtn').setPosition(winWidth - 80, winHeight - 45)
    this.head.setPosition(130, 132)
    this.text.setAnchorPoint(0, 1)
    this.text.setPosition(TEXT.x, TEXT.y)
    this.text.setDimensions(TEXT.width, TEXT.height)
    this.strips = STRIPS.map(y => {
      const strip = this.addOwn(makeBoard('bar/ui_newlyBar3.jpg', [20, 20], TEXT.width, STRIP_HEIGHT))
      strip.setPosition(TEXT.x, y)
      return strip
    })
    this.onPress({ bg: this.goOn, jumpBtn: this.end })
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.end)
  }

  /** A new talk takes the place of the one that is told. */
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
    const [portrait = NOBODY, speaker = '', textId] = page
    const { nick, career } = gameData.selfPlayerInfo!
    const isHimself = speaker === HIMSELF
    this.setTexts({ nameLabel: isHimself ? nick : speaker })
    this.text.text = facade.descriptTable.getDescript(textId)
    this.head.setScale(isHimself ? OWN_HEAD : 1)
    if (isHimself) this.showHead(`outPic/roleImg${career}.png`)
    else this.showHead(portrait === NOBODY ? '' : facade.resPath.getMonsterHead(`big${portrait}`))
    this.openText()
  }

  private showHead(path: string) {
    if (path === this.shownHead) return
    this.shownHead = path
    this.head.visible = path !== ''
    if (path) this.showPicture(this.head, path)
  }

  /** The first line opens like a scroll, the others with it at its end. */
  private openText() {
    this.isRevealing = true
    for (const strip of this.strips) strip.visible = true
    let frames = 0
    this.running.push(
      this.eachFrame(() => {
        frames++
        if (this.isRevealing) this.uncover(frames * REVEAL_SPEED)
        if (frames === REVEAL) this.invite()
        if (frames >= PAGE_TIME) this.nextPage()
      }),
    )
  }

  /** The first line, from its left end. */
  private uncover(width: number) {
    const [strip] = this.strips
    strip!.x = TEXT.x + width
    strip!.setContentSize(Math.max(0, TEXT.width - width), STRIP_HEIGHT)
  }

  private invite() {
    this.showAll()
    const finger = showEffect(this, this, FINGER, FINGER_PLACE)
    if (finger) this.running.push(finger)
  }

  private showAll() {
    this.isRevealing = false
    for (const strip of this.strips) strip.visible = false
  }

  private goOn() {
    if (this.isRevealing) this.showAll()
    else this.nextPage()
  }

  private stop() {
    for (const each of this.running) this.drop(each)
    this.running = []
    this.uncover(0)
  }

  /** What follows a talk is no matter of its view: who logs out in the middle of it starts nothing. */
  private end() {
    const { id } = this
    this.controller.hideNpcTalkView()
    if (id === OPENING_TALK) facade.guideShow(FIRST_GUIDE)
    else facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, true)
  }
}
