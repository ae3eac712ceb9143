/** The player level that unlocks each feature, and each single companion, copy and tab within a feature. */
export const LevelType = {
  openLevel: 35, // the races and offers of a new server
  feixianLevel: 20, // the goals of a character's first week
  loginGiftLevel: 20,
  onlineLevel: 20, // the gifts for staying online
  bossLevel: 50,
  lilianLevel: 40, // the daily activities
  copyLevel: 40,
  warLevel: 45, // the battlefield: timed events and duels
  waiguanLevel: 5, // companions and outfits
  weaponLevel: 30, // the window of weapon and equipment
  tujianLevel: 50, // the atlas
  shejiaoLevel: 45, // clubs and friends
  rankLevel: 55,
  homeLevel: 60,
  xiuxianCopyLevel: 40, // the cultivation copy
  waiguanCopyLevel: 40, // the copy for appearance equipment
  cailiaoCopyLevel: 45, // the material copy
  yaotaCopyLevel: 45, // the demon tower
  tongtianLevel: 50, // the sky tower
  shouhuLevel: 50, // the guard copy
  xianjieLevel: 65, // the copies for couples and for sworn brothers
  godLevel: 30, // god weapons
  strengthLevel: 30,
  baoshiLevel: 48, // gems
  wuhunLevel: 48, // the weapon soul
  ronglianLevel: 48, // the furnace
  marryLevel: 65,
  jieYiLevel: 65, // sworn brotherhood
  riderLevel: 5, // mounts
  petLevel: 10,
  wingLevel: 15,
  footLevel: 20, // footprints
  fabaoLevel: 25, // magic treasures
  zhenlingLevel: 30, // spirits
  shenjianLevel: 35, // divine swords
  dailyFirstRechargeLevel: 22, // the gifts for the payments of a day, companion souls and fairies
  waiXingChongJieLevel: 35, // the appearance rush: awards for upgrading a certain companion in time
  holidayLevel: 45,
  downloadLevel: 12, // downloads of extension packs in the background
  showIconLevel: 44, // the icon for extension packs. From here on players must download the required packs
} as const
