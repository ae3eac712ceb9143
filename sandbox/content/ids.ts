/**
 * The names of the sandbox's small world. Rows, maps and pictures refer to each other only through these tables:
 * a town, a valley and a cave; two careers; what lives, grows and is sold there.
 *
 * The client itself knows some of the ids (the city, money, keys, newcomers' copies): those are not ours to choose.
 */

// ---- what is drawn

/**
 * Figures by the name of their atlas, which is the number in their frames' names. Players' layers lie in
 * `imgs/player/`, the others in `imgs/monster/`, `imgs/pet/` and `imgs/npc/`.
 */
export const figurePictures = {
  // Clothes of the first and the second career; the first of each is worn without any
  swordsmanPlain: 110800,
  swordsmanJade: 110801,
  swordsmanCrimson: 110802,
  maidenPlain: 120800,
  maidenJade: 120801,
  maidenCrimson: 120802,
  // Weapons: swords and fans, from plain to splendid
  ironSword: 210100,
  jadeSword: 210101,
  flameSword: 210102,
  silkFan: 220100,
  jadeFan: 220101,
  phoenixFan: 220102,
  // Mounts and wings
  whiteDeer: 310101,
  cloudTiger: 310102,
  craneWings: 410101,
  flameWings: 410102,

  bambooSprite: 510101,
  greyWolf: 510102,
  stoneGolem: 510103,
  foxSpirit: 510104,
  caveGhost: 510105,
  /** The boss: twice as large as the others. */
  bullKing: 510106,

  littlePanda: 610101,
  blueDragonling: 610102,
  fireSparrow: 610103,

  elder: 710101,
  smith: 710102,
  herbalist: 710103,
  beastMaster: 710104,
  envoy: 710105,
} as const

/**
 * Icons of things, below `imgs/goods/`. Those of advance equipment exist three times: the name alone, with 1 and
 * with 2 behind it, each more splendid.
 */
export const icons = {
  experience: 1001,
  copper: 1002,
  diamond: 1003,
  boundDiamond: 1004,
  honour: 1005,
  contribution: 1006,
  points: 1007,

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

  // Equipment of the seven advance types, four places each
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

  // Pills, one colour for each use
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
  soulStone: 1502,
  godIron: 1503,
  washStone: 1504,
  nectar: 1505,
  loveKnot: 1506,
  brotherScroll: 1507,
  diamondCard: 1508,
  careerCard: 1509,
  titleScroll: 1510,
  ticket: 1511,
  fashionStone: 1512,
  luckyToken: 1513,
  boxKey: 1514,

  woodenBox: 1601,
  silverBox: 1602,
  goldenBox: 1603,
  luckyBag: 1604,
  healingPotion: 1605,
  speaker: 1606,

  // The garden
  ganoderma: 1701,
  ginseng: 1702,
  fireLotus: 1703,
  petFood: 1704,
} as const

// ---- places

export const maps = {
  city: { id: 1001, name: '青云城', picture: '1001' },
  valley: { id: 1002, name: '翠竹谷', picture: '1002' },
  cave: { id: 2001, name: '幽冥洞', picture: '2001' },
} as const

/** Buttons of the world map that lead nowhere yet. */
export const closedMaps = {
  lake: { id: 1003, name: '镜月湖' },
  desert: { id: 1004, name: '流沙古道' },
  snow: { id: 1005, name: '昆仑雪峰' },
  sea: { id: 1006, name: '东海龙宫' },
  volcano: { id: 1007, name: '赤焰山' },
  palace: { id: 1008, name: '南天门' },
  heaven: { id: 1009, name: '凌霄殿' },
} as const

export const gates = {
  cityToValley: 1,
  valleyToCity: 2,
} as const

// ---- who lives there

