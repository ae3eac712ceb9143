import { facade, gameData } from '../../core/roots'
import type { Color, Point, Size } from '../../engine/geometry'
import { QVImageView } from '../widgets/QVImageView'
import type { QVLabel } from '../widgets/QVLabel'
import { QVSprite } from '../widgets/QVSprite'
import { RedDot } from './RedDot'

interface Style {
  frames: readonly [normal: string, selected: string]
  anchor: Readonly<Point>
  /** The size to which the picture is stretched. Without it the picture keeps its own size. */
  size?: Readonly<Size>
  fontSize: number
  label: Readonly<Point>
  label2?: Readonly<Point>
  /** The labels are left-aligned at their positions instead of centred. */
  isLeft?: boolean
  /** The title is written from top to bottom. */
  isVertical?: boolean
  /** The position of the red dot, for styles that have one. */
  redDot?: Readonly<Point>
}

const CENTRE_ANCHOR = { x: 0.5, y: 0.5 }
const LOWER_LEFT_ANCHOR = { x: 0, y: 0 }
const PLAIN_FRAMES = ['btn/ui_btn1_1.png', 'btn/ui_btn1_2.png'] as const
const PLAIN_INSETS = { x: 20, y: 27, width: 1, height: 1 }
const VERTICAL_TITLE_SIZE = { width: 26, height: 64 }

/** What the button looks like. `withCount` has a second label. */
export const TabSheetStyle = { vertical: 1, small: 2, smallVertical: 3, withCount: 4, wide: 5 } as const

const STYLES: Readonly<Record<number, Style>> = {
  [TabSheetStyle.vertical]: {
    frames: ['btn/ui_tabBtn1_1.png', 'btn/ui_tabBtn1_2.png'],
    anchor: CENTRE_ANCHOR,
    fontSize: 24,
    label: { x: 31, y: 63 },
    isVertical: true,
    redDot: { x: 48, y: 102 },
  },
  [TabSheetStyle.small]: {
    frames: PLAIN_FRAMES,
    anchor: LOWER_LEFT_ANCHOR,
    size: { width: 120, height: 55 },
    fontSize: 24,
    label: { x: 60, y: 27 },
  },
  [TabSheetStyle.smallVertical]: {
    frames: ['btn/ui_tabBtn2_1.png', 'btn/ui_tabBtn2_2.png'],
    anchor: LOWER_LEFT_ANCHOR,
    fontSize: 24,
    label: { x: 34, y: 47 },
    isVertical: true,
  },
  [TabSheetStyle.withCount]: {
    frames: PLAIN_FRAMES,
    anchor: { x: 0, y: 0.5 },
    size: { width: 273, height: 98 },
    fontSize: 30,
    label: { x: 30, y: 53 },
    label2: { x: 200, y: 53 },
    isLeft: true,
  },
  [TabSheetStyle.wide]: {
    frames: PLAIN_FRAMES,
    anchor: LOWER_LEFT_ANCHOR,
    size: { width: 185, height: 70 },
    fontSize: 26,
    label: { x: 90, y: 38 },
    redDot: { x: 174, y: 49 },
  },
}

const FLAG_Z_ORDER = 8
/** The flag is in the upper left corner of the wide buttons. */
const FLAG_POSITION = { x: 18, y: 62 }
const FLAG_TEXT_X = 28

/** A tab button in one of the styles of `TabSheetStyle`. Its panel places it and reacts to clicks. */
export class TabSheetButton extends QVImageView {
  private readonly style: Style
  private readonly label: QVLabel
  private readonly label2: QVLabel | null
  private readonly redDot: RedDot
  private selected = false
  private flagImg: QVSprite | null = null
  private flagLabel: QVLabel | null = null

  constructor(type: number = TabSheetStyle.vertical) {
    super()
    this.style = STYLES[type]!
    const { anchor, size, label, label2, redDot = LOWER_LEFT_ANCHOR } = this.style
    this.setAnchorPoint(anchor.x, anchor.y)
    this.setFrame(this.style.frames[0])
    if (size) {
      this.scale9 = true
      this.setCapInsets(PLAIN_INSETS)
      this.setContentSize(size.width, size.height)
    }
    this.label = this.addLabel(label)
    this.label2 = label2 ? this.addLabel(label2) : null
    this.redDot = new RedDot(this, redDot.x, redDot.y)
  }

  setSelected(value: boolean) {
    this.selected = value
    this.setFrame(this.style.frames[value ? 1 : 0])
  }

  getSelected() {
    return this.selected
  }

  setLabel(text: string) {
    this.label.text = text
  }

  setLabel2(text: string) {
    if (this.label2) this.label2.text = text
  }

  setLabelOffsetX(x: number) {
    this.label.x = x
  }

  setLabel2OffsetX(x: number) {
    if (this.label2) this.label2.x = x
  }

  setLabelColor(color: Readonly<Color>) {
    this.label.color = color
  }

  /** Shows or hides the red dot. */
  setShowPop(value: boolean) {
    this.redDot.show(value)
  }

  /** Shows a flag with a countdown to the server's next midnight. */
  setFlagImg() {
    const { serverTime } = gameData
    this.countDown(this.showFlag(14), serverTime.getSecondsLeftToday())
  }

  /** Shows a flag with the day of an event on which the tab opens. */
  setOpenDayFlag(day: number) {
    this.showFlag(16).text = `第${day}天`
  }

  override dispose() {
    this.setShowPop(false)
    for (const part of [this.label, this.label2, this.flagImg, this.flagLabel]) part?.dispose()
    super.dispose()
  }

  private showFlag(fontSize: number) {
    if (!this.flagImg) {
      this.flagImg = new QVSprite()
      this.flagImg.setFrame('bar/ui_tabBtnBar.png')
      this.flagImg.setPosition(FLAG_POSITION.x, FLAG_POSITION.y)
      this.addChild(this.flagImg, FLAG_Z_ORDER)
    }
    if (!this.flagLabel) {
      this.flagLabel = facade.displayFactory.newQVLabel(fontSize)
      this.flagLabel.setPosition(FLAG_TEXT_X, FLAG_POSITION.y)
      this.addChild(this.flagLabel, FLAG_Z_ORDER + 1)
    }
    return this.flagLabel
  }

  private addLabel({ x, y }: Readonly<Point>) {
    const { fontSize, isVertical = false, isLeft } = this.style
    const { displayFactory } = facade
    const size = isVertical ? VERTICAL_TITLE_SIZE : undefined
    const label = displayFactory.newQVLabel(fontSize, isVertical, size)
    if (isLeft) label.setAnchorPoint(0, 0.5)
    label.setPosition(x, y)
    this.addChild(label, 1)
    return label
  }
}
