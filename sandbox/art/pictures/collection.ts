import { atlasPictures, fairyPictures, oathTokenPictures, ringPictures } from '../../content/ids'
import type { Product } from '../../Product'
import type { Hue } from '../palette'
import { pictureProduct } from '../workerProduct'
import type { FairyLook } from './cards'

/** The weapons and treasures of the atlas. */
const relics: Readonly<Record<string, readonly [glyph: string, hue: Hue]>> = {
  godAxe: ['battle-axe', 'gold'],
  godBow: ['bow-arrow', 'jade'],
  godBell: ['ringing-bell', 'gold'],
  skyMirror: ['shinto-shrine-mirror', 'azure'],
  starBanner: ['vertical-banner', 'violet'],
  lotusLamp: ['magic-lamp', 'cinnabar'],
}

const atlasTabs: Readonly<Record<string, readonly [glyph: string, hue: Hue]>> = {
  tab10001: ['crossed-swords', 'cinnabar'],
  tab10002: ['daemon-skull', 'violet'],
  tab10003: ['lotus', 'jade'],
  tab10004: ['battle-axe', 'azure'],
  tab10005: ['magic-lamp', 'gold'],
  tabSpring: ['fluffy-cloud', 'jade'],
  tabFlame: ['flame', 'cinnabar'],
}

const fairyCards: Readonly<Record<string, FairyLook>> = {
  flower: ['dawn', 'lotus-flower', '花', 'cinnabar'],
  water: ['jade', 'water-splash', '水', 'azure'],
  moon: ['night', 'moon', '月', 'gold'],
  snow: ['dusk', 'snowflake-1', '雪', 'parchment'],
  fire: ['dusk', 'flame', '火', 'cinnabar'],
  wind: ['jade', 'wind-slap', '风', 'jade'],
  thunder: ['night', 'lightning-storm', '雷', 'violet'],
  star: ['night', 'star-formation', '星', 'azure'],
  cloud: ['dawn', 'fluffy-cloud', '云', 'parchment'],
}
/** The name of the back that all cards share. */
const CARD_BACK = '0'

function findRow<Row>(rows: Readonly<Record<string, Row>>, name: string) {
  const row = rows[name]
  if (!row) throw new Error(`Nobody draws "${name}": add it to sandbox/art/pictures/collection.ts`)
  return row
}

const cardProduct = (path: string, functionName: string, ...args: readonly unknown[]) =>
  pictureProduct(path, 'interface', 'pictures/cards', functionName, ...args)
const atlasProduct = (name: string, functionName: string, look: readonly unknown[]) =>
  cardProduct(`imgs/tuJian/${name}.png`, functionName, ...look)
const fairyProduct = (name: string) =>
  cardProduct(`imgs/yaoJing/${name}.png`, 'card', ...(name === CARD_BACK ? [] : [findRow(fairyCards, name)]))
const pledgeProduct = (file: string, glyph: string, grade: number) =>
  cardProduct(`GameUI/outPic/${file}`, 'pledge', glyph, grade)

/** The pictures of the atlas, the fairies' cards, wedding rings and the tokens of oaths. */
export const collection: readonly Product[] = [
  ...[...atlasPictures.weapons, ...atlasPictures.treasures].map(name =>
    atlasProduct(name, 'relic', findRow(relics, name)),
  ),
  ...atlasPictures.tabs.map(name => atlasProduct(name, 'atlasTab', findRow(atlasTabs, name))),
  ...fairyPictures.map(fairyProduct),
  ...ringPictures.map((file, grade) => pledgeProduct(file, 'diamond-ring', grade)),
  ...oathTokenPictures.map((file, grade) => pledgeProduct(file, 'yin-yang', grade)),
]
