import { FigureTemplateInfo } from '../../../../src/data/templates/FigureTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { filled } from '../../../../src/net/wire'
import { FOES, giantId } from '../../copies'
import { rows, type Tables } from '../../rows'
import { figureRows } from '../world/figures'

/** In the world; the window of the sky tower shows large ones at 0.4. */
const GROWTH = 1.6
const WINDOW_GROWTH = 2.5 / GROWTH

const grown = (size: number) => Math.round(size * GROWTH)

/** They wait on every fifth level of the sky tower. */
export default {
  figureTemplateList: FOES.map(({ picture }, i) => {
    const figure = figureRows.find(({ id }) => id === picture)!
    return filled(FigureTemplateInfo, {
      ...figure,
      id: giantId(i),
      _scale: GROWTH,
      _offsetY: grown(figure._offsetY),
      _pwidth: grown(figure._pwidth),
      _pheight: grown(figure._pheight),
      _hitPos: grown(figure._hitPos),
      windowScale: figure.windowScale * WINDOW_GROWTH,
    })
  }),
  monsterTemplateList: rows(
    MonsterTemplateInfo,
    FOES.map(({ name, picture }, i) => ({
      id: giantId(i),
      name: `镇塔${name}`,
      level: 50,
      totalHp: 20_000,
      fightValue: 4000,
      type: 1,
      figureId: giantId(i),
      headPath: picture,
    })),
  ),
} satisfies Tables
