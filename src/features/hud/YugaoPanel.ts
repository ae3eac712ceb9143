import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { LevelType } from '../../data/LevelType'
import type { Point, Rect, Size } from '../../engine/geometry'
import { NumberView } from '../../ui/common/NumberView'
import { showCompanion } from '../../ui/common/showCompanion'
import { QVNode } from '../../ui/widgets/QVNode'
import { QVSprite } from '../../ui/widgets/QVSprite'

interface Preview {
  /** The level that unlocks the companion. */
  level: number
  style: number
  position: Readonly<Point>
}

const { style_Horse, style_Pet, style_Wind, style_Foot, style_FaBao, style_ZhengLing, style_ShenJian } =
  CommonStaticType

const previews: readonly Preview[] = [
  { level: LevelType.riderLevel, style: style_Horse, position: { x: -4, y: 46 } },
  { level: LevelType.petLevel, style: style_Pet, position: { x: -1, y: 42 } },
  { level: LevelType.wingLevel, style: style_Wind, position: { x: 4, y: 43 } },
  { level: LevelType.footLevel, style: style_Foot, position: { x: -2, y: 40 } },
  { level: LevelType.fabaoLevel, style: style_FaBao, position: { x: 7, y: 24 } },
  { level: LevelType.zhenlingLevel, style: style_ZhengLing, position: { x: 0, y: 40 } },
  { level: LevelType.shenjianLevel, style: style_ShenJian, position: { x: -2, y: 36 } },
]

const BOARD_SIZE: Readonly<Size> = { width: 120, height: 116 }
const LEVEL_DIGIT_SET = 2
const COMPANION_Z_ORDER = 1
const TEXT_Z_ORDER = 9

/** Preview (预告) of the next companion that the player unlocks, such as a mount or wings, and of the level for it. */
export class YugaoPanel extends QVNode {
  private readonly levelLabel = this.addOwn(new NumberView(), TEXT_Z_ORDER)
  private shownPreview: Preview | null = null
  private companion: QVNode | null = null

  constructor() {
    super()
    this.showPicture(this.addOwn(new QVSprite(), 0), 'outPic/ui_newlyFollowBg.png')
    const words = this.addOwn(new QVSprite(), TEXT_Z_ORDER)
    words.setPosition(15, -20)
    this.showPicture(words, 'outPic/open_level.png')
    this.levelLabel.setType(LEVEL_DIGIT_SET)
    this.levelLabel.setPosition(-30, -20)
    this.update()
  }

  getBox(): Rect {
    const { width, height } = BOARD_SIZE
    return { x: this.x - width / 2, y: this.y - height / 2, width, height }
  }

  /** Keeps a companion that is shown already, so that its animation does not restart. */
  update() {
    const level = gameData.selfPlayerInfo?.level ?? 0
    const preview = previews.find(preview => level < preview.level)
    if (!preview || preview === this.shownPreview) return
    this.shownPreview = preview
    this.levelLabel.setNumber(preview.level)
    this.drop(this.companion)
    this.companion = this.addOwn(new QVNode(), COMPANION_Z_ORDER)
    this.companion.setPosition(preview.position.x, preview.position.y)
    showCompanion(this.companion, preview.style)
  }
}
