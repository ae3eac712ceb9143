/** The ids by which the module manager opens the features. No feature belongs to `jieHunjieYi` and `warPlace`. */
export const ModuleIds = {
  startLib: 1, // login and character selection
  sceneModule: 2,
  role: 3, // bag, properties, outfits and titles
  shop: 4,
  weapon: 5, // god weapon, strengthening, gems, weapon soul and furnace
  club: 6,
  copy: 7, // copies and bounties
  boss: 8,
  friend: 9,
  jieHunjieYi: 10, // marriage and sworn brotherhood; replaced by `marryOath`
  waiGuan: 11, // companions
  ll: 12, // daily activities and the calendar of events
  welfare: 13,
  warPlace: 14, // the battlefield
  rank: 15,
  vip: 16,
  open: 18, // the races and offers of a new server
  feiXian: 19, // the goals of a character's first week
  tuJian: 20, // the atlas
  loginGift: 21,
  openLeiChong: 22, // the recharge gifts of a server's first day
  look: 23, // the profile of another player
  home: 24,
  marryOath: 25, // marriage and sworn brotherhood
} as const
