import { gameData } from '../../core/roots'
import type { QVNode } from '../widgets/QVNode'
import { showFigure } from './showFigure'

interface BossOptions {
  scale?: number
  y?: number
  dir?: number
}

/** Shows the standing figure of a boss at a place of the layout. An unknown monster id leaves it empty. */
export function showBoss(
  view: QVNode,
  place: string,
  monsterId: number | undefined,
  { scale = 1, ...options }: BossOptions = {},
) {
  const { monsterTemplateList, figureTemplateList } = gameData.allTemplates
  const monster = monsterId === undefined ? undefined : monsterTemplateList.list.get(monsterId)
  const figure = monster && figureTemplateList.getFigure(monster.figureId)
  // The size in the world, corrected for monsters that would be too small or too large in a window
  const figureScale = figure ? figure.getScale() * figure.windowScale : 1
  showFigure(view, place, monster?.figureId ?? null, {
    ...options,
    scale: scale * figureScale,
    hasShadow: true,
  })
  return monster
}
