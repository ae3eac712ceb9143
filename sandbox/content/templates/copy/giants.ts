import { FigureTemplateInfo } from '../../../../src/data/templates/FigureTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { filled } from '../../../../src/net/wire'
import { COPY_MONSTERS, giantId } from '../../copies'
import { rows, type Tables } from '../../rows'
import { figureRows } from '../world/figures'

/** The scale of giants on the map. */
const GIANT_MAP_SCALE = 1.6
/** The window of the sky tower shows giants at 0.4 of their size. This makes up for that and for their map scale. */
const GIANT_WINDOW_SCALE = 2.5 / GIANT_MAP_SCALE

const scaleUp = (size: number) => Math.round(size * GIANT_MAP_SCALE)

/** The giants, which guard every fifth level of the sky tower. */
export default {
  figureTemplateList: COPY_MONSTERS.map(({ picture }, i) => {
    const figure = figureRows.find(({ id }) => id === picture)!
    return filled(FigureTemplateInfo, {
      ...figure,
      id: giantId(i),
      _scale: GIANT_MAP_SCALE,
      _offsetY: scaleUp(figure._offsetY),
      _pwidth: scaleUp(figure._pwidth),
      _pheight: scaleUp(figure._pheight),
      _hitPos: scaleUp(figure._hitPos),
      windowScale: figure.windowScale * GIANT_WINDOW_SCALE,
    })
  }),
  monsterTemplateList: rows(
    MonsterTemplateInfo,
    COPY_MONSTERS.map(({ name, picture }, i) => ({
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
