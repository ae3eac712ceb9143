/**
 * The ids of the sandbox's content: maps, characters, monsters, items, skills and pictures. Table rows, maps and
 * pictures refer to each other only through these names.
 *
 * Some ids are hard-coded in the client, such as those of the city, of money, of keys and of the newcomers' copies.
 *
 * Content that belongs to a single feature has its ids in that feature's files, see `firstIds`.
 */

/**
 * Each feature has a range of 100,000 ids for its own rows, which begins here. Smaller ids are safe only in tables to
 * which a single feature adds rows.
 */
export const firstIds = {
  hud: 1_100_000,
  player: 1_200_000,
  tasks: 1_300_000,
  social: 1_400_000,
  copy: 1_500_000,
  events: 1_600_000,
  welfare: 1_700_000,
  shop: 1_800_000,
  growth: 1_900_000,
  club: 2_000_000,
  home: 2_100_000,
} as const

// ---- pictures

/**
 * The figures by the number of their sprite sheet, which is also in the names of its frames. The layers of players are
 * in `imgs/player/`, the others in `imgs/monster/`, `imgs/pet/` and `imgs/npc/`.
 */
export const figurePictures = {
  // Clothes of the two careers. Characters without an outfit wear the plain ones; the client shows
  // the crimson ones as a prize
  swordsmanPlain: 110800,
  swordsmanCrimson: 110801,
  swordsmanJade: 110802,
  maidenPlain: 120800,
  maidenCrimson: 120801,
  maidenJade: 120802,
  // Weapons: swords and fans, by tier
  ironSword: 210100,
  jadeSword: 210101,
  flameSword: 210102,
  silkFan: 220100,
  jadeFan: 220101,
  phoenixFan: 220102,
  // God weapons, for both careers
  godCudgel: 230101,
  godBlade: 230102,
  godAxe: 230103,
  // Mounts and wings
  whiteDeer: 310101,
  cloudTiger: 310102,
  flameTiger: 310103,
  goldenDeer: 310104,
  jadeDeer: 310105,
  rainbowDeer: 310106,
  thunderTiger: 310107,
  starTiger: 310108,
  craneWings: 410101,
  flameWings: 410102,
  jadeWings: 410103,

  bambooSprite: 510101,
  greyWolf: 510102,
  stoneGolem: 510103,
  foxSpirit: 510104,
  caveGhost: 510105,
  /** The boss of the cave, twice as large as other monsters. */
  bullKing: 510106,
  netherGolem: 510107,
  flameGolem: 510108,
  silverHorn: 510109,
  goldHorn: 510110,

  littlePanda: 610101,
  blueDragonling: 610102,
  fireSparrow: 610103,
  monkeyKing: 610104,

  elder: 710101,
  smith: 710102,
  herbalist: 710103,
  beastMaster: 710104,
  envoy: 710105,
  hunter: 710106,
} as const

/**
 * The icons of items, in `imgs/goods/`. The equipment of companions has three icons, each more splendid: one with this
 * number as its name, one with a 1 after it and one with a 2.
 */
