import { facade, gameData } from '../core/roots'
import { EventNames } from './EventNames'
import { getText } from './getText'
import { LevelType } from './LevelType'
import { ModuleIds } from './ModuleIds'

const Tab = {
  bag: 100,
  property: 101, // the properties of the character
  fashion: 102,
  title: 103,
  score: 104, // tips for becoming stronger
  copy: 201,
  shop: 501,
  weaponGod: 601,
  weaponStrength: 602,
  weaponStone: 603, // gems
  weaponSoul: 604,
  weaponPot: 605, // furnace
  sheJiao_club: 901,
  sheJiao_xianYuan: 902, // marriage
  sheJiao_jieYi: 903, // sworn brotherhood
  sheJiao_friend: 904,
  sheJiao_marryAccept: 905, // a proposal of marriage
  sheJiao_oathAccept: 906, // a proposal of brotherhood
  boss_world: 1001,
  boss_person: 1002,
  boss_shenJiang: 1003, // divine generals
  boss_kuaFu: 1004, // bosses shared by several servers
  ll: 1005, // daily activities
  active: 1006, // the calendar of events
  warPlace: 1007, // the battlefield
  advance: 1201, // companions
  waiGuan_soul: 1202, // the souls of the companions
  huaXing_rider: 1203, // outfits of the mount
  huaXing_pet: 1204, // outfits of the pet
  huaXing_wing: 1205, // outfits of the wings
  welfare: 1301,
  rank: 1401,
  vip: 1501,
  open: 1700, // the races and offers of a new server
  feiXian: 1710, // the goals of a character's first week
  loginGift: 1720,
  openLeiChong: 1730, // the recharge gifts of a server's first day
  tuJian: 1750, // the atlas
  huanZhuang: 1751, // outfit sets
  tuJianYaoJing: 1752, // fairies
  // The profile of another player
  lookRole: 1801, // his character
  lookWaiguan: 1802, // his companions
  lookSoul: 1803, // the souls of his companions
  lookFashion: 1804, // his outfits
  lookCompare: 1805, // comparison with the player's own character
  xuanshang: 1900, // bounties
  homeLianDan: 2000, // alchemy
  holiday: 2011,
} as const

type TabGroup = readonly number[]

// The tabs of each window
const tabGroups = {
  tabGroup1: [Tab.bag, Tab.property, Tab.fashion, Tab.title] as TabGroup, // the character
  tabGroup2: [Tab.shop] as TabGroup,
  sheJiaoGroup: [Tab.sheJiao_club, Tab.sheJiao_friend] as TabGroup,
  weaponTabGroup: [
    Tab.weaponGod,
    Tab.weaponStrength,
    Tab.weaponStone,
    Tab.weaponSoul,
    Tab.weaponPot,
  ] as TabGroup,
  copyTab: [Tab.copy] as TabGroup,
  bossTab: [Tab.boss_world, Tab.boss_person, Tab.boss_shenJiang] as TabGroup,
  waiGuanTab: [
    Tab.advance,
    Tab.waiGuan_soul,
    Tab.huaXing_rider,
    Tab.huaXing_pet,
    Tab.huaXing_wing,
  ] as TabGroup,
  llTab: [Tab.ll, Tab.active] as TabGroup,
  welfareTab: [Tab.welfare] as TabGroup,
  warPlaceTab: [Tab.warPlace] as TabGroup,
  rankTab: [Tab.rank] as TabGroup,
  vipTab: [Tab.vip] as TabGroup,
  openTab: [Tab.open] as TabGroup,
  feiXianTab: [Tab.feiXian] as TabGroup,
  loginGiftTab: [Tab.loginGift] as TabGroup,
  openLeiChongTab: [Tab.openLeiChong] as TabGroup,
  lookTab: [Tab.lookRole, Tab.lookWaiguan, Tab.lookSoul, Tab.lookFashion, Tab.lookCompare] as TabGroup,
  xuanshangTab: [Tab.xuanshang] as TabGroup,
  marryOathTab: [Tab.sheJiao_xianYuan, Tab.sheJiao_jieYi] as TabGroup,
  tuJianTab: [Tab.tuJian, Tab.huanZhuang, Tab.tuJianYaoJing] as TabGroup,
  holidayTab: [Tab.holiday] as TabGroup,
}

type TabInfo = readonly [
  titleKey: string,
  /** The module that creates the panel. */
  moduleId: number | null,
]

