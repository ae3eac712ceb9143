/**
 * The timed events and offers by our own words for them, which the sandbox's files have, too. Copies, panels and messages
 * are older and have pinyin names: they stand beside each, with what players read.
 *
 * The other old words: advance "jinJie"; alchemy "lianDan"; atlas "tuJian"; blessing "ciFu"; bounty "xuanShang"; club
 * "jiaZu"; demon tower "yaoTa"; duels "douShen"; encouragement "guWu"; experience of daily deeds "liLian", "ll";
 * extension pack "kuoZhan"; furnace "rongLu", "pot"; gem "baoShi"; goals of the first week "feiXian"; immortal rank
 * "xianWei"; invitation "yaoQing"; looks "waiGuan", "waiXing"; lucky bag "fuDai"; marriage "xianYuan"; materials
 * "caiLiao"; oath "jieYi"; rank race "chongBang"; recharges summed up "leiChong"; road of cultivation "xiuXian"; sets of
 * looks "huanZhuang"; shape "huaXing"; skills of a club "xinFa"; sky tower "tongTian"; soul of a companion "hunPo"; soul
 * of a weapon "wuHun"; soul stone "hunShi"; strengthening "qiangHua"; washing of properties "xiLian".
 */
export const TimedEvent = {
  /** ZhuoYao, 全民捉妖 */
  impHunt: 2,
  /** TGHJ, 天宫幻境 */
  illusion: 5,
  /** TGXS, 天宫悬赏 */
  bounties: 6,
  /** DaLuanDou, 三界混战 */
  campMelee: 7,
  /** WuShen, 武神争霸 */
  warGods: 8,
  /** JiazuWar, 家族大战 */
  clubWar: 9,
  /** ShiLian, 家族试炼 */
  clubTrial: 13,
  /** XunBao, 全民夺宝 */
  treasureHunt: 14,
  /** PrePay, 预充福利 */
  prePay: 15,
  /** LieMo, 天宫猎魔 */
  demonHunt: 16,
  /** TGPS, PaoShang, 天宫跑商 */
  merchants: 17,
  /** LuanDou2, 大乱斗 */
  melee: 19,
  /** QMZF, 全民征伐 */
  peoplesBoss: 20,
  /** 家族大战报名 */
  clubWarSigning: 22,
  /** The demon tower and the guard of the fairy give twice as much, at weekends. */
  doubleCopies: 29,
  /** The same boss again: 黄昏征伐 */
  eveningBoss: 32,
  /** LuckyTreasure, 幸运寻宝 */
  luckyTreasure: 39,
  /** FamilyTreasures, 家族寻宝 */
  clubTreasures: 40,
  /** WarOfKings, WOK, WangZhe, 王者之战 */
  kings: 42,
} as const