export const icons = {
  experience: 1001,
  copper: 1002,
  diamond: 1003,
  boundDiamond: 1004,
  honour: 1005,
  contribution: 1006,
  goldIngot: 1007,

  // Equipment of the character
  sword: 1101,
  fan: 1102,
  ring: 1103,
  necklace: 1104,
  amulet: 1105,
  robe: 1106,
  dress: 1107,
  cuff: 1108,
  greaves: 1109,
  shoes: 1110,

  // Equipment of the seven companions, four slots each
  petCollar: 1201,
  petBell: 1202,
  petArmour: 1203,
  petClaw: 1204,
  mountSaddle: 1211,
  mountReins: 1212,
  mountArmour: 1213,
  mountHoof: 1214,
  footCloud: 1221,
  footPearl: 1222,
  footLotus: 1223,
  footStar: 1224,
  wingFeather: 1231,
  wingBone: 1232,
  wingJewel: 1233,
  wingRibbon: 1234,
  treasureMirror: 1241,
  treasureSeal: 1242,
  treasureGourd: 1243,
  treasureLamp: 1244,
  spiritFlag: 1251,
  spiritDisc: 1252,
  spiritBead: 1253,
  spiritRune: 1254,
  bladeEdge: 1261,
  bladeHilt: 1262,
  bladeTassel: 1263,
  bladeSheath: 1264,

  // Pills, one colour for each kind
  advancePill: 1301,
  growthPill: 1302,
  potentialPill: 1303,
  ascensionPill: 1304,
  soulPill: 1305,

  // Gems by their kind
  attackGem: 1401,
  criticalGem: 1402,
  hitGem: 1403,
  defenceGem: 1404,
  dodgeGem: 1405,
  toughnessGem: 1406,

  strengthStone: 1501,
  skinStone: 1502,
  godIron: 1503,
  rerollStone: 1504,
  nectar: 1505,
  loveKnot: 1506,
  brotherScroll: 1507,
  atlasPage: 1508,
  fairyCard: 1509,
  titleScroll: 1510,
  ticket: 1511,
  fashionTrim: 1512,
  luckyToken: 1513,
  bronzeKey: 1514,
  demonSoul: 1515,
  devilSoul: 1516,
  monkeySoul: 1517,
  goldKey: 1518,

  // Outfits of companions, by the animal that they show
  deerSkin: 1521,
  tigerSkin: 1522,
  dragonSkin: 1523,
  sparrowSkin: 1524,
  phoenixSkin: 1525,

  woodenBox: 1601,
  silverBox: 1602,
  goldenBox: 1603,
  luckyBag: 1604,
  healingPotion: 1605,
  gearBox: 1607,

  // The garden
  pillEssence: 1701,
  stoneShards: 1702,
  gemShards: 1703,
  petFood: 1704,

  // Blessings for the holiday exchange
  peaceBlessing: 1711,
  plentyBlessing: 1712,
  reunionBlessing: 1713,
  fortuneBlessing: 1714,
} as const

/** The icon of a pill for one companion. `icon` is that of the kind of pill, such as `icons.growthPill`. */
export const pillIcon = (icon: number, companionIndex: number) => icon * 10 + companionIndex + 1

/** The icon of a soul stone, by the index of its card: first all cards of the atlas, then the fairies. */
export const soulIcon = (cardIndex: number) => 1801 + cardIndex

// ---- places

/** The file names of the maps' pictures. Some show the arena or the cave in other colours. */
export const mapPictures = {
  city: '1001',
  valley: '1002',
  cave: '2001',
  emberCave: '9005',
  violetCave: '9006',
  jadeCave: '9007',
  /** For fights between players. */
  arena: '9001',
  autumnArena: '9003',
  nightArena: '9004',
  /** The road of the merchants. */
  road: '9002',
} as const

export const maps = {
  city: { id: 1001, name: '青云城', picture: mapPictures.city },
  valley: { id: 1002, name: '翠竹谷', picture: mapPictures.valley },
  cave: { id: 2001, name: '幽冥洞', picture: mapPictures.cave },
  demonTower: { id: 2002, name: '妖塔', picture: mapPictures.emberCave },
  skyTower: { id: 2003, name: '通天塔', picture: mapPictures.jadeCave },
} as const

/** Places on the world map that cannot be entered yet. */
export const closedMaps = {
  lake: { id: 1003, name: '镜月湖' },
  desert: { id: 1004, name: '流沙古道' },
  snow: { id: 1005, name: '昆仑雪峰' },
  sea: { id: 1006, name: '东海龙宫' },
  volcano: { id: 1007, name: '赤焰山' },
  palace: { id: 1008, name: '南天门' },
  heaven: { id: 1009, name: '凌霄殿' },
} as const

/** The copy that takes place in the cave. Its monsters are scaled to the players who enter. */
export const CAVE_COPY = 20201

