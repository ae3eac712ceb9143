import { gameData } from '../../core/roots'
import type { QVNode } from '../widgets/QVNode'
import { showFigure } from './showFigure'

interface BossOptions {
  scale?: number
  y?: number
  dir?: number
  /** The height of the feet above the place. By default, the middle of the figure is at the place. */
  feetY?: number
}

/** Shows the standing figure of a boss at a place of the layout. An unknown monster id leaves it empty. */
export function showBoss(
  view: QVNode,
  place: string,
  monsterId: number | undefined,
  { scale = 1, y, feetY, ...options }: BossOptions = {},
) {
  const { monsterTemplateList, figureTemplateList } = gameData.allTemplates
  const monster = monsterId === undefined ? undefined : monsterTemplateList.list.get(monsterId)
  const figure = monster && figureTemplateList.getFigure(monster.figureId)
  // The size in the world, corrected for monsters that would be too small or too large in a window
  const figureScale = scale * (figure ? figure.getScale() * figure.windowScale : 1)
  const feetToMiddle = figureScale * (figure?.getFootOffset() ?? 0)
  showFigure(view, place, monster?.figureId ?? null, {
    ...options,
    y: feetY === undefined ? y : feetY + feetToMiddle,
    scale: figureScale,
    hasShadow: true,
  })
  return monster
}