const TABS: Readonly<Record<number, TabInfo>> = {
  [Tab.bag]: ['uiPanel.typeTitle1', ModuleIds.role],
  [Tab.property]: ['uiPanel.typeTitle2', ModuleIds.role],
  [Tab.fashion]: ['uiPanel.typeTitle3', ModuleIds.role],
  [Tab.title]: ['uiPanel.typeTitle4', ModuleIds.role],
  [Tab.score]: ['uiPanel.typeTitle5', null],
  [Tab.copy]: ['uiPanel.typeTitle14', ModuleIds.copy],
  [Tab.shop]: ['uiPanel.typeTitle6', ModuleIds.shop],
  [Tab.weaponGod]: ['uiPanel.typeTitle8', ModuleIds.weapon],
  [Tab.weaponStrength]: ['uiPanel.typeTitle10', ModuleIds.weapon],
  [Tab.weaponStone]: ['uiPanel.typeTitle11', ModuleIds.weapon],
  [Tab.weaponSoul]: ['uiPanel.typeTitle12', ModuleIds.weapon],
  [Tab.weaponPot]: ['uiPanel.typeTitle13', ModuleIds.weapon],
  [Tab.sheJiao_club]: ['uiPanel.typeTitle25', ModuleIds.club],
  [Tab.sheJiao_xianYuan]: ['uiPanel.typeTitle26', ModuleIds.marryOath],
  [Tab.sheJiao_jieYi]: ['uiPanel.typeTitle27', ModuleIds.marryOath],
  [Tab.sheJiao_friend]: ['uiPanel.typeTitle28', ModuleIds.friend],
  [Tab.boss_world]: ['uiPanel.typeTitle15', ModuleIds.boss],
  [Tab.boss_person]: ['uiPanel.typeTitle16', ModuleIds.boss],
  [Tab.boss_shenJiang]: ['uiPanel.typeTitle17', ModuleIds.boss],
  [Tab.boss_kuaFu]: ['uiPanel.typeTitle18', ModuleIds.boss],
  [Tab.ll]: ['uiPanel.typeTitle29', ModuleIds.ll],
  [Tab.active]: ['uiPanel.typeTitle30', ModuleIds.ll],
  [Tab.warPlace]: ['uiPanel.typeTitle32', null],
  [Tab.advance]: ['uiPanel.typeTitle19', ModuleIds.waiGuan],
  [Tab.waiGuan_soul]: ['uiPanel.typeTitle20', ModuleIds.waiGuan],
  [Tab.huaXing_rider]: ['uiPanel.typeTitle21', ModuleIds.waiGuan],
  [Tab.huaXing_pet]: ['uiPanel.typeTitle22', ModuleIds.waiGuan],
  [Tab.huaXing_wing]: ['uiPanel.typeTitle23', ModuleIds.waiGuan],
  [Tab.welfare]: ['uiPanel.typeTitle31', ModuleIds.welfare],
  [Tab.rank]: ['uiPanel.typeTitle33', ModuleIds.rank],
  [Tab.vip]: ['uiPanel.typeTitle34', ModuleIds.vip],
  [Tab.open]: ['uiPanel.typeTitle40', ModuleIds.open],
  [Tab.feiXian]: ['uiPanel.typeTitle41', ModuleIds.feiXian],
  [Tab.loginGift]: ['uiPanel.typeTitle44', ModuleIds.loginGift],
  [Tab.openLeiChong]: ['uiPanel.typeTitle45', ModuleIds.openLeiChong],
  [Tab.tuJian]: ['uiPanel.typeTitle42', ModuleIds.tuJian],
  [Tab.huanZhuang]: ['uiPanel.typeTitle43', ModuleIds.tuJian],
  [Tab.tuJianYaoJing]: ['uiPanel.typeTitle48', ModuleIds.tuJian],
  [Tab.lookRole]: ['uiPanel.typeTitle35', ModuleIds.look],
  [Tab.lookWaiguan]: ['uiPanel.typeTitle36', ModuleIds.look],
  [Tab.lookSoul]: ['uiPanel.typeTitle37', ModuleIds.look],
  [Tab.lookFashion]: ['uiPanel.typeTitle38', ModuleIds.look],
  [Tab.lookCompare]: ['uiPanel.typeTitle39', ModuleIds.look],
  [Tab.xuanshang]: ['uiPanel.typeTitle47', ModuleIds.copy],
  [Tab.holiday]: ['', ModuleIds.welfare],
}