export const gates = {
  cityToValley: 1,
  valleyToCity: 2,
} as const

/** Collect points: plants, ore, chests and banners. */
export const collectPoints = {
  herb: 1,
  ore: 2,
  chest: 3,
  banner: 4,
  // Herbs and a chest in the newcomers' copies. The ids are hard-coded in the client
  sealHerb: 1100,
  deerGrass: 1101,
  sealedChest: 1103,
} as const

// ---- characters

// The portraits of monsters and NPCs are in `imgs/monsterhead/`, named after the number of the figure. Those who speak
// in the newcomers' story have a second one, 200 pixels high, whose name begins with `big`.

export const npcs = {
  elder: { id: 100101, name: '云游子', picture: figurePictures.elder },
  smith: { id: 100102, name: '欧冶子', picture: figurePictures.smith },
  herbalist: { id: 100103, name: '苏青黛', picture: figurePictures.herbalist },
  envoy: { id: 100104, name: '接引仙使', picture: figurePictures.envoy },
  hunter: { id: 100105, name: '猎户阿虎', picture: figurePictures.hunter },
  /** The client leads the player to this NPC after the riding lesson, so the id is hard-coded there. */
  beastMaster: { id: 100117, name: '驯兽师白泽', picture: figurePictures.beastMaster },
} as const

export const monsters = {
  bambooSprite: { id: 1101, name: '竹灵', picture: figurePictures.bambooSprite },
  greyWolf: { id: 1102, name: '苍狼', picture: figurePictures.greyWolf },
  stoneGolem: { id: 1103, name: '石魔', picture: figurePictures.stoneGolem },
  foxSpirit: { id: 1104, name: '赤狐妖', picture: figurePictures.foxSpirit },
  foxQueen: { id: 1105, name: '九尾狐仙', picture: figurePictures.foxSpirit },
  caveGhost: { id: 2101, name: '幽冥小鬼', picture: figurePictures.caveGhost },
  caveGolem: { id: 2102, name: '幽冥石将', picture: figurePictures.netherGolem },
  bullKing: { id: 2103, name: '牛魔王', picture: figurePictures.bullKing },
  /** A personal boss, stronger than the monsters of this name in the cave. */
  golemGeneral: { id: 2104, name: '幽冥石将', picture: figurePictures.netherGolem },
  /** Players protect her in the copy 守护仙子. */
  fairy: { id: 300201, name: '瑶光仙子', picture: figurePictures.envoy },
  clubBoss1: { id: 901401, name: '银角大王', picture: figurePictures.silverHorn },
  clubBoss2: { id: 901402, name: '金角大王', picture: figurePictures.goldHorn },
  clubBoss3: { id: 901403, name: '牛魔王', picture: figurePictures.bullKing },
} as const

/** The two careers of players. */
export const Career = { swordsman: 1, maiden: 2 } as const

// ---- items

/** The kinds of money in which prices are given. */
export const Currency = { diamonds: 1, boundDiamonds: 2, copper: 3, honour: 6 } as const

export const items = {
  // Currencies and experience are items, too
  experience: 100002,
  copper: 100003,
  diamond: 100004,
  boundDiamond: 100008,
  honour: 100005,
  contribution: 100006,
  /** Dropped in the treasure hunt. */
  goldIngot: 100009,

  // The weapons of the two careers, by tier
  ironSword: 180001,
  jadeSword: 180002,
  flameSword: 180003,
  silkFan: 180101,
  jadeFan: 180102,
  phoenixFan: 180103,

  strengthStone: 130101,
  skinStone: 130102,
  godIron: 130103,
  /** Adds a star to a re-rolled property of the worn equipment. */
  rerollStone: 130104,
  soulPill: 130105,
  nectar: 130106,
  loveKnot: 130107,
  brotherScroll: 130108,
  fashionTrim: 130109,
  healingPotion: 130111,
  luckyToken: 130112,
  titleScroll: 130114,
  atlasPage: 130115,
  fairyCard: 130116,
  demonSoul: 130117,
  devilSoul: 130118,
  monkeySoul: 130119,

  // Crops of the garden, from which alchemy makes pills, stones and gems
  gemShards: 140101,
  stoneShards: 140104,
  pillEssence: 140107,

  woodenBox: 150101,
  silverBox: 150102,
  goldenBox: 150103,
  luckyBag: 150104,
  gearBox: 150105,

  palaceKey: 300001,
  palaceGoldKey: 300003,
  petFood: 300102,
} as const

