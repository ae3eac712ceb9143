import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { LevelType } from '../../data/LevelType'
import type { Point, Rect, Size } from '../../engine/geometry'
import { NumberView } from '../../ui/common/NumberView'
import { showCompanion } from '../../ui/common/showCompanion'
import { QVNode } from '../../ui/widgets/QVNode'
import { QVSprite } from '../../ui/widgets/QVSprite'

interface Preview {
  /** From it on the player has this one, and sees the next. */
  level: number
  style: number
  place: Readonly<Point>
}

const { style_Horse, style_Pet, style_Wind, style_Foot, style_FaBao, style_ZhengLing, style_ShenJian } =
  CommonStaticType

const previews: readonly Preview[] = [
  { level: LevelType.riderLevel, style: style_Horse, place: { x: -4, y: 46 } },
  { level: LevelType.petLevel, style: style_Pet, place: { x: -1, y: 42 } },
  { level: LevelType.wingLevel, style: style_Wind, place: { x: 4, y: 43 } },
  { level: LevelType.footLevel, style: style_Foot, place: { x: -2, y: 40 } },
  { level: LevelType.fabaoLevel, style: style_FaBao, place: { x: 7, y: 24 } },
  { level: LevelType.zhenlingLevel, style: style_ZhengLing, place: { x: 0, y: 40 } },
  { level: LevelType.shenjianLevel, style: style_ShenJian, place: { x: -2, y: 36 } },
]

const BOARD: Readonly<Size> = { width: 120, height: 116 }
const LEVEL_DIGITS = 2
const TEXT_ORDER = 9

/** What the player gets next of his looks, and at which level. */
export class YugaoPanel extends QVNode {
  private readonly levelLabel = this.addOwn(new NumberView(), TEXT_ORDER)
  private shown: Preview | null = null
  private look: QVNode | null = null

  constructor() {
    super()
    this.showPicture(this.addOwn(new QVSprite(), 0), 'outPic/ui_newlyFollowBg.png')
    const words = this.addOwn(new QVSprite(), TEXT_ORDER)
    words.setPosition(15, -20)
    this.showPicture(words, 'outPic/open_level.png')
    this.levelLabel.setType(LEVEL_DIGITS)
    this.levelLabel.setPosition(-30, -20)
    this.update()
  }

  /** What its board takes of the screen. */
  getBox(): Rect {
    const { width, height } = BOARD
    return { x: this.x - width / 2, y: this.y - height / 2, width, height }
  }

  /** What is on show already goes on moving. */
  update() {
    const level = gameData.selfPlayerInfo?.level ?? 0
    const preview = previews.find(preview => level < preview.level)
    if (!preview || preview === this.shown) return
    this.shown = preview
    this.levelLabel.setNumber(preview.level)
    this.drop(this.look)
    this.look = this.addOwn(new QVNode(), 1)
    this.look.setPosition(preview.place.x, preview.place.y)
    showCompanion(this.look, preview.style)
  }
}
