import type { Canvas } from '@napi-rs/canvas'
import { icons, skills, titlePictures } from '../../content/ids'
import { dice } from '../../dice'
import { drawGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import { circle, fade, glow, mix, type Pen, picture, ramp, roundRect, trim, withPen, write } from '../paint'
import { type Hue, palette, tones } from '../palette'
import { skillForms } from '../skillForms'

type Ground = Hue
type Drawn = readonly [glyph: string, hue: Hue, ground: Ground]

/** What each icon shows: a sign of the icon set, its colour and that of its ground. */
const things: Readonly<Record<keyof typeof icons, Drawn>> = {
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
  growthPill: ['potion-ball', 'azure', 'azure'],
  potentialPill: ['potion-ball', 'violet', 'violet'],
  ascensionPill: ['potion-ball', 'gold', 'cinnabar'],
  soulPill: ['potion-ball', 'cinnabar', 'gold'],

  attackGem: ['emerald', 'cinnabar', 'cinnabar'],
  criticalGem: ['emerald', 'gold', 'gold'],
  hitGem: ['emerald', 'azure', 'azure'],
  defenceGem: ['emerald', 'jade', 'jade'],
  dodgeGem: ['emerald', 'violet', 'violet'],
  toughnessGem: ['emerald', 'parchment', 'ash'],

  strengthStone: ['stone-sphere', 'azure', 'ash'],
  skinStone: ['crystal-growth', 'violet', 'violet'],
  godIron: ['metal-bar', 'gold', 'cinnabar'],
  washStone: ['crystal-cluster', 'jade', 'azure'],
  nectar: ['jeweled-chalice', 'gold', 'jade'],
  loveKnot: ['hearts', 'cinnabar', 'cinnabar'],
  brotherScroll: ['tied-scroll', 'parchment', 'jade'],
  atlasPage: ['secret-book', 'gold', 'azure'],
  fairyCard: ['fairy', 'jade', 'violet'],
  titleScroll: ['scroll-unfurled', 'parchment', 'cinnabar'],
  ticket: ['tied-scroll', 'gold', 'violet'],
  fashionTrim: ['sewing-string', 'violet', 'azure'],
  luckyToken: ['shamrock', 'jade', 'gold'],
  boxKey: ['key', 'gold', 'jade'],
  demonSoul: ['spectre', 'jade', 'violet'],
  devilSoul: ['spark-spirit', 'cinnabar', 'violet'],

  woodenBox: ['wooden-crate', 'gold', 'ash'],
  silverBox: ['locked-chest', 'ash', 'azure'],
  goldenBox: ['locked-chest', 'gold', 'cinnabar'],
  luckyBag: ['swap-bag', 'cinnabar', 'gold'],
  healingPotion: ['health-potion', 'cinnabar', 'jade'],
  speaker: ['megaphone', 'gold', 'azure'],

  pillEssence: ['droplets', 'jade', 'gold'],
  stoneShards: ['stone-pile', 'azure', 'ash'],
  gemShards: ['gems', 'cinnabar', 'gold'],
  petFood: ['bowl-of-rice', 'parchment', 'cinnabar'],
}

/** Skills' icons carry the colour of their school. */
const arts: Readonly<Record<keyof typeof skills, readonly [glyph: string, ground: Hue]>> = {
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

/** The grounds of icons: lit from the upper left, dark towards the edge, so that the thing stands out. */
function ground(pen: Pen, size: number, hue: Ground, seed: number) {
  const [light, middle, dark] = tones[hue]
  const deep = mix(dark, palette.ink, 0.45)
  pen.fillStyle = glow(pen, size * 0.4, size * 0.36, size * 0.82, [
    [0, mix(middle, light, 0.12)],
    [0.45, mix(middle, deep, 0.5)],
    [1, deep],
  ])
  pen.fillRect(0, 0, size, size)
  const random = dice(seed)
  for (let i = 0; i < 9; i++) {
    pen.fillStyle = fade(light, 0.05 + random() * 0.09)
    pen.fill(circle(random() * size, random() * size, size * (0.06 + random() * 0.22)))
  }
}

function sparkles(pen: Pen, size: number, count: number, seed: number) {
  const random = dice(seed)
  for (let i = 0; i < count; i++) {
    pen.fillStyle = fade('#ffffff', 0.6 + random() * 0.4)
    const reach = size * (0.03 + random() * 0.05)
    pen.fill(star(size * (0.12 + random() * 0.76), size * (0.12 + random() * 0.76), reach, reach * 0.25, 4))
  }
}

/** An item's icon. Advance equipment grows more splendid in three grades. */
function thing([sign, hue, of]: Drawn, grade: number) {
  const size = 60
  return picture(size, size, pen => {
    ground(pen, size, of, sign.length * 7 + grade)
    if (grade > 0) {
      pen.fillStyle = glow(pen, 30, 30, 32, [fade('#fff3c0', 0.35 * grade), fade('#ffcf60', 0)])
      pen.fillRect(0, 0, size, size)
    }
    drawGlyph(pen, sign, 30, 30, 46, { hue: grade === 2 ? 'gold' : hue, rim: 2 })
    sparkles(pen, size, 1 + grade * 3, sign.length)
    if (grade === 0) return
    pen.strokeStyle = trim(pen, size, size, grade === 1 ? 'jade' : 'gold')
    pen.lineWidth = 3
    pen.strokeRect(1.5, 1.5, size - 3, size - 3)
  })
}

function skillIcon(sign: string, of: Hue) {
  const size = 72
  return picture(size, size, pen => {
    pen.clip(roundRect(0, 0, size, size, 4))
    ground(pen, size, of, sign.length * 3)
    withPen(pen, () => {
      pen.translate(36, 36)
      pen.globalCompositeOperation = 'lighter'
      for (let i = 0; i < 14; i++) {
        pen.rotate((Math.PI * 2) / 14)
        pen.fillStyle = glow(pen, 0, 0, 50, [fade(tones[of][0], 0.3), fade(tones[of][1], 0)])
        pen.beginPath()
        pen.moveTo(0, 0)
        pen.lineTo(50, -5)
        pen.lineTo(50, 5)
        pen.fill()
      }
    })
    drawGlyph(pen, sign, 36, 36, 54, { hue: 'parchment', rim: 2.4 })
    sparkles(pen, size, 4, sign.length)
    pen.strokeStyle = trim(pen, size, size)
    pen.lineWidth = 3
    pen.stroke(roundRect(1.5, 1.5, size - 3, size - 3, 3))
  })
}

/** A title in gold on a ribbon of the colour of its rank. */
function title(name: string, index: number) {
  const hues: readonly Hue[] = ['jade', 'azure', 'violet', 'cinnabar']
  const [, middle, dark] = tones[hues[index % 4]!]
  return picture(180, 50, pen => {
    pen.fillStyle = ramp(pen, 0, 0, 180, 0, [
      fade(dark, 0),
      fade(middle, 0.95),
      fade(middle, 0.95),
      fade(dark, 0),
    ])
    pen.fillRect(0, 11, 180, 28)
    pen.fillStyle = ramp(pen, 0, 0, 180, 0, [fade(palette.gold, 0), palette.goldLight, fade(palette.gold, 0)])
    pen.fillRect(0, 10, 180, 1.5)
    pen.fillRect(0, 38.5, 180, 1.5)
    write(pen, name, 90, 25, name.length > 3 ? 32 : 37, { rim: 2.6 })
  })
}

const advanced = /^(pet(?!Food)|mount|foot|wing|treasure|spirit|blade)/

function found<Row>(rows: Readonly<Record<string, Row>>, name: string) {
  const row = rows[name]
  if (!row) throw new Error(`Nobody draws the icon "${name}": add it to sandbox/art/pictures/goods.ts`)
  return row
}

/** Icons of things and skills, and the titles over players' heads. */
export async function makeGoods() {
  const files = new Map<string, Uint8Array>()
  const thingFile = async (folder: string, canvas: Canvas) =>
    files.set(`imgs/goods/${folder}/icon.jpg`, await canvas.encode('jpeg', 92))
  const skillFile = async (id: number, sign: string, of: Hue) =>
    files.set(`imgs/skillIcon/${id}.png`, await skillIcon(sign, of).encode('png'))

  for (const [name, icon] of Object.entries(icons)) {
    const drawn = found(things, name)
    await thingFile(String(icon), thing(drawn, 0))
    if (!advanced.test(name)) continue
    await thingFile(`${icon}1`, thing(drawn, 1))
    await thingFile(`${icon}2`, thing(drawn, 2))
  }
  for (const [name, { id }] of Object.entries(skills)) {
    const [sign, of] = found(arts, name)
    await skillFile(id, sign, of)
    for (const [form, hue] of skillForms(id)) await skillFile(form, sign, hue)
  }
  await skillFile(902, 'footsteps', 'jade')
  for (const [index, { picture: path, name }] of Object.values(titlePictures).entries()) {
    files.set(`imgs/title/${path}.png`, await title(name, index).encode('png'))
  }
  return files
}
