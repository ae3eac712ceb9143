import { figurePictures } from '../../content/ids'
import type { Product } from '../../Product'
import { drawn, drawnPicture } from '../drawn'
import { cast } from '../figures/cast'
import { heroes } from '../figures/heroes'
import { type Painting, type Paintings, productsOf } from '../paintings'
import type { Hue } from '../palette'

/** The god weapons, by their type: cudgel, blade and axe, each in light of its colour. */
const godWeapons: readonly (readonly [sign: string, hue: Hue, light: string])[] = [
  ['bo', 'gold', '#58b4ff'],
  ['relic-blade', 'cinnabar', '#ff7a48'],
  ['battle-axe', 'violet', '#b47cff'],
]

const small = (operation: string, ...given: readonly unknown[]): Painting => [
  'interface',
  'pictures/small',
  operation,
  ...given,
]

const far = (operation: string, ...given: readonly unknown[]): Painting => [
  'painting',
  'pictures/backgrounds',
  operation,
  ...given,
]

const numbered = <Row>(name: string, rows: readonly Row[], paint: (row: Row) => Painting): Paintings =>
  Object.fromEntries(rows.map((row, i) => [`outPic/${name}${i + 1}.png`, paint(row)]))

const outside: Paintings = {
  'outPic/loadingBg.png': far('loadingBackground'),
  'outPic/roleSelectBg.png': far('roleBackground', 'night', 71),
  'outPic/roleCreateBg.png': far('roleBackground', 'dawn', 91),
  ...numbered('advertImg_', [1, 2, 3, 4, 5], index => far('advert', index)),
  ...numbered('roleImg', heroes, hero => ['figure', 'pictures/portraits', 'hero', hero]),
  ...numbered('role_weaponIcon', godWeapons, weapon => small('godWeapon', ...weapon)),
  'outPic/loginBtn.png': small('enterButton'),
  'outPic/ui_selected.png': small('selectionMark'),
  'outPic/skill_cd_mask.png': small('coolDownMask'),
  'outPic/ui_readingBarBg.png': small('loadingBar', false),
  'outPic/ui_readingBar.png': small('loadingBar', true),
  'outPic/ui_npcPanelBg.png': small('talkBoard'),
  'outPic/ui_worldMap.png': ['painting', 'pictures/worldMap', 'worldMap'],
  'outPic/cityKing_bg.png': ['figure', 'pictures/pedestal', 'pedestal'],
}

const monsters = Object.entries(cast).flatMap(([name, part]) =>
  part.layer === 'monster' ? [[figurePictures[name as keyof typeof cast], part] as const] : [],
)

/** Who speaks in the newcomers' story stands on the lower edge of the screen. */
const SPEAKER = 264
const speakers = Object.entries(figurePictures).flatMap(([name, path]): Product[] => {
  const part = cast[name as keyof typeof cast]
  const file = `imgs/monsterhead/big${path}.png`
  if (part?.layer === 'npc')
    return [drawnPicture(file, 'figure', 'pictures/portraits', 'speaker', part.outfit, SPEAKER)]
  if (part?.layer !== 'monster') return []
  // Drawn as large as it is shown
  const scale = (2 * SPEAKER) / part.height
  const large = { ...part, height: 2 * SPEAKER, foot: scale * (part.foot ?? 20) }
  return [drawnPicture(file, 'figure', 'pictures/portraits', 'monsterHead', large, SPEAKER)]
})

/** The pictures of the login, the choice of a role and the loading screens, and the small collections. */
export const pictures: readonly Product[] = [
  drawnPicture('imgs/platForm/default/loginBg.png', ...far('loginBackground')),
  drawnPicture('imgs/platForm/default/logo.png', 'interface', 'pictures/backgrounds', 'logo'),
  ...productsOf(outside),
  ...monsters.map(([path, part]) =>
    drawnPicture(`imgs/monsterhead/${path}.png`, 'figure', 'pictures/portraits', 'monsterHead', part),
  ),
  ...speakers,
  drawn('faces', 'pictures/faces', 'makeFaces'),
  drawn('icon.png', 'pictures/appIcon', 'appIcon'),
  drawn('skillPack', 'pictures/small', 'skillPack'),
]