/** Outfits: other looks for the character and for companions. */
export const fashions = {
  jadeRobe: 2001,
  crimsonRobe: 2002,
  jadeDress: 2003,
  crimsonDress: 2004,
  deer: 2101,
  tiger: 2102,
  crane: 2201,
  phoenix: 2202,
  dragonling: 2301,
  sparrow: 2302,
  monkeyKing: 2303,
  gourd: 2401,
  runes: 2501,
  frostSword: 2601,
  lotusSteps: 2701,
  /** Cudgel, blade and axe. Their ids equal their types, because the client uses one number for both. */
  godWeapons: [1, 2, 3],
} as const

/** The seven companions, in the order in which the client numbers their pills and their equipment. */
export const companionKinds = ['pet', 'mount', 'footprints', 'wings', 'treasure', 'spirit', 'sword'] as const
export type CompanionKind = (typeof companionKinds)[number]

const pillIdsFrom = (firstId: number) => ({
  pet: firstId,
  mount: firstId + 1,
  footprints: firstId + 2,
  wings: firstId + 3,
  treasure: firstId + 4,
  spirit: firstId + 5,
  sword: firstId + 6,
  /** A box with one pill for each companion. */
  universal: firstId + 7,
})

/** The pills with which companions are upgraded: one of each kind for every companion. */
export const pills = {
  advance: pillIdsFrom(160101),
  growth: pillIdsFrom(160201),
  potential: pillIdsFrom(160301),
  ascension: pillIdsFrom(160401),
} as const

/** The kinds of gems, as the client numbers them. */
export const GemKind = { attack: 1, critical: 2, hit: 3, defence: 4, dodge: 5, toughness: 6 } as const

/** `kind` is one of `GemKind`; `level` is 1 to 3. */
export const gemId = (kind: number, level: number) => 170000 + kind * 100 + level

/** Equipment of the character, except weapons. `slot` is a category from `RING` to `SHOES`; `tier` is 1 to 3. */
export const equipId = (slot: number, tier: number) => 180000 + slot * 1000 + tier

/** The item that raises the stars of a card of the atlas or of a fairy. */
export const soulStoneId = (cardId: number) => firstIds.growth + cardId - 10 * FIRST_CARD_TYPE
/** The lowest type of atlas cards. The id of a card is its type times ten, plus its index. */
const FIRST_CARD_TYPE = 10000

/** Appearance equipment, which a companion wears. `slot` is 1 to 4. */
export const companionEquipId = (kind: CompanionKind, slot: number) =>
  190200 + companionKinds.indexOf(kind) * 10 + slot

// ---- effects

/** A sprite sheet in `imgs/effects/`. */
export interface EffectSheet {
  /** The number in the names of its frames. */
  picture: number
  /** How many effects the sheet holds, one after the other. By default it is one. */
  effects?: number
  /** The count of all frames, and the size of each. */
  frames: number
  width: number
  height: number
}

