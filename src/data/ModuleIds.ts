/** The ids by which the module manager opens the features. Nothing stands behind `jieHunjieYi` and `warPlace`. */
export const ModuleIds = {
  startLib: 1,
  sceneModule: 2,
  role: 3,
  shop: 4,
  weapon: 5,
  club: 6,
  copy: 7,
  boss: 8,
  friend: 9,
  jieHunjieYi: 10,
  waiGuan: 11,
  ll: 12,
  welfare: 13,
  warPlace: 14,
  rank: 15,
  vip: 16,
  open: 18,
  feiXian: 19,
  tuJian: 20,
  loginGift: 21,
  openLeiChong: 22,
  look: 23,
  home: 24,
  marryOath: 25,
} as const

export type ModuleId = (typeof ModuleIds)[keyof typeof ModuleIds]
