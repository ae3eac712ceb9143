/** The outfit styles: mount, wings, magic treasure, spirit, divine sword, footprint, pet, clothes. */
const fashionTypeList: readonly number[] = [21, 22, 24, 25, 26, 27, 23, 20]

/** The companion styles: mount, wings, magic treasure, spirit, divine sword, footprint, pet. */
const advanceTypeList: readonly number[] = [3, 4, 5, 6, 7, 8, 9]

/** The codes of the emoticons in chat: "aa" to "az", then "ba" to "bi". */
const faceSignList: readonly string[] = Array.from(
  { length: 35 },
  (_, i) => 'ab'[Math.floor(i / 26)]! + String.fromCharCode(97 + (i % 26)),
)

/** Ids that are used all over the client. */
export const CommonStaticType = {
  // Segments of a rich text: a link, coloured text, an emoticon, a line break
  triggerPattern: /\{\d+\$[\S\s]*?\}/,
  colorPattern: /\[0x\w{6}\][\S\s]*?\[-\]/,
  facePattern: /#[a-z]{2}/,
  enterPattern: /\n/,
  faceSignList,

  // Cells of a map's walk grid: blocked, walkable, and walkable with characters drawn translucent
  mapBlock_empty: 0,
  mapBlock_full: 100,
  mapBlock_alpha: 200,

  // When an unused file leaves the memory: never, at once, or after two minutes
  source_neverClear: 0,
  source_clearImmedia: 1,
  source_clearOneM: 2,
  source_changeSceneAndOneM: 3,

  // Objects on a map
  soType_player: 1,
  soType_npc: 3,
  soType_pet: 4,
  soType_gate: 5,
  soType_collect: 6,
  soType_monster: 8,
  soType_chenZhu: 9,

  // States of a task
  task_conntAccept: 10001,
  task_canAccept: 10002,
  task_acceptNotFinish: 10003,
  task_finishNotSubmit: 10004,
  task_submit: 10005,
  task_outOfDate: 10006,

  // Results of an attack
  attackResult_common: 1,
  attackResult_miss: 2,
  attackResult_block: 3,
  attackResult_powerHit: 4,

  // Bags
  bagType_common: 1,
  bagType_bagEquip: 2,
  bagType_material: 3,
  bagType_equip: 4,

  // Parts of a character's look: clothes, weapon and companions. The keys of its style list
  style_None: 0,
  style_Cloth: 1,
  style_Weapon: 2,
  style_Horse: 3,
  style_Wind: 4,
  style_FaBao: 5,
  style_ZhengLing: 6,
  style_ShenJian: 7,
  style_Foot: 8,
  style_Pet: 9,
  style_Buff: 10,
  style_ShenBin: 11,

  // Outfits of the character and its companions
  style_fashion_cloth: 20,
  style_fashion_horse: 21,
  style_fashion_wing: 22,
  style_fashion_pet: 23,
  style_fashion_faBao: 24,
  style_fashion_zhengLing: 25,
  style_fashion_shenJian: 26,
  style_fashion_foot: 27,

  // Kinds of characters
  style_monster: 90,
  style_npc: 91,
  style_player: 92,

  // The key in the style list that tells whether the player rides
  style_isHorse: 100,

  // Pages of the atlas (the collection album)
  style_shenJiang: 10001,
  style_moWang: 10002,
  style_xianZun: 10003,
  style_shangGuShenBing: 10004,
  style_tianShenBaoWu: 10005,
  style_tuJianYaoJing: 11001,

  // Bonds between players: marriage and sworn brotherhood
  sheJiao_marry: 15,
  sheJiao_oath: 16,

  fashionTypeList,
  advanceTypeList,

  isFashion(style: number) {
    return fashionTypeList.includes(style)
  },
} as const
