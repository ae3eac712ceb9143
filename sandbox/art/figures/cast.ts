import type { figurePictures } from '../../content/ids'
import type { Beast } from './beast'
import type { Rock } from './golem'
import type { Outfit } from './human'
import { fox, plainSwordsman, swordsman } from './models'
import type { Prop } from './props'
import type { Weapon } from './weapons'
import type { Wings } from './wings'

type FigureName = keyof typeof figurePictures

/**
 * What a name in `figurePictures` looks like: a whole monster, pet or NPC, or one layer of a player. Without an entry
 * in `cast` a new name does not compile.
 */
export type FigureLook =
  | { layer: 'body'; outfit: Outfit }
  | { layer: 'weapon'; weapon: Weapon }
  | { layer: 'mount'; beast: Beast }
  | { layer: 'wings'; wings: Wings }
  | Creature
  | { layer: 'npc'; height: number; outfit: Outfit; prop: Prop }

/** A whole monster or pet. */
export type Creature = {
  layer: 'monster' | 'pet'
  /** The height of the standing figure in its picture. */
  height: number
  /** How far the figure's feet are below the middle of its picture, 20 pixels by default. */
  footOffset?: number
} & (
  | { beast: Beast }
  | { outfit: Outfit; prop: Prop }
  | { spirit: 'bamboo' | 'golem' | 'ghost'; rock?: Rock }
  | { flyer: 'dragon' | 'sparrow' }
)

const maiden = {
  hair: '#1d1824',
  boots: '#f0e6d8',
  hemHeight: 8,
  sleeves: 'wide',
  isWoman: true,
} satisfies Partial<Outfit>

const deer: Beast = {
  height: 74,
  length: 66,
  halfWidth: 13,
  coat: '#f6f3ec',
  belly: '#e6ddd0',
  mane: '#a9d4cc',
  neck: [15, 27],
  head: { size: 8.6, snout: 0.8, ears: 'pointed' },
  hasAntlers: true,
  tail: 'stub',
  hasHooves: true,
  saddleCloth: '#b93a2b',
}
const tiger: Beast = {
  height: 74,
  length: 70,
  halfWidth: 14.5,
  coat: '#eef4f8',
  belly: '#ffffff',
  stripes: '#6c8fac',
  neck: [17, 17],
  head: { size: 14, snout: 0.32, ears: 'round', eye: '#38a8f0' },
  tail: 'thin',
  saddleCloth: '#5f3a9a',
  flames: '#bfe6ff',
  legThickness: 1.2,
}

