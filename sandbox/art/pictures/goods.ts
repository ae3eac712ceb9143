import { icons, pillIcon, skills, soulIcon, titlePictures } from '../../content/ids'
import type { Product } from '../../Product'
import type { Hue } from '../palette'
import { skillVariants } from '../skillVariants'
import { pictureProduct } from '../workerProduct'
import type { Icon } from './icons'

/** The icon of each item. */
const itemIcons: Readonly<Record<keyof typeof icons, Icon>> = {
  experience: ['star-swirl', 'gold', 'violet'],
  copper: ['two-coins', 'gold', 'cinnabar'],
  diamond: ['cut-diamond', 'azure', 'azure'],
  boundDiamond: ['cut-diamond', 'violet', 'violet'],
  honour: ['laurels', 'cinnabar', 'gold'],
  contribution: ['flying-flag', 'jade', 'jade'],
  goldIngot: ['gold-bar', 'gold', 'violet'],

  sword: ['broadsword', 'ash', 'jade'],
  fan: ['handheld-fan', 'gold', 'cinnabar'],
  ring: ['diamond-ring', 'gold', 'azure'],
  necklace: ['gem-pendant', 'jade', 'violet'],
  amulet: ['gem-chain', 'gold', 'jade'],
  robe: ['robe', 'azure', 'jade'],
  dress: ['ample-dress', 'cinnabar', 'azure'],
  cuff: ['bracers', 'gold', 'azure'],
  greaves: ['greaves', 'ash', 'azure'],
  shoes: ['leather-boot', 'gold', 'jade'],

  petCollar: ['heavy-collar', 'gold', 'cinnabar'],
  petBell: ['ringing-bell', 'gold', 'cinnabar'],
  petArmour: ['lamellar', 'ash', 'cinnabar'],
  petClaw: ['claws', 'parchment', 'cinnabar'],
  mountSaddle: ['saddle', 'gold', 'jade'],
  mountReins: ['lasso', 'parchment', 'jade'],
  mountArmour: ['horse-head', 'ash', 'jade'],
  mountHoof: ['horseshoe', 'gold', 'jade'],
  footCloud: ['fluffy-cloud', 'parchment', 'azure'],
  footPearl: ['glass-ball', 'azure', 'azure'],
  footLotus: ['lotus-flower', 'cinnabar', 'azure'],
  footStar: ['beveled-star', 'gold', 'azure'],
  wingFeather: ['two-feathers', 'parchment', 'violet'],
  wingBone: ['feathered-wing', 'gold', 'violet'],
  wingJewel: ['emerald', 'jade', 'violet'],
  wingRibbon: ['spinning-ribbons', 'cinnabar', 'violet'],
  treasureMirror: ['shinto-shrine-mirror', 'azure', 'gold'],
  treasureSeal: ['wax-seal', 'cinnabar', 'gold'],
  treasureGourd: ['round-potion', 'jade', 'gold'],
  treasureLamp: ['magic-lamp', 'gold', 'gold'],
  spiritFlag: ['tattered-banner', 'cinnabar', 'azure'],
  spiritDisc: ['yin-yang', 'parchment', 'azure'],
  spiritBead: ['prayer-beads', 'gold', 'azure'],
  spiritRune: ['rune-stone', 'jade', 'azure'],
  bladeEdge: ['relic-blade', 'azure', 'ash'],
  bladeHilt: ['sword-hilt', 'gold', 'ash'],
  bladeTassel: ['bow-tie-ribbon', 'cinnabar', 'ash'],
  bladeSheath: ['sabers-choc', 'gold', 'ash'],

  advancePill: ['potion-ball', 'jade', 'jade'],
  growthPill: ['standing-potion', 'azure', 'azure'],
  potentialPill: ['square-bottle', 'violet', 'violet'],
  ascensionPill: ['magic-potion', 'gold', 'cinnabar'],
  soulPill: ['heart-bottle', 'cinnabar', 'gold'],

  attackGem: ['emerald', 'cinnabar', 'cinnabar'],
  criticalGem: ['emerald', 'gold', 'gold'],
  hitGem: ['emerald', 'azure', 'azure'],
  defenceGem: ['emerald', 'jade', 'jade'],
  dodgeGem: ['emerald', 'violet', 'violet'],
  toughnessGem: ['emerald', 'parchment', 'ash'],

  strengthStone: ['stone-sphere', 'azure', 'ash'],
  skinStone: ['crystal-growth', 'violet', 'violet'],
  godIron: ['metal-bar', 'gold', 'cinnabar'],
  rerollStone: ['crystal-cluster', 'jade', 'azure'],
  nectar: ['jeweled-chalice', 'gold', 'jade'],
  loveKnot: ['hearts', 'cinnabar', 'cinnabar'],
  brotherScroll: ['tied-scroll', 'parchment', 'jade'],
  atlasPage: ['secret-book', 'gold', 'azure'],
  fairyCard: ['fairy', 'jade', 'violet'],
  titleScroll: ['scroll-unfurled', 'parchment', 'cinnabar'],
  ticket: ['tied-scroll', 'gold', 'violet'],
  fashionTrim: ['sewing-string', 'violet', 'azure'],
  luckyToken: ['shamrock', 'jade', 'gold'],
  bronzeKey: ['key', 'cinnabar', 'jade'],
  goldKey: ['star-key', 'gold', 'violet'],
  demonSoul: ['spectre', 'jade', 'violet'],
  devilSoul: ['spark-spirit', 'cinnabar', 'violet'],
  monkeySoul: ['monkey', 'gold', 'cinnabar'],

  deerSkin: ['stag-head', 'parchment', 'jade'],
  tigerSkin: ['tiger-head', 'parchment', 'azure'],
  dragonSkin: ['spiked-dragon-head', 'azure', 'jade'],
  sparrowSkin: ['hummingbird', 'cinnabar', 'gold'],
  phoenixSkin: ['curly-wing', 'cinnabar', 'gold'],

  woodenBox: ['wooden-crate', 'gold', 'ash'],
  silverBox: ['locked-chest', 'ash', 'azure'],
  goldenBox: ['locked-chest', 'gold', 'cinnabar'],
  gearBox: ['locked-chest', 'jade', 'cinnabar'],
  luckyBag: ['swap-bag', 'cinnabar', 'gold'],
  healingPotion: ['health-potion', 'cinnabar', 'jade'],

  pillEssence: ['droplets', 'jade', 'gold'],
  stoneShards: ['stone-pile', 'azure', 'ash'],
  gemShards: ['gems', 'cinnabar', 'gold'],
  petFood: ['bowl-of-rice', 'parchment', 'cinnabar'],

  peaceBlessing: ['peace-dove', 'parchment', 'azure'],
  plentyBlessing: ['grain-bundle', 'gold', 'jade'],
  reunionBlessing: ['family-house', 'gold', 'violet'],
  fortuneBlessing: ['bowen-knot', 'gold', 'cinnabar'],
}