/** Effects that stand on the ground have their foot in the middle of the lower edge; all others are centred. */
export const effectSheets = {
  /** A ring of jade light that opens flat on the ground, wide enough for two. */
  portal: { picture: 1, frames: 8, width: 200, height: 120 },
  /** Ripples where the player touched the ground, flat. */
  touchMark: { picture: 2, frames: 6, width: 90, height: 50 },
  /** A golden pillar of light around a figure, which stands on the ground. */
  levelUp: { picture: 5, frames: 12, width: 200, height: 260 },
  /** Gold sparks that fly apart, for a finished task. */
  taskDone: { picture: 7, frames: 10, width: 300, height: 160 },
  /** A scroll of light that unrolls, for a new task. */
  taskTaken: { picture: 21, frames: 10, width: 300, height: 160 },
  /**
   * A hand that taps from the lower right. Its fingertip is 5 pixels right of the middle and 10 below it. The hand is
   * small enough for buttons at the edge of the screen.
   */
  finger: { picture: 14, frames: 6, width: 140, height: 180 },
  /** A red silk bag that bounces. */
  blessingBag: { picture: 17, frames: 6, width: 100, height: 100 },
  /** Light that runs around a button of 120 by 55. */
  buttonGlow: { picture: 23, frames: 10, width: 150, height: 84 },
  /** Light that runs around an icon of 72 by 72. */
  iconGlow: { picture: 25, frames: 10, width: 100, height: 100 },
  /** A small arrow that bobs over the player's place on a map. */
  mapMark: { picture: 24, frames: 6, width: 40, height: 56 },
  /** A turning circle of runes, flat, under a figure in a window. */
  halo: { picture: 26, frames: 10, width: 240, height: 130 },
  /** The arc that a blade leaves in front of a figure that faces down right. */
  bladeArc: { picture: 27, frames: 14, width: 240, height: 200 },
  /** The arc of a blade for a figure that faces up right. */
  bladeArcBack: { picture: 28, frames: 14, width: 240, height: 200 },
  /** A burst of eight rays, for the upgrade of a soul. */
  soulBurst: { picture: 38, frames: 10, width: 300, height: 300 },
  /** A point of light in six colours of four frames each: gold, white, jade, blue, purple, orange. */
  soulPoint: { picture: 39, effects: 6, frames: 24, width: 50, height: 50 },
  /** On the ground, four frames each: a bag, copper coins, a gold ingot. All glitter. */
  drops: { picture: 98, effects: 3, frames: 12, width: 50, height: 50 },
  /** A short white spark where an attack hits. */
  hit: { picture: 106, frames: 5, width: 120, height: 120 },
  /** Six falling things of one frame each: three petals, then a heart, a lantern and a leaf. */
  petals: { picture: 125, effects: 6, frames: 6, width: 40, height: 40 },
  /**
   * Over or around a fighter, four frames each: stars over the head, a golden bell, drops of blood,
   * a crystal in the arms.
   */
  states: { picture: 300, effects: 4, frames: 16, width: 140, height: 180 },

  /**
   * The parts of skill effects, in five styles. Each sheet has six frames of a wave that flies to the right, six of a
   * pillar that rises from the ground, six of a blast and six of a small missile that points to the right.
   */
  petalStorm: { picture: 4001, effects: 4, frames: 24, width: 200, height: 200 },
  swordLight: { picture: 5001, effects: 4, frames: 24, width: 200, height: 200 },
  flame: { picture: 6001, effects: 4, frames: 24, width: 200, height: 200 },
  frost: { picture: 7001, effects: 4, frames: 24, width: 200, height: 200 },
  thunder: { picture: 8001, effects: 4, frames: 24, width: 200, height: 200 },

  /** God weapons that float upright, eight frames each: a cudgel, a blade, an axe. */
  godWeapons: { picture: 30001, effects: 3, frames: 24, width: 160, height: 300 },
  // Companions without a body. Each has three stages of six frames, every stage more splendid
  /** A floating gourd. */
  treasures: { picture: 50001, effects: 3, frames: 18, width: 120, height: 120 },
  /** A blue sword. */
  divineSwords: { picture: 60001, effects: 3, frames: 18, width: 100, height: 180 },
  /** A circle of runes, flat on the ground. */
  arraySpirits: { picture: 70001, effects: 3, frames: 18, width: 200, height: 110 },
  /** Footprints that light up and fade where the player walked: clouds, lotus, flames. */
  footPrints: { picture: 90001, effects: 3, frames: 18, width: 100, height: 60 },

  /**
   * Collect points that stand on the ground, four frames each: a glowing herb, a chest, ore, a war banner, a divine
   * sword.
   */
  gatherings: { picture: 200, effects: 5, frames: 20, width: 100, height: 120 },
  /** Three crops, each a sprout, a plant and its ripe fruit, one frame each: ganoderma, ginseng, fire lotus. */
  crops: { picture: 210, effects: 9, frames: 9, width: 80, height: 80 },
  /** The pet at home, four frames each: an egg, a cub, a grown fox, one with nine tails. */
  homePet: { picture: 220, effects: 4, frames: 16, width: 160, height: 160 },
} as const satisfies Record<string, EffectSheet>

