import { figurePictures } from '../../content/ids'
import type { Product } from '../../Product'
import { cast } from '../figures/cast'
import { type Hero, heroes, makeHero } from '../figures/heroes'
import { type Painting, type Paintings, productsOf } from '../paintings'
import type { Hue } from '../palette'
import { pictureProduct, workerProduct } from '../workerProduct'
import type { Weather } from './backgrounds'

/** The god weapons in the order of their types: cudgel, blade and axe, each in light of its colour. */
const godWeapons: readonly (readonly [glyph: string, hue: Hue, light: string])[] = [
  ['bo', 'gold', '#58b4ff'],
  ['relic-blade', 'cinnabar', '#ff7a48'],
  ['battle-axe', 'violet', '#b47cff'],
]

/** The pictures in the middle of the loading screen. */
const adverts: readonly (readonly [name: string, weather: Weather, hero: Hero])[] = [
  ['云海问道', 'dusk', heroes[0]],
  ['月下飞升', 'night', heroes[1]],
  ['朝霞御剑', 'dawn', makeHero('swordsmanCrimson', 'flameSword', '#ffb070', 'jadeWings')],
  ['碧落寻仙', 'jade', makeHero('maidenCrimson', 'jadeFan', '#ffd0a0')],
  ['星河渡劫', 'night', makeHero('swordsmanPlain', 'ironSword', '#7fe6d0', 'jadeWings')],
]

const smallPicture = (functionName: string, ...args: readonly unknown[]): Painting => [
  'interface',
  'pictures/small',
  functionName,
  ...args,
]

const background = (functionName: string, ...args: readonly unknown[]): Painting => [
  'painting',
  'pictures/backgrounds',
  functionName,
  ...args,
]

const numberedPictures = <Row>(
  name: string,
  rows: readonly Row[],
  paint: (row: Row, index: number) => Painting,
): Paintings => Object.fromEntries(rows.map((row, i) => [`outPic/${name}${i + 1}.png`, paint(row, i)]))

const menuPictures: Paintings = {
  'outPic/loadingBg.png': background('loadingBackground'),
  'outPic/roleSelectBg.png': background('roleBackground', 'night', 71),
  'outPic/roleCreateBg.png': background('roleBackground', 'dawn', 91),
  ...numberedPictures('advertImg_', adverts, (advert, index) => [
    'painting',
    'pictures/adverts',
    'advert',
    index,
    ...advert,
  ]),
  ...numberedPictures('roleImg', heroes, hero => ['figure', 'pictures/portraits', 'hero', hero]),
  ...numberedPictures('role_weaponIcon', godWeapons, weapon => smallPicture('godWeapon', ...weapon)),
  'outPic/loginBtn.png': smallPicture('enterButton'),
  'outPic/ui_selected.png': smallPicture('selectionMark'),
  'outPic/skill_cd_mask.png': smallPicture('cooldownMask'),
  'outPic/ui_readingBarBg.png': smallPicture('loadingBarTube'),
  'outPic/ui_readingBar.png': smallPicture('loadingBarFilling'),
  'outPic/ui_npcPanelBg.png': smallPicture('talkBoard'),
  'outPic/ui_worldMap.png': ['painting', 'pictures/worldMap', 'worldMap'],
  'outPic/cityKing_bg.png': ['figure', 'pictures/pedestal', 'pedestal'],
}

const portrait = (path: string, functionName: string, ...args: readonly unknown[]) =>
  pictureProduct(`imgs/monsterhead/${path}.png`, 'figure', 'pictures/portraits', functionName, ...args)

/** The size of a speaker's picture in the newcomers' story. It stands at the lower edge of the screen. */
const SPEAKER_SIZE = 264

/** The portraits of monsters and NPCs, and large ones for the story. */
const portraits = Object.entries(figurePictures).flatMap(([name, path]): Product[] => {
  const look = cast[name as keyof typeof cast]
  if (look.layer === 'npc') return [portrait(`big${path}`, 'speakerPortrait', look.outfit, SPEAKER_SIZE)]
  if (look.layer !== 'monster') return []
  return [
    portrait(`${path}`, 'monsterHead', look),
    portrait(`big${path}`, 'monsterSpeaker', look, SPEAKER_SIZE),
  ]
})

/** The pictures of the login, the role selection and the loading screens, portraits, and a few small atlases. */
export const pictures: readonly Product[] = [
  pictureProduct('imgs/platForm/default/loginBg.png', ...background('loginBackground')),
  pictureProduct('imgs/platForm/default/logo.png', 'interface', 'pictures/backgrounds', 'logo'),
  ...productsOf(menuPictures),
  ...portraits,
  workerProduct('faces', 'pictures/faces', 'makeFaces'),
  workerProduct('icon.png', 'pictures/appIcon', 'appIcon'),
  workerProduct('skillPack', 'pictures/small', 'skillPack'),
]
