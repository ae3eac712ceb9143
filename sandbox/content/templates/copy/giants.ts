import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { COPY_MONSTERS, giantId } from '../../copies'
import { rows, type Tables } from '../../rows'
import { makeBossFigure } from '../world/figures'

/** The window of the sky tower shows giants at 0.4 of their size. This makes up for it. */
const WINDOW_SCALE = 2.5

/** The giants, which guard every fifth level of the sky tower. */
export default {
  figureTemplateList: COPY_MONSTERS.map(({ picture }, i) =>
    makeBossFigure(picture, giantId(i), WINDOW_SCALE),
  ),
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
