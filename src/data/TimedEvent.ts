/**
 * The ids of timed events and offers. Copies, panels and messages use older pinyin names for them: these stand beside
 * each id, with the title that players see.
 */
export const TimedEvent = {
  impHunt: 2, // ZhuoYao, 全民捉妖
  illusion: 5, // TGHJ, 天宫幻境
  bounties: 6, // TGXS, 天宫悬赏
  campMelee: 7, // DaLuanDou, 三界混战
  warGods: 8, // WuShen, 武神争霸
  clubWar: 9, // JiazuWar, 家族大战
  clubTrial: 13, // ShiLian, 家族试炼
  treasureHunt: 14, // XunBao, 全民夺宝
  prePay: 15, // 预充福利: on a server's first day, payments are also returned in diamonds
  demonHunt: 16, // LieMo, 天宫猎魔
  merchants: 17, // TGPS, PaoShang, 天宫跑商
  melee: 19, // LuanDou2, 大乱斗
  peoplesBoss: 20, // QMZF, 全民征伐
  clubWarSigning: 22, // signing up for the club war, 家族大战报名
  doubleCopies: 29, // double rewards in the demon tower and the guard copy (`shouHu`) at weekends
  eveningBoss: 32, // the same boss as in `peoplesBoss`, again in the evening: 黄昏征伐
  luckyTreasure: 39, // LuckyTreasure, 幸运寻宝
  clubTreasures: 40, // FamilyTreasures, 家族寻宝
  kings: 42, // WarOfKings, WOK, WangZhe, 王者之战
} as const

/*
Other pinyin names in the code:

baoShi: gem
caiLiao: materials
chongBang: race for ranks
ciFu: blessing
douShen: duel
faBao: magic treasure (a companion)
feiXian: goals of a character's first week
fuDai: lucky bag
guWu: encouragement
huanZhuang: outfit set
huaXing: outfit in use
hunPo: soul of a companion
hunShi: soul stone
jiaZu: club
jieYi: sworn brotherhood
jinJie: upgrading
kuoZhan: extension pack
leiChong: total of payments
lianDan: alchemy
lianZhan: kill streak
liLian, ll: daily activity
qiangHua, qh: strengthening
rongLu, pot: furnace
shenBin, shenBing: god weapon
shenJian: divine sword (a companion)
shenJiang: divine general (a boss)
shouHu: guard copy
tongTian: sky tower
tuJian: atlas, the player's collection album
waiGuan, waiXing: appearance of companions
wuHun: weapon soul
xianWei: immortal rank
xianYuan: marriage
xiLian: re-rolling a property of equipment
xinFa: club skills
xinWu: marriage ring or brotherhood token
xiuXian: cultivation copy (missions rated with stars)
xuanShang: bounty
yaoJing: fairy
yaoQing: invitation
yaoTa: demon tower
yuYan: language pack
zhenLing, zhengLing: spirit (a companion)
zuanShi: diamond
zuJi: footprint (a companion)
*/
