/** The outfit styles: mount, wings, magic treasure, spirit, divine sword, footprint, pet, clothes. */
const fashionTypeList: readonly number[] = [21, 22, 24, 25, 26, 27, 23, 20]

/** The companion styles: mount, wings, magic treasure, spirit, divine sword, footprint, pet. */
const advanceTypeList: readonly number[] = [3, 4, 5, 6, 7, 8, 9]

/** The codes of the emoticons in chat: "aa" to "az", then "ba" to "bi". */
const faceSignList: readonly string[] = Array.from(
  { length: 35 },
  (_, i) => 'ab'[Math.floor(i / 26)]! + String.fromCharCode(97 + (i % 26)),
)

/** Ids and patterns that are used all over the client. */
export const CommonStaticType = {
  // Segments of a rich text: a link, coloured text, an emoticon, a line break
  triggerPattern: /\{\d+\$[\S\s]*?\}/,
  colorPattern: /\[0x\w{6}\][\S\s]*?\[-\]/,
  facePattern: /#[a-z]{2}/,
  enterPattern: /\n/,
  faceSignList,

  // Cells of a map's walk grid
  mapBlock_empty: 0, // blocked
  mapBlock_full: 100, // walkable
  mapBlock_alpha: 200, // walkable, and characters are drawn translucent

  // When a file is removed from memory after its last use
  source_neverClear: 0, // never
  source_clearImmedia: 1, // at once
  source_clearOneM: 2, // after two minutes
  source_changeSceneAndOneM: 3, // after two minutes, too

  // Kinds of objects on a map
  soType_player: 1,
  soType_npc: 3,
  soType_pet: 4,
  soType_gate: 5, // a passage to another map
  soType_collect: 6, // something that players can gather
  soType_monster: 8,
  soType_chenZhu: 9, // the statue of the city king

  // States of a task
  task_conntAccept: 10001, // the player cannot accept it yet
  task_canAccept: 10002,
  task_acceptNotFinish: 10003,
  task_finishNotSubmit: 10004, // finished, but not handed in
  task_submit: 10005, // handed in
  task_outOfDate: 10006,

  // Results of an attack
  attackResult_common: 1, // a normal hit
  attackResult_miss: 2,
  attackResult_block: 3,
  attackResult_powerHit: 4, // a critical hit

  // Bags
  bagType_common: 1,
  bagType_bagEquip: 2, // equipment in the bag
  bagType_material: 3,
  bagType_equip: 4, // equipment that the character wears

  // Parts of a character's look, which are the keys of its style list. 3 to 9 are also the types of the companions
  style_None: 0,
  style_Cloth: 1,
  style_Weapon: 2,
  style_Horse: 3,
  style_Wind: 4, // wings
  style_FaBao: 5, // magic treasure
  style_ZhengLing: 6, // spirit
  style_ShenJian: 7, // divine sword
  style_Foot: 8, // footprint
  style_Pet: 9,
  style_Buff: 10, // the buff state that changes the look
  style_ShenBin: 11, // god weapon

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

  // Another key of the style list: whether the player rides
  style_isHorse: 100,

  // Pages of the atlas, the player's collection album
  style_shenJiang: 10001, // divine generals
  style_moWang: 10002, // demon kings
  style_xianZun: 10003, // immortals
  style_shangGuShenBing: 10004, // ancient god weapons
  style_tianShenBaoWu: 10005, // treasures of the gods
  style_tuJianYaoJing: 11001, // fairies

  // Bonds between players
  sheJiao_marry: 15, // marriage
  sheJiao_oath: 16, // sworn brotherhood

  fashionTypeList,
  advanceTypeList,

  isFashion(style: number) {
    return fashionTypeList.includes(style)
  },
} as const
