import { gameData } from '../../core/roots'
import type { QVNode } from '../widgets/QVNode'
import { showFigure } from './showFigure'

interface BossPlace {
  scale?: number
  y?: number
  dir?: number
}

/** Stands there at rest. One without a row leaves the place empty. */
export function showBoss(
  view: QVNode,
  place: string,
  monsterId: number | undefined,
  { scale = 1, ...where }: BossPlace = {},
) {
  const { monsterTemplateList, figureTemplateList } = gameData.allTemplates
  const monster = monsterId === undefined ? undefined : monsterTemplateList.list.get(monsterId)
  const figure = monster && figureTemplateList.getFigure(monster.figureId)
  // As large as it is in the world, but for those that would be lost in a window, or too large for it.
  const size = figure ? figure.getScale() * figure.windowScale : 1
  showFigure(view, place, monster?.figureId ?? null, { ...where, scale: scale * size })
  return monster
}