/** The player level from which a tab's button is visible. */
const REQUIRED_LEVEL_BY_TAB: Readonly<Record<number, number>> = {
  [Tab.weaponStone]: LevelType.baoshiLevel,
  [Tab.weaponSoul]: LevelType.wuhunLevel,
  [Tab.weaponPot]: LevelType.ronglianLevel,
  [Tab.huaXing_pet]: LevelType.petLevel,
  [Tab.huaXing_wing]: LevelType.wingLevel,
  [Tab.waiGuan_soul]: LevelType.dailyFirstRechargeLevel,
  [Tab.tuJianYaoJing]: LevelType.dailyFirstRechargeLevel,
  [Tab.sheJiao_xianYuan]: LevelType.marryLevel,
  [Tab.sheJiao_jieYi]: LevelType.jieYiLevel,
}
/** Tabs that show another player: the level which that player needs for the tab's button to be visible. */
const OTHER_PLAYERS_LEVEL_BY_TAB: Readonly<Record<number, number>> = {
  [Tab.lookWaiguan]: LevelType.riderLevel,
  [Tab.lookSoul]: LevelType.riderLevel,
}
/** These tabs are hidden on a server's first day. */
const TABS_FROM_SECOND_DAY: TabGroup = [Tab.lookSoul, Tab.waiGuan_soul, Tab.tuJianYaoJing]

const HOLIDAY_TITLE = '国庆欢乐七日行'

/** The tabs of the full-screen windows: their titles, their modules, and when their buttons are visible. */
export const PanelTabType = {
  ...Tab,
  ...tabGroups,

  /** The tabs of all windows. The window of a tab is the first group that contains it; the holiday tab is in none. */
  allTabs: [
    tabGroups.tabGroup1,
    tabGroups.tabGroup2,
    tabGroups.sheJiaoGroup,
    tabGroups.weaponTabGroup,
    tabGroups.copyTab,
    tabGroups.bossTab,
    tabGroups.waiGuanTab,
    tabGroups.llTab,
    tabGroups.welfareTab,
    tabGroups.warPlaceTab,
    tabGroups.rankTab,
    tabGroups.vipTab,
    tabGroups.openTab,
    tabGroups.feiXianTab,
    tabGroups.loginGiftTab,
    tabGroups.openLeiChongTab,
    tabGroups.tuJianTab,
    tabGroups.lookTab,
    tabGroups.xuanshangTab,
    tabGroups.marryOathTab,
  ] as readonly TabGroup[],

  getTabTitle(tab: number) {
    if (tab === Tab.holiday) return HOLIDAY_TITLE
    const [titleKey] = TABS[tab] ?? []
    return getText(titleKey)
  },

  /** The id of the module that creates the tab's panel. */
  getModule(tab: number) {
    const [, moduleId] = TABS[tab] ?? []
    return moduleId
  },

  /** Whether the game has the feature that creates the tab's panel. */
  hasPanel(tab: number) {
    if (tab === Tab.warPlace) return true
    const moduleId = PanelTabType.getModule(tab)
    return Boolean(moduleId && facade.moduleManager.hasModule(moduleId))
  },

  /** Opens the tab's panel. `data` is passed on to its module. The battlefield has no module and opens by an event. */
  handleByTab(tab: number, data?: unknown) {
    if (tab === Tab.warPlace) {
      facade.dispatcher.tell(EventNames.warPlacePanel, typeof data === 'number' ? data : undefined)
      return
    }
    const moduleId = PanelTabType.getModule(tab)
    if (moduleId) facade.moduleManager.openModule(moduleId, [tab, data])
    if (tab === Tab.sheJiao_friend) facade.dispatcher.tell(EventNames.common_friendSelectItem)
  },

  /** Whether the tab's button is visible. `handleByTab` also opens hidden tabs. */
  isCanShow(tab: number) {
    if (TABS_FROM_SECOND_DAY.includes(tab) && gameData.serverTime.getOpenDayByCurrentTime() <= 1) return false
    const requiredLevelOfOther = OTHER_PLAYERS_LEVEL_BY_TAB[tab]
    if (requiredLevelOfOther) return gameData.lookInfo.playerInfo.level >= requiredLevelOfOther
    return (gameData.selfPlayerInfo?.level ?? 0) >= (REQUIRED_LEVEL_BY_TAB[tab] ?? 0)
  },
} as const
