import { iconCaptions } from '../../content/iconCaptions'
import { skills } from '../../content/ids'
import type { Product } from '../../Product'
import { heroes } from '../figures/heroes'
import { workerProduct } from '../workerProduct'
import type { InterfaceContent } from './interface'

/**
 * Frames that are needed before the content's tables are loaded: for the login, the choice of a server, questions and
 * tips.
 */
const loginFrames = [
  'bar/ui_bar5',
  'bar/ui_bar17',
  'board/ui_blackBoard',
  'board/ui_board3',
  'board/ui_board7',
  'board/ui_innerBoard',
  'board/ui_nightBoard',
  'board/ui_panelBoard',
  'board/ui_shadeBoard',
  'btn/ui_btn1_1',
  'btn/ui_btn1_2',
  'btn/ui_btn2',
  'btn/ui_checkBox1_1',
  'btn/ui_checkBox1_2',
  'btn/ui_closeBtn2',
  'btn/ui_rightBtn',
  'effect/effect_loading',
  'flag/ui_serverStateFlag1',
  'flag/ui_serverStateFlag2',
  'icon/ui_serverStateIcon2',
  'icon/ui_serverStateIcon3',
].map(name => `${name}.png`)

/** The number of common atlases. The atlases after them belong to one feature each. */
export const COMMON_ATLAS_COUNT = 4

const atlasPaths = Array.from({ length: COMMON_ATLAS_COUNT }, (_, index) => `GameUI/luaGameUI${index}.png`)

/** The common atlases of the interface. The client loads them by number. */
export const atlases: readonly Product[] = [
  workerProduct('interface', 'interface/interface', 'makeInterface', atlasPaths, loginFrames, {
    heroes: heroes.map(hero => hero.outfit),
    skills: Object.values(skills),
    iconCaptions,
  } satisfies InterfaceContent),
]