/** The effects to which other table rows refer. The client plays further ones by their ids. */
export const effects = {
  treasures: [50001, 50002, 50003],
  divineSwords: [60001, 60002, 60003],
  arraySpirits: [70001, 70002, 70003],
  footPrints: [90001, 90002, 90003],

  herb: 201,
  chest: 202,
  ore: 203,
  banner: 204,
  holySword: 205,
  // Sprout, plant and fruit
  ganoderma: [211, 212, 213],
  ginseng: [214, 215, 216],
  fireLotus: [217, 218, 219],
  /** The egg first, then the pet as it grows. */
  homePets: [221, 222, 223, 224],

  dazed: 301,
  shielded: 302,
  bleeding: 303,
  carrying: 304,
} as const

/** The ids of buffs. In the club war, a `carrier` carries crystals and cannot gather more. */
export const buffStates = { dazed: 1, shielded: 2, bleeding: 3, giant: 4, shadow: 5, carrier: 6 } as const

// ---- rings, skills, sounds and titles

/** Marriage rings and tokens of sworn brotherhood, in `GameUI/outPic/`, 100 by 100 pixels. The better one is last. */
export const ringPictures = ['marryRing1.png', 'marryRing2.png'] as const
export const oathTokenPictures = ['oathToken1.png', 'oathToken2.png'] as const

/**
 * The skills. The id is also the name of the icon in `imgs/skillIcon/` (72 by 72 pixels; the icon `902` is for
 * walking). The skills of the two careers change with a god weapon. These versions have the id plus 400 for the cudgel
 * (ice), plus 500 for the blade (fire) and plus 600 for the axe (thunder).
 */
export const skills = {
  // Skills of the swordsman
  slash: { id: 3101, name: '御剑斩' },
  swordWave: { id: 4111, name: '青锋破' },
  swordRain: { id: 4112, name: '万剑诀' },
  swordPillar: { id: 4113, name: '剑气凌云' },
  swordHeart: { id: 4114, name: '天外飞仙' },
  // Skills of the maiden
  fanSweep: { id: 3103, name: '流云扇' },
  petalWave: { id: 4121, name: '落英飞' },
  petalLine: { id: 4122, name: '百花引' },
  petalSea: { id: 4123, name: '花雨漫天' },
  petalHeart: { id: 4124, name: '倾城一舞' },

  // Taught by companions: mount, wings, magic treasure, spirit, sword, footprints and pet
  mountCharge: { id: 5301, name: '踏云' },
  mountGuard: { id: 5302, name: '护主' },
  mountRoar: { id: 5303, name: '震地' },
  wingGust: { id: 5401, name: '扶摇' },
  wingVeil: { id: 5402, name: '羽障' },
  wingStorm: { id: 5403, name: '风卷' },
  treasureLight: { id: 5501, name: '宝光' },
  treasureSeal: { id: 5502, name: '镇妖' },
  treasureDraw: { id: 5503, name: '摄灵' },
  spiritWard: { id: 5601, name: '固元' },
  spiritChain: { id: 5602, name: '缚灵' },
  spiritEye: { id: 5603, name: '阵眼' },
  swordFlight: { id: 5701, name: '飞虹' },
  swordShadow: { id: 5702, name: '剑影' },
  swordOath: { id: 5703, name: '剑誓' },
  swiftStep: { id: 5801, name: '疾行' },
  lotusStep: { id: 5802, name: '生莲' },
  shadowStep: { id: 5803, name: '幻步' },
  petBite: { id: 5901, name: '撕咬' },
  petHowl: { id: 5902, name: '长啸' },
  petHeal: { id: 5903, name: '灵愈' },

  // Available only in certain copies
  heal: { id: 3960, name: '圣泉疗伤' },
  haste: { id: 3961, name: '神行百变' },
  catchNet: { id: 3940, name: '伏妖索' },
  catchChain: { id: 3941, name: '连环索' },
  catchAll: { id: 3942, name: '天罗地网' },
} as const

