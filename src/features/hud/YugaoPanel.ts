import { facade, gameData } from '../../core/roots'
import { type Anima, AnimaTypeTable } from '../../data/AnimaTypeTable'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import { LevelType } from '../../data/LevelType'
import type { Point } from '../../engine/geometry'
import { CharacterFigure } from '../../render/CharacterFigure'
import { CharacterInfo } from '../../render/CharacterInfo'
import { FootShowEffect } from '../../render/FootShowEffect'
import { NumberView } from '../../ui/common/NumberView'
import { showEffect } from '../../ui/common/showEffect'
import { QVNode } from '../../ui/widgets/QVNode'
import { QVSprite } from '../../ui/widgets/QVSprite'

interface Preview {
  /** From it on the player has this one, and sees the next. */
  level: number
  style: number
  place: Readonly<Point>
  /** Of a figure; the others are effects. */
  anima?: Anima
}

const { playerStand2, stand } = AnimaTypeTable
const { style_Horse, style_Pet, style_Wind, style_Foot, style_FaBao, style_ZhengLing, style_ShenJian } =
  CommonStaticType

const previews: readonly Preview[] = [
  { level: LevelType.riderLevel, style: style_Horse, place: { x: -4, y: 46 }, anima: playerStand2 },
  { level: LevelType.petLevel, style: style_Pet, place: { x: -1, y: 42 }, anima: stand },
  { level: LevelType.wingLevel, style: style_Wind, place: { x: 26, y: -52 }, anima: playerStand2 },
  { level: LevelType.footLevel, style: style_Foot, place: { x: -102, y: 40 } },
  { level: LevelType.fabaoLevel, style: style_FaBao, place: { x: 7, y: 24 } },
  { level: LevelType.zhenlingLevel, style: style_ZhengLing, place: { x: 0, y: 40 } },
  { level: LevelType.shenjianLevel, style: style_ShenJian, place: { x: -2, y: 36 } },
]

const LEVEL_DIGITS = 2
const TEXT_ORDER = 9
const FIRST_STAR = 1
const FOOT_PRINTS = 4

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
    showLook(this.look, preview)
  }
}

function showLook(owner: QVNode, { style, anima }: Preview) {
  const figureId = Number(gameData.allTemplates.advanceTemplateList.getStageInfo(style, FIRST_STAR)?.figureId)
  if (!figureId) return
  if (anima) {
    const info = owner.own(makeInfo(style, figureId, anima))
    owner.own(new CharacterFigure(info)).init(DirType.rightBottom, owner)
  } else if (style === style_Foot) {
    const trail = owner.addOwn(new FootShowEffect(FIRST_STAR, FOOT_PRINTS))
    trail.setScale(gameData.allTemplates.effectTemplateList.getEffect(figureId)?.scale ?? 1)
  } else showEffect(owner, owner, figureId)
}

function makeInfo(style: number, figureId: number, anima: Anima) {
  if (style === style_Pet) return facade.getCharacterInfo(figureId, anima)
  const info = new CharacterInfo(style, anima)
  info.updateStyle({ [style]: figureId })
  return info
}
