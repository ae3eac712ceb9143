import { iconNames } from '../../content/iconNames'
import { skills } from '../../content/ids'
import type { Product } from '../../Product'
import { heroes } from '../figures/heroes'
import { workerProduct } from '../workerProduct'

/**
 * Frames that are needed before the content's tables are loaded: for the login, the choice of a server, questions and
 * tips.
 */
const loginFrames = [
  ...['ui_bar5', 'ui_bar17'].map(name => `bar/${name}`),
  ...[
    'ui_blackBoard',
    'ui_board3',
    'ui_board7',
    'ui_innerBoard',
    'ui_nightBoard',
    'ui_panelBoard',
    'ui_shadeBoard',
  ].map(name => `board/${name}`),
  ...[
    'ui_btn1_1',
    'ui_btn1_2',
    'ui_btn2',
    'ui_checkBox1_1',
    'ui_checkBox1_2',
    'ui_closeBtn2',
    'ui_rightBtn',
  ].map(name => `btn/${name}`),
  'effect/effect_loading',
  'flag/ui_serverStateFlag1',
  'flag/ui_serverStateFlag2',
  'icon/ui_serverStateIcon2',
  'icon/ui_serverStateIcon3',
].map(name => `${name}.png`)

/** The number of common atlases. The atlases after them belong to one feature each. */
export const COMMON_ATLAS_COUNT = 4

/** The common atlases of the interface. The client loads them by number. */
export const atlases: readonly Product[] = [
  workerProduct(
    'interface',
    'interface/interface',
    'makeInterface',
    Array.from({ length: COMMON_ATLAS_COUNT }, (_, index) => `GameUI/luaGameUI${index}.png`),
    loginFrames,
    {
      heroes: heroes.map(hero => hero.outfit),
      skills: Object.values(skills),
      iconNames,
    },
  ),
]
