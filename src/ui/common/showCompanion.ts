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
const FOOT_PRINTS = 4
const MIDDLE = { x: 0, y: 0, scale: 1 }
/** Wings hang on a back, foot prints lead away, and a spirit reaches around whoever has it. */
const places: Readonly<Record<number, typeof MIDDLE>> = {
  [style_Wind]: { x: 18, y: -76, scale: 0.8 },
  [style_Foot]: { x: -60, y: 0, scale: 0.6 },
  [style_ZhengLing]: { x: 0, y: 0, scale: 0.6 },
}

/** Shows what a player first gets of a kind, in the middle: mount, pet, wings, foot prints, treasure, spirit or sword. */
export function showCompanion(board: QVNode, style: number) {
  const { advanceTemplateList, effectTemplateList } = gameData.allTemplates
  const figureId = Number(advanceTemplateList.getStageInfo(style, FIRST_STAR)?.figureId)
  if (!figureId) return
  const { x, y, scale } = places[style] ?? MIDDLE
  const owner = board.addOwn(new QVNode())
  owner.setPosition(x, y)
  owner.setScale(scale)
  if (style === style_Horse || style === style_Pet || style === style_Wind) {
    const info = owner.own(makeInfo(style, figureId))
    owner.own(new CharacterFigure(info)).init(DirType.rightBottom, owner)
  } else if (style === style_Foot) {
    const trail = owner.addOwn(new FootShowEffect(FIRST_STAR, FOOT_PRINTS))
    trail.setScale(effectTemplateList.getEffect(figureId)?.scale ?? 1)
  } else showEffect(owner, owner, figureId)
}

function makeInfo(style: number, figureId: number) {
  if (style === style_Pet) return facade.getCharacterInfo(figureId, AnimaTypeTable.stand)
  const info = new CharacterInfo(style, AnimaTypeTable.playerStand2)
  info.updateStyle({ [style]: figureId })
  return info
}