export const cast: Readonly<Record<FigureName, FigureLook>> = {
  swordsmanPlain: { layer: 'body', outfit: plainSwordsman },
  swordsmanJade: {
    layer: 'body',
    outfit: {
      ...swordsman,
      robe: '#23876f',
      hem: '#d2f0da',
      lining: '#f7f0dc',
      trim: '#e6b54c',
      sash: '#a8352a',
      head: 'crown',
      shoulders: 'plates',
      armour: '#2f5a60',
      hair: '#3a2a26',
      face: 'keen',
    },
  },
  swordsmanCrimson: {
    layer: 'body',
    outfit: {
      ...swordsman,
      robe: '#b8302a',
      hem: '#3a1420',
      lining: '#f4dca8',
      trim: '#f0bd4e',
      sash: '#2a1a20',
      head: 'helmet',
      shoulders: 'plates',
      armour: '#c98a34',
      cape: '#8a1c22',
      face: 'merry',
    },
  },
  maidenPlain: {
    layer: 'body',
    outfit: {
      ...maiden,
      robe: '#f3eef0',
      hem: '#e7a6b8',
      lining: '#ffffff',
      trim: '#d9a0a8',
      sash: '#c85a78',
      head: 'buns',
      face: 'merry',
    },
  },
  maidenJade: {
    layer: 'body',
    outfit: {
      ...maiden,
      robe: '#eef7ee',
      hem: '#58b89c',
      lining: '#ffffff',
      trim: '#e0b85a',
      sash: '#2a8f7a',
      head: 'loops',
      hair: '#38221a',
      hairstyle: 'braid',
      face: 'gentle',
    },
  },
  maidenCrimson: {
    layer: 'body',
    outfit: {
      ...maiden,
      robe: '#d8405a',
      hem: '#ffcf8a',
      lining: '#fff0d8',
      trim: '#f2c25a',
      sash: '#7a2a8a',
      head: 'crown',
      shoulders: 'furs',
      cape: '#f6c6c0',
      hair: '#4a2420',
      face: 'keen',
    },
  },

  ironSword: {
    layer: 'weapon',
    weapon: { kind: 'sword', blade: '#d5dde0', metal: '#a8873f', jewel: '#8a9aa0', splendour: 0 },
  },
  jadeSword: {
    layer: 'weapon',
    weapon: { kind: 'sword', blade: '#a8f0d8', metal: '#e0ab45', jewel: '#2fbf9a', splendour: 1 },
  },
  flameSword: {
    layer: 'weapon',
    weapon: { kind: 'sword', blade: '#ffb070', metal: '#e0ab45', jewel: '#ff5a2e', splendour: 2 },
  },
  silkFan: {
    layer: 'weapon',
    weapon: { kind: 'fan', blade: '#f4ecd8', metal: '#8a5a34', jewel: '#c8a060', splendour: 0 },
  },
  jadeFan: {
    layer: 'weapon',
    weapon: { kind: 'fan', blade: '#c8f4e0', metal: '#e0ab45', jewel: '#2fbf9a', splendour: 1 },
  },
  phoenixFan: {
    layer: 'weapon',
    weapon: { kind: 'fan', blade: '#ff9a5a', metal: '#f0c050', jewel: '#d8382e', splendour: 2 },
  },
  godCudgel: { layer: 'weapon', weapon: { kind: 'cudgel', light: '#6fc8ff' } },
  godBlade: { layer: 'weapon', weapon: { kind: 'blade', light: '#ff7a3a' } },
  godAxe: { layer: 'weapon', weapon: { kind: 'axe', light: '#b48cff' } },

  whiteDeer: { layer: 'mount', beast: deer },
  cloudTiger: { layer: 'mount', beast: tiger },
  flameTiger: {
    layer: 'mount',
    beast: {
      ...tiger,
      coat: '#d8452a',
      belly: '#ffd9a0',
      stripes: '#4a1614',
      head: { ...tiger.head, eye: '#ffd24a' },
      saddleCloth: '#2a2433',
      flames: '#ff9a3c',
    },
  },
  goldenDeer: {
    layer: 'mount',
    beast: {
      ...deer,
      coat: '#e8b04a',
      belly: '#fff0c8',
      mane: '#fff6dc',
      saddleCloth: '#2f7f74',
      flames: '#ffe9a0',
    },
  },
  jadeDeer: {
    layer: 'mount',
    beast: {
      ...deer,
      coat: '#8fd6c2',
      belly: '#eefaf0',
      mane: '#23806e',
      saddleCloth: '#e0ab45',
      flames: '#b8f4e4',
    },
  },
  rainbowDeer: {
    layer: 'mount',
    beast: {
      ...deer,
      coat: '#b4aef0',
      belly: '#fdf2e4',
      stripes: '#f4b0d0',
      mane: '#f2c25a',
      saddleCloth: '#2a8f9a',
      flames: '#ffd9a0',
    },
  },
  thunderTiger: {
    layer: 'mount',
    beast: {
      ...tiger,
      coat: '#5d62a8',
      belly: '#dfe4ff',
      stripes: '#ffe07a',
      head: { ...tiger.head, eye: '#ffe07a' },
      saddleCloth: '#c8a03a',
      flames: '#b48cff',
    },
  },
  starTiger: {
    layer: 'mount',
    beast: {
      ...tiger,
      coat: '#fdf3d8',
      stripes: '#d09a2e',
      head: { ...tiger.head, eye: '#ffb02a' },
      saddleCloth: '#a8352a',
      flames: '#ffe07a',
    },
  },
  craneWings: { layer: 'wings', wings: { root: '#ffffff', tip: '#8fd0e4', arm: '#e8c870' } },
  jadeWings: { layer: 'wings', wings: { root: '#f2fff4', tip: '#2fa88a', arm: '#f0c050' } },
  flameWings: { layer: 'wings', wings: { root: '#ffd76a', tip: '#d8382e', arm: '#f0b040', phoenix: true } },

  bambooSprite: { layer: 'monster', height: 95, spirit: 'bamboo' },
  greyWolf: {
    layer: 'monster',
    height: 80,
    beast: {
      height: 44,
      length: 50,
      halfWidth: 10.5,
      coat: '#6f7c88',
      belly: '#d5dbdc',
      mane: '#45515d',
      neck: [13, 10],
      head: { size: 9.5, snout: 0.7, ears: 'pointed', eye: '#ff5a3c' },
      tail: 'brush',
    },
  },
  stoneGolem: { layer: 'monster', height: 125, footOffset: 33, spirit: 'golem' },
  foxSpirit: {
    layer: 'monster',
    height: 112,
    beast: fox,
  },
  caveGhost: { layer: 'monster', height: 115, spirit: 'ghost' },
  bullKing: {
    layer: 'monster',
    height: 240,
    footOffset: 80,
    prop: 'axe',
    outfit: {
      robe: '#5a1f1c',
      hem: '#2a0f12',
      lining: '#8a5a3a',
      trim: '#e0ab45',
      sash: '#c8382c',
      boots: '#241a1c',
      hair: '#241a1c',
      skin: '#7a4a38',
      hemHeight: 22,
      sleeves: 'narrow',
      head: 'bull',
      shoulders: 'plates',
      armour: '#4a4f5c',
      cape: '#8a1c1a',
      girth: 1.25,
    },
  },

  netherGolem: {
    layer: 'monster',
    height: 158,
    footOffset: 40,
    spirit: 'golem',
    rock: { stone: '#5f5877', dark: '#38324c', moss: '#8a6fd0', rune: '#ff7ae0', crest: '#c9b8f0' },
  },
  flameGolem: {
    layer: 'monster',
    height: 156,
    footOffset: 40,
    spirit: 'golem',
    rock: { stone: '#8a4434', dark: '#4a2622', moss: '#ff9a3c', rune: '#ffe07a', crest: '#e0ab45' },
  },
  silverHorn: {
    layer: 'monster',
    height: 160,
    footOffset: 40,
    prop: 'gourd',
    outfit: {
      robe: '#4a5f9a',
      hem: '#232f5a',
      lining: '#dfe6f4',
      trim: '#d5dde8',
      sash: '#7a8fc8',
      boots: '#232838',
      hair: '#e8eef6',
      skin: '#a8bcd8',
      beard: '#e8eef6',
      hemHeight: 20,
      sleeves: 'narrow',
      head: 'horns',
      shoulders: 'plates',
      armour: '#dfe6ee',
      cape: '#2f3f7a',
      girth: 1.15,
      face: 'keen',
    },
  },
  goldHorn: {
    layer: 'monster',
    height: 168,
    footOffset: 40,
    prop: 'axe',
    outfit: {
      robe: '#9a3a24',
      hem: '#4a1a14',
      lining: '#f4dca8',
      trim: '#f0bd4e',
      sash: '#2f6f5a',
      boots: '#3a2420',
      hair: '#5a2418',
      skin: '#e0a060',
      beard: '#5a2418',
      hemHeight: 20,
      sleeves: 'narrow',
      head: 'horns',
      shoulders: 'plates',
      armour: '#f0c24a',
      cape: '#c8862c',
      girth: 1.25,
      face: 'keen',
    },
  },

  littlePanda: {
    layer: 'pet',
    height: 64,
    beast: {
      height: 30,
      length: 30,
      halfWidth: 11.5,
      coat: '#ffffff',
      belly: '#f4f1ea',
      neck: [6, 9],
      head: { size: 12.5, snout: 0.12, ears: 'round' },
      tail: 'stub',
      legThickness: 1.15,
      limbColor: '#24262b',
      hasEyePatches: true,
    },
  },
  blueDragonling: { layer: 'pet', height: 85, flyer: 'dragon' },
  fireSparrow: { layer: 'pet', height: 84, flyer: 'sparrow' },
  monkeyKing: {
    layer: 'pet',
    height: 120,
    prop: 'staff',
    outfit: {
      robe: '#e0a030',
      hem: '#a82a1c',
      lining: '#fff0c0',
      trim: '#f8d878',
      sash: '#c8382c',
      boots: '#3a2420',
      hair: '#a05a24',
      skin: '#e8b078',
      beard: '#b8712e',
      hemHeight: 24,
      sleeves: 'narrow',
      head: 'helmet',
      shoulders: 'plates',
      armour: '#e6b54c',
      cape: '#c01f1a',
    },
  },

  elder: {
    layer: 'npc',
    height: 132,
    prop: 'staff',
    outfit: {
      robe: '#f2ede0',
      hem: '#8fb8c0',
      lining: '#ffffff',
      trim: '#6f94a0',
      sash: '#4a6f7c',
      boots: '#3a3f46',
      hair: '#eceae4',
      beard: '#f6f4ee',
      hemHeight: 8,
      sleeves: 'wide',
      head: 'pin',
    },
  },
  smith: {
    layer: 'npc',
    height: 124,
    prop: 'hammer',
    outfit: {
      robe: '#8a5a34',
      lining: '#c9a070',
      trim: '#4a2f22',
      sash: '#3a2a24',
      boots: '#2a201c',
      hair: '#2a1c18',
      skin: '#d99a6c',
      beard: '#2a1c18',
      hemHeight: 26,
      sleeves: 'narrow',
      head: 'bald',
      girth: 1.22,
      face: 'keen',
    },
  },
  hunter: {
    layer: 'npc',
    height: 128,
    prop: 'bow',
    outfit: {
      robe: '#5f7a45',
      hem: '#3f5232',
      lining: '#d9c49a',
      trim: '#8a6238',
      sash: '#6b3f24',
      boots: '#3a2a1e',
      hair: '#241a16',
      skin: '#e2aa7c',
      beard: '#241a16',
      hemHeight: 26,
      sleeves: 'narrow',
      shoulders: 'furs',
      hairstyle: 'short',
      face: 'keen',
    },
  },
  herbalist: {
    layer: 'npc',
    height: 126,
    prop: 'basket',
    outfit: {
      ...maiden,
      robe: '#cfe8b0',
      hem: '#5f9f5a',
      lining: '#fffbe8',
      trim: '#f0e0a0',
      sash: '#d87a5a',
      head: 'buns',
      hemHeight: 12,
      sleeves: 'narrow',
      face: 'merry',
    },
  },
  beastMaster: {
    layer: 'npc',
    height: 132,
    prop: 'gourd',
    outfit: {
      robe: '#7a6a4a',
      hem: '#4f5a3a',
      lining: '#d8c8a0',
      trim: '#b98c42',
      sash: '#7a2f24',
      boots: '#3a2c22',
      hair: '#2a2220',
      hemHeight: 22,
      sleeves: 'narrow',
      head: 'straw',
      shoulders: 'furs',
      face: 'merry',
      hairstyle: 'short',
    },
  },
  envoy: {
    layer: 'npc',
    height: 148,
    prop: 'scroll',
    outfit: {
      ...maiden,
      robe: '#ece4fa',
      hem: '#8a6fd0',
      lining: '#ffffff',
      trim: '#f0c860',
      sash: '#5f46a8',
      head: 'crown',
      hemHeight: 6,
      cape: '#cbb8f0',
      hairstyle: 'tail',
      face: 'keen',
    },
  },
}
