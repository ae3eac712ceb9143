/**
 * The types and actions of triggers (`TriggerInfo`). The type selects the handler, the action what the handler does.
 */
export const TriggerEventType = {
  // Types. Triggers of the type `fly` do nothing
  guide: 1, // steps of the novice guide
  popup: 2,
  walk: 3,
  fly: 4,
  moduleEvent: 5, // enters a copy, closes windows or shows a tip
  task: 6,

  // Actions of the other types
  waitToNext: 1000, // the next group of triggers waits for the event `global_triggerNext`
  newlyNpcTalk: 1005, // a dialogue with an NPC
  newlyRiderTip: 1006, // shows the first mount
  newlyGuideClick: 1007, // asks the player to touch an area of the screen
  walkToNpc: 103,
  walkToMonster: 104,
  walkToPoint: 105,
  walkToCollect: 107,
  taskAccept: 601,
  enterCopy: 1500,
  triggerType5001: 5001, // closes all windows
  showQuickTip: 5002,

  // Actions of the type `popup`: the panels to open
  popupChatPanel: 201,
  popupClubPanel: 202,
  popupActivePanel: 203, // the calendar of events
  popupWarPanel: 204, // the battlefield
  popupShenjiangBossPanel: 205, // divine generals
  popupLilianPanel: 206, // daily activities
  popupWuhunPanel: 207, // weapon soul
  popupBaoshiPanel: 208, // gems
  popupJinjiePanel: 209, // opens nothing
  popupQianghuaPanel: 210, // strengthening
  popupShenbingPanel: 211, // god weapons
  popupWaiguanPanel: 212, // companions
  popupFashionPanel: 213, // outfits
  popupShopPanel: 214,
  popupVipPanel: 215,
  popupCopyPanel: 216,
  popupShejiaoPanel: 217, // friends
  popupTujianPanel: 218, // the atlas
  popupRankPanel: 219,
  popupHuanZhuangPanel: 220, // outfit sets
  popupHuanRiderPanel: 1001, // outfits of the mount
  popupHuanWingPanel: 1002, // outfits of the wings
  popupHuanPetPanel: 1003, // outfits of the pet
  popupXianYuanPanel: 1100, // marriage
  popupOathPanel: 1101, // sworn brotherhood
  popupPayPanel: 1151,
  popupOnlineAwardPanel: 1201, // gifts for staying online
  popupRongLuPanel: 1202, // the furnace
  popupPersonBossPanel: 1203,
  popupWorldBossPanel: 1204,
  popupWelfarePanel: 1205,
  popupTitlePanel: 1206,
  popupHunPoPanel: 1207, // the souls of the companions
  popupTGXSPanel: 1208, // bounties
  popupLuckyTresurePanel: 1209,
  popupHomeLiandan: 1210, // alchemy
  popupHome: 1211,
  popupYaoJing: 1212, // fairies
  popupLieMoMatch: 1213, // demon hunt
  popupHoliday: 1214,
  popupWuShenMatchPanel: 1654, // war of gods
  popupXunBaoMatchPanel: 1655, // treasure hunt
  popupZhuoYaoMatchPanel: 1656, // imp hunt
  popupTGHJMatchPanel: 1657, // palace of illusions
} as const
