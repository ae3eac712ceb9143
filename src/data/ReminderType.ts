/**
 * Reminders: counters of what the player can claim, upgrade or enter. They switch the red dots on buttons. When a
 * counter changes, the event `common_popData` carries its number in this table.
 */
export const ReminderType = {
  returnGiftNum: 1, // gifts for a player who returns after a long absence
  loginGiftNum: 2,
  feixianGift1Num: 3, // goals of the character's first day; `feixianGift7Num` of the seventh
  feixianGift2Num: 4,
  feixianGift3Num: 5,
  feixianGift4Num: 6,
  feixianGift5Num: 7,
  feixianGift6Num: 8,
  feixianGift7Num: 9,
  fudaiNum: 10, // lucky bags
  monthCardNum: 11,
  weekSignNum: 12,
  recoverNum: 13, // missed rewards of the day before
  vipGiftNum: 14,
  fasionNum: 15, // outfits of the character
  weaponGodNum: 16, // god weapons
  weaponStrengthNum: 17,
  weaponBaoshiNum: 18, // gems
  wuhunNum: 19, // weapon soul
  rongluNum: 20, // furnace
  clubShenqingNum: 21, // applications for membership
  clubXinfaNum: 22, // club skills
  clubExpeditionNum: 23,
  clubTreeNum: 24,
  tujianSJNum: 25, // atlas: divine generals
  tujianMWNum: 26, // atlas: demon kings
  tujianSXNum: 27, // atlas: immortals
  tujianSBNum: 28, // atlas: ancient god weapons
  tujianBWNum: 29, // atlas: treasures of the gods
  tujianAwardNum: 30, // atlas: award boxes
  huanZhuangAwardNum: 31, // award boxes of the outfit sets
  bagItemNum: 32,
  bagEquipNum: 33,
  riderNum: 34, // mount
  petNum: 35,
  wingNum: 36,
  footNum: 37, // footprint
  fabaoNum: 38, // magic treasure
  zhenlingNum: 39, // spirit
  shenjianNum: 40, // divine sword
  fashionRiderNum: 41, // outfits of the mount
  fashingPetNum: 42, // outfits of the pet
  fashingWingNum: 43, // outfits of the wings
  personBossNum: 44,
  shenjiangNum: 45, // fights against divine generals
  doushentanNum: 46, // duels
  lilianNum: 47, // daily activities
  copyXiuxianNum: 48, // cultivation copy
  copyWaiguanNum: 49, // copy for appearance equipment
  copyCailiaoNum: 50, // material copy
  copyYaotaNum: 51, // demon tower
  copyTongtianNum: 52, // sky tower
  copyShouhuNum: 53, // guard copy
  onlineNum: 54, // gifts for staying online
  hunpoRiderNum: 55, // soul of the mount; the next six are those of the other companions
  hunpoWindNum: 56,
  hunpoFaBaoNum: 57,
  hunpoZhenLingNum: 58,
  hunpoShenJianNum: 59,
  hunpoFootNum: 60,
  hunpoPetNum: 61,
  luckyTreasureNum: 62,
  marryNum: 63,
  oathNum: 64, // sworn brotherhood
  homeNum: 65,
  copyXianJieNum: 66, // copies for couples and for sworn brothers
  tujianYaoJingNum: 67, // atlas: fairies
  familyTreasuresNum: 68, // club treasures
  openChongBangNum: 70, // races for companion stars on a new server
  zhongQiuNum: 71, // exchange of the holiday event
  dailyFirstRechargeNum: 72, // gifts for the payments of a day
  openLeichongNum: 73, // recharge gifts of a server's first day
  holidaySignNum: 74,
} as const

export type Reminder = keyof typeof ReminderType