export const npcs = {
  elder: { id: 100101, name: '云游子', picture: figurePictures.elder },
  smith: { id: 100102, name: '欧冶子', picture: figurePictures.smith },
  herbalist: { id: 100103, name: '苏青黛', picture: figurePictures.herbalist },
  envoy: { id: 100104, name: '接引仙使', picture: figurePictures.envoy },
  hunter: { id: 100105, name: '猎户阿虎', picture: figurePictures.smith },
  /** The guide leads every new rider to this one. */
  beastMaster: { id: 100117, name: '驯兽师白泽', picture: figurePictures.beastMaster },
} as const

export const monsters = {
  bambooSprite: { id: 1101, name: '竹灵', picture: figurePictures.bambooSprite },
  greyWolf: { id: 1102, name: '苍狼', picture: figurePictures.greyWolf },
  stoneGolem: { id: 1103, name: '石魔', picture: figurePictures.stoneGolem },
  foxSpirit: { id: 1104, name: '赤狐妖', picture: figurePictures.foxSpirit },
  foxQueen: { id: 1105, name: '九尾狐仙', picture: figurePictures.foxSpirit },
  caveGhost: { id: 2101, name: '幽冥小鬼', picture: figurePictures.caveGhost },
  caveGolem: { id: 2102, name: '幽冥石将', picture: figurePictures.stoneGolem },
  bullKing: { id: 2103, name: '牛魔王', picture: figurePictures.bullKing },
  /** Whom the players protect in the guard copy. */
  fairy: { id: 300201, name: '紫霞仙子', picture: figurePictures.envoy },
  clubBoss1: { id: 901401, name: '银角大王', picture: figurePictures.stoneGolem },
  clubBoss2: { id: 901402, name: '金角大王', picture: figurePictures.foxSpirit },
  clubBoss3: { id: 901403, name: '牛魔王', picture: figurePictures.bullKing },
} as const

// ---- items that others name

export const items = {
  // Money and experience as things
  experience: 100002,
  copper: 100003,
  diamond: 100004,
  boundDiamond: 100008,
  honour: 100005,
  contribution: 100006,

  // What careers begin with; guards and gifts wear them too
  ironSword: 180001,
  jadeSword: 180002,
  flameSword: 180003,
  silkFan: 180101,
  jadeFan: 180102,
  phoenixFan: 180103,

  strengthStone: 130101,
  soulStone: 130102,
  godIron: 130103,
  washStone: 130104,
  soulPill: 130105,
  nectar: 130106,
  loveKnot: 130107,
  brotherScroll: 130108,
  fashionStone: 130109,
  speaker: 130110,
  healingPotion: 130111,
  luckyToken: 130112,
  bountyTicket: 130113,

  // What the garden grows for each kind of alchemy
  fireLotus: 140101,
  ginseng: 140104,
  ganoderma: 140107,

  woodenBox: 150101,
  silverBox: 150102,
  goldenBox: 150103,
  luckyBag: 150104,

  palaceKey: 300001,
  palaceGoldKey: 300003,
  petFood: 300102,
} as const

/** The pills of one use, by the type they serve: the order of `CategoryType`'s lists, the last serves all. */
export const pills = {
  advance: [160101, 160102, 160103, 160104, 160105, 160106, 160107, 160108],
  growth: [160201, 160202, 160203, 160204, 160205, 160206, 160207, 160208],
  potential: [160301, 160302, 160303, 160304, 160305, 160306, 160307, 160308],
  ascension: [160401, 160402, 160403, 160404, 160405, 160406, 160407, 160408],
} as const

/** A gem of a kind (1 attack, critical, hit, defence, dodge, 6 toughness) and a level from 1 to 3. */
export const gemId = (kind: number, level: number) => 170000 + kind * 100 + level

/** Character equipment other than weapons: its place (2 to 8) and its tier from 1 to 3. */
export const equipId = (place: number, tier: number) => 180000 + place * 1000 + tier

/** Advance equipment by its category, which holds the type and the place. */
export const advanceEquipId = (categoryId: number) => 190000 + categoryId