/** The icon of each skill. All skills of a career or of a companion have the same background. */
const skillIcons: Readonly<Record<keyof typeof skills, readonly [glyph: string, background: Hue]>> = {
  slash: ['saber-slash', 'jade'],
  swordWave: ['wave-strike', 'jade'],
  swordRain: ['sword-array', 'jade'],
  swordPillar: ['winged-sword', 'jade'],
  swordHeart: ['sword-spin', 'jade'],
  fanSweep: ['handheld-fan', 'gold'],
  petalWave: ['flower-twirl', 'gold'],
  petalLine: ['vine-flower', 'gold'],
  petalSea: ['flowers', 'gold'],
  petalHeart: ['lotus-flower', 'gold'],

  mountCharge: ['horse-head', 'gold'],
  mountGuard: ['bordered-shield', 'gold'],
  mountRoar: ['quake-stomp', 'gold'],
  wingGust: ['feathered-wing', 'azure'],
  wingVeil: ['wing-cloak', 'azure'],
  wingStorm: ['tornado', 'azure'],
  treasureLight: ['magic-lamp', 'gold'],
  treasureSeal: ['wax-seal', 'gold'],
  treasureDraw: ['magnet-blast', 'gold'],
  spiritWard: ['rune-stone', 'violet'],
  spiritChain: ['crossed-chains', 'violet'],
  spiritEye: ['all-seeing-eye', 'violet'],
  swordFlight: ['sword-altar', 'azure'],
  swordShadow: ['rune-sword', 'azure'],
  swordOath: ['crossed-swords', 'azure'],
  swiftStep: ['wingfoot', 'jade'],
  lotusStep: ['lotus-flower', 'jade'],
  shadowStep: ['footsteps', 'jade'],
  petBite: ['sharp-lips', 'cinnabar'],
  petHowl: ['wolf-howl', 'cinnabar'],
  petHeal: ['healing', 'cinnabar'],

  heal: ['healing', 'jade'],
  haste: ['running-ninja', 'azure'],
  catchNet: ['fishing-net', 'gold'],
  catchChain: ['crossed-chains', 'gold'],
  catchAll: ['spider-web', 'gold'],
}

const pillNames = ['advancePill', 'growthPill', 'potentialPill', 'ascensionPill'] as const

/**
 * The companions for which pills exist, in the order of `CategoryType`: the small icon in a pill's corner, and the
 * background.
 */
