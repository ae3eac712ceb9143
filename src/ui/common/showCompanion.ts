import { facade, gameData } from '../../core/roots'
import { AnimaTypeTable } from '../../data/AnimaTypeTable'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import { CharacterFigure } from '../../render/CharacterFigure'
import { CharacterInfo } from '../../render/CharacterInfo'
import { FootShowEffect } from '../../render/FootShowEffect'
import { QVNode } from '../widgets/QVNode'
import { showEffect } from './showEffect'

const { style_Foot, style_Horse, style_Pet, style_Wind, style_ZhengLing } = CommonStaticType
const FIRST_STAR = 1
const FOOTPRINT_COUNT = 4
const CENTRED = { x: 0, y: 0, scale: 1 }
/** Companions that would not fit if they were simply centred: wings, footprints, and the circle on the ground (阵灵). */
const POSITIONS: Readonly<Record<number, typeof CENTRED>> = {
  [style_Wind]: { x: 18, y: -76, scale: 0.8 },
  [style_Foot]: { x: -60, y: 0, scale: 0.6 },
  [style_ZhengLing]: { x: 0, y: 0, scale: 0.6 },
}

/**
 * Shows how a companion looks at first: a mount, pet, wings, footprints, magic treasure (法宝), circle on the ground (阵灵)
 * or flying sword (神剑).
 */
export function showCompanion(board: QVNode, style: number) {
  const { advanceTemplateList, effectTemplateList } = gameData.allTemplates
  const figureId = Number(advanceTemplateList.getStageInfo(style, FIRST_STAR)?.figureId)
  if (!figureId) return
  const { x, y, scale } = POSITIONS[style] ?? CENTRED
  const holder = board.addOwn(new QVNode())
  holder.setPosition(x, y)
  holder.setScale(scale)
  if (style === style_Horse || style === style_Pet || style === style_Wind) {
    const info = holder.own(createCharacterInfo(style, figureId))
    holder.own(new CharacterFigure(info)).init(DirType.rightBottom, holder)
  } else if (style === style_Foot) {
    const trail = holder.addOwn(new FootShowEffect(FIRST_STAR, FOOTPRINT_COUNT))
    trail.setScale(effectTemplateList.getEffect(figureId)?.scale ?? 1)
  } else {
    showEffect(holder, holder, figureId)
  }
}

function createCharacterInfo(style: number, figureId: number) {
  if (style === style_Pet) return facade.getCharacterInfo(figureId, AnimaTypeTable.stand)
  const info = new CharacterInfo(style, AnimaTypeTable.playerStand2)
  info.updateStyle({ [style]: figureId })
  return info
}