/** The attacks of monsters and pets, which have no icon. */
export const strikes = { claw: 1001, bossSmash: 1002, pet: 2001 } as const

/** Background music, which loops: `music/<id>.mp3`. The id of the login music is hard-coded in the client. */
export const music = { login: 1001, city: 1002, valley: 1003, cave: 1004 } as const

/** Sound effects: `music/<id>.mp3`. The client plays further ones by name. */
export const sounds = {
  swordSwing: 3001,
  fanSwing: 3002,
  // The skills of the swordsman ring like blades. Those of the maiden are a few notes among rustling petals.
  swordWave: 3003,
  swordRain: 3004,
  swordPillar: 3005,
  swordHeart: 3006,
  petalWave: 3007,
  petalLine: 3008,
  petalSea: 3009,
  petalHeart: 3010,
  elderVoice: 3011,
  smithVoice: 3012,
  herbalistVoice: 3013,
  envoyVoice: 3014,
  hunterVoice: 3015,
  beastMasterVoice: 3016,
} as const

/** Pictures of titles, in `imgs/title/`: the name in golden letters on a ribbon, 180 by 50 pixels. */
export const titlePictures = {
  rank2: { picture: 't802', name: '散仙' },
  rank3: { picture: 't803', name: '游仙' },
  rank4: { picture: 't804', name: '上仙' },
  rank5: { picture: 't805', name: '星君' },
  rank6: { picture: 't806', name: '灵君' },
  rank7: { picture: 't807', name: '真君' },
  rank8: { picture: 't808', name: '大帝' },
  rank9: { picture: 't809', name: '圣祖' },
  rank10: { picture: 't810', name: '天尊' },
  newcomer: { picture: 't701', name: '初入仙途' },
  darling: { picture: 't702', name: '仙界宠儿' },
  champion: { picture: 't401', name: '斗神坛主' },
  duelSecond: { picture: 't404', name: '斗神坛首席' },
  duelThird: { picture: 't405', name: '斗神坛护法' },
  melee: { picture: 't402', name: '乱斗之王' },
  kingOfWar: { picture: 't403', name: '王者无双' },
  demonSlayer: { picture: 't901', name: '降妖伏魔' },
  explorer: { picture: 't902', name: '踏遍青山' },
} as const

/** A title's id is the number of its picture. */
export const titleId = (title: keyof typeof titlePictures) => Number(titlePictures[title].picture.slice(1))

/** Pictures of the atlas, in `imgs/tuJian/`: 200 by 240 pixels, and 100 by 100 for the tabs. */
export const atlasPictures = {
  weapons: ['godAxe', 'godBow', 'godBell'],
  treasures: ['skyMirror', 'starBanner', 'lotusLamp'],
  tabs: ['tab10001', 'tab10002', 'tab10003', 'tab10004', 'tab10005', 'tabSpring', 'tabFlame'],
} as const

/** Cards of the fairies, in `imgs/yaoJing/`, 160 by 220 pixels. `0` is the back of a card. */
export const fairyPictures = [
  ...(['0', 'flower', 'water', 'moon', 'snow'] as const),
  ...(['fire', 'wind', 'thunder', 'star', 'cloud'] as const),
] as const
