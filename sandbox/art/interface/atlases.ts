import { iconNames } from '../../content/iconNames'
import { skills } from '../../content/ids'
import type { Product } from '../../Product'
import { drawn } from '../drawn'
import { heroes } from '../figures/heroes'

/** What the player may see before the tables are there: the login, the choice of a server, questions and tips. */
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

/** Those after them belong to a feature each. */
export const COMMON_ATLASES = 4

/** The atlases of the interface, which the client loads by their numbers. */
export const atlases: readonly Product[] = [
  drawn(
    'interface',
    'interface/interface',
    'makeInterface',
    Array.from({ length: COMMON_ATLASES }, (_, index) => `GameUI/luaGameUI${index}.png`),
    loginFrames,
    {
      heroes: heroes.map(hero => hero.outfit),
      skills: Object.values(skills),
      iconNames,
    },
  ),
]
