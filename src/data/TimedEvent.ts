/**
 * The ids of timed events and offers. Copies, panels and messages use older pinyin names for them: these stand beside
 * each id, with the title that players see.
 *
 * Other pinyin names in the code: alchemy "lianDan"; appearance of companions "waiGuan", "waiXing"; atlas "tuJian";
 * blessing "ciFu"; bounty "xuanShang"; club "jiaZu"; club skills "xinFa"; companion soul "hunPo"; daily activity
 * "liLian", "ll"; demon tower "yaoTa"; duel "douShen"; encouragement "guWu"; extension pack "kuoZhan"; furnace
 * "rongLu", "pot"; gem "baoShi"; goals of the first week "feiXian"; immortal rank "xianWei"; invitation "yaoQing";
 * lucky bag "fuDai"; marriage "xianYuan"; materials "caiLiao"; outfit in use "huaXing"; outfit set "huanZhuang"; race
 * for ranks "chongBang"; re-roll "xiLian"; road of cultivation "xiuXian"; sky tower "tongTian"; soul stone "hunShi";
 * strengthening "qiangHua"; sworn brotherhood "jieYi"; total of payments "leiChong"; upgrading "jinJie"; weapon soul
 * "wuHun".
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
  /** Signing up for the club war, 家族大战报名 */
  clubWarSigning: 22,
  /** Double rewards in the demon tower and the guard copy (`shouHu`) at weekends. */
  doubleCopies: 29,
  /** The same boss as in `peoplesBoss`, again in the evening: 黄昏征伐 */
  eveningBoss: 32,
  /** LuckyTreasure, 幸运寻宝 */
  luckyTreasure: 39,
  /** FamilyTreasures, 家族寻宝 */
  clubTreasures: 40,
  /** WarOfKings, WOK, WangZhe, 王者之战 */
  kings: 42,
} as const