const pillOwners: readonly (readonly [glyph: string, background: Hue])[] = [
  ['paw', 'cinnabar'],
  ['horse-head', 'jade'],
  ['footsteps', 'azure'],
  ['feathered-wing', 'violet'],
  ['magic-lamp', 'gold'],
  ['yin-yang', 'ash'],
  ['sword-altar', 'parchment'],
]

/** The icons of the soul stones, in the order of the atlas. */
const soulStoneIcons: readonly Icon[] = [
  ['golem-head', 'violet', 'ash'],
  ['rock-golem', 'ash', 'jade'],
  ['fox-head', 'cinnabar', 'parchment'],
  ['horned-helm', 'azure', 'ash'],
  ['devil-mask', 'gold', 'cinnabar'],
  ['fairy', 'parchment', 'violet'],
  ['wolf-head', 'ash', 'azure'],
  ['haunting', 'azure', 'azure'],
  ['minotaur', 'gold', 'ash'],
  ['bamboo', 'jade', 'jade'],
  ['fox-tail', 'cinnabar', 'gold'],
  ['battle-axe', 'gold', 'violet'],
  ['bow-arrow', 'jade', 'azure'],
  ['ringing-bell', 'gold', 'jade'],
  ['shinto-shrine-mirror', 'azure', 'violet'],
  ['vertical-banner', 'violet', 'azure'],
  ['lantern-flame', 'cinnabar', 'azure'],

  ['lotus-flower', 'cinnabar', 'violet'],
  ['water-splash', 'azure', 'violet'],
  ['moon', 'gold', 'violet'],
  ['snowflake-1', 'parchment', 'violet'],
  ['flame', 'cinnabar', 'violet'],
  ['wind-slap', 'jade', 'violet'],
  ['lightning-storm', 'violet', 'violet'],
  ['star-formation', 'azure', 'violet'],
  ['fluffy-cloud', 'parchment', 'violet'],
]

const itemProduct = (folder: string | number, icon: Icon, grade = 0) =>
  pictureProduct(`imgs/goods/${folder}/icon.jpg`, 'interface', 'pictures/icons', 'itemIcon', icon, grade)

const skillProduct = (id: number, glyph: string, background: Hue) =>
  pictureProduct(`imgs/skillIcon/${id}.png`, 'interface', 'pictures/icons', 'skillIcon', glyph, background)

const titleProduct = (path: string | number, text: string, ribbon: Hue) =>
  pictureProduct(`imgs/title/${path}.png`, 'interface', 'pictures/icons', 'title', text, ribbon)

function findRow<Row>(rows: Readonly<Record<string, Row>>, name: string) {
  const row = rows[name]
  if (!row) throw new Error(`Nobody draws the icon "${name}": add it to sandbox/art/pictures/goods.ts`)
  return row
}

const APPEARANCE_EQUIPMENT = /^(pet(?!Food)|mount|foot|wing|treasure|spirit|blade)/

/** Appearance equipment has three grades. The number of the grade is appended to the picture's number. */
const itemPictures = Object.entries(icons).flatMap(([name, path]) => {
  const icon = findRow(itemIcons, name)
  if (!APPEARANCE_EQUIPMENT.test(name)) return [itemProduct(path, icon)]
  return [itemProduct(path, icon), itemProduct(`${path}1`, icon, 1), itemProduct(`${path}2`, icon, 2)]
})

/** Each kind of pill has an icon for every companion. */
const pillPictures = pillNames.flatMap(name => {
  const [glyph, hue] = itemIcons[name]
  return pillOwners.map(([owner, background], i) =>
    itemProduct(pillIcon(icons[name], i), [glyph, hue, background, owner]),
  )
})

const soulStonePictures = soulStoneIcons.map((icon, i) => itemProduct(soulIcon(i), icon))

/** The skills, and their variants for the god weapons. */
const skillPictures = Object.entries(skills).flatMap(([name, { id }]) => {
  const [glyph, background] = findRow(skillIcons, name)
  const variants = skillVariants(id).map(([variantId, hue]) => skillProduct(variantId, glyph, hue))
  return [skillProduct(id, glyph, background), ...variants]
})
const walkingIcon = skillProduct(902, 'footsteps', 'jade')

const ribbonColors: readonly Hue[] = ['jade', 'azure', 'violet', 'cinnabar']
const titles = Object.values(titlePictures).map(({ picture, name }, i) =>
  titleProduct(picture, name, ribbonColors[i % ribbonColors.length]!),
)

/** The icons of items and skills, and the titles above players' heads. */
export const goods: readonly Product[] = [
  ...itemPictures,
  ...pillPictures,
  ...soulStonePictures,
  ...skillPictures,
  walkingIcon,
  ...titles,
]
