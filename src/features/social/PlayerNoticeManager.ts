import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { getText } from '../../data/getText'
import { NameType } from '../../data/NameType'
import { PropertyType } from '../../data/PropertyType'
import { quoteName } from '../../ui/common/markup'
import { ChatItemInfo } from './ChatItemInfo'

type ItemCounts = readonly (readonly [id: number, count: number])[]

/** Text keys for kill streaks, by the number of kills. Lower numbers that are not listed are not announced. */
interface StreakTexts {
  readonly textByCount: Readonly<Record<number, string>>
  /** The highest number in `textByCount`. All higher numbers of kills have the text `textAbove`. */
  readonly highest: number
  readonly textAbove: string
}
const KILL_STREAK_TEXTS: StreakTexts = {
  textByCount: { 5: 'text3', 10: 'text4' },
  highest: 10,
  textAbove: 'text5',
}
const WAR_OF_KINGS_STREAK_TEXTS: StreakTexts = {
  textByCount: { 5: 'text27', 10: 'text28', 15: 'text29' },
  highest: 15,
  textAbove: 'text30',
}

/** Text keys for the rewards of a day's payments, the smallest payment first. */
const PAYMENT_TEXTS = ['text22', 'text24', 'text25', 'text26']
/** The table of payments counts in tenths of a yuan. */
const UNITS_PER_YUAN = 10
/** Keys of the effects in `particleInfoList`. */
const MARRIAGE_PETALS = 'floower'
const OATH_PETALS = 'floower2'
/** The upper layers in the war of gods. */
const LAYER_NAMES: Readonly<Record<number, string>> = {
  2: '【武神层·人】',
  3: '【武神层·地】',
  4: '【武神层·天】',
}
/** Titles of the first places in the duel ranking. */
const DUEL_TITLES: Readonly<Record<number, string>> = { 1: '坛主', 2: '首席', 3: '护法' }

/** Escapes markup in the text, because most of these texts are names that players have chosen. */
const colored = (text: unknown, color: string) => `[${color}]${quoteName(String(text))}[-]`
const yellow = (text: unknown) => colored(text, ColorType.yellowStr)
const purple = (text: unknown) => colored(text, ColorType.purpleStr)
const orange = (text: unknown) => colored(text, ColorType.orangeStr)

/** Shows announcements about players and events in the chat. Those about a fight on the map appear over the map. */
export class PlayerNoticeManager {
  // ---- world chat

  /** A player has upgraded a companion. */
  advacneNotice(type: number, starCount: number, nick: string) {
    const { advanceTemplateList } = gameData.allTemplates
    const stage = NameType.getChineseNumber2(advanceTemplateList.getStageByStar(starCount))
    const reached = getNotice('text2', stage, advanceTemplateList.getCurrentStar(starCount))
    addWorldNotice(getNotice('text1', yellow(nick), yellow(NameType.getAdvanceName(type)), purple(reached)))
  }

  /** World bosses return in this many minutes; 0 means that they are there. */
  worldBossNotice(minutes: number) {
    addWorldNotice(minutes > 0 ? getNotice('text7', minutes) : getNotice('text8'))
  }

  /** A world boss was killed. */
  worldBossBeSkill(nick: string, bossId: number, _awards: readonly unknown[]) {
    addWorldNotice(getNotice('text9', yellow(nick), yellow(`[${getMonsterName(bossId)}]`)))
  }

  playerRenameNotice(oldName: string, newName: string) {
    addWorldNotice(getNotice('text11', yellow(oldName), yellow(newName)))
  }

  createClubNotice(playerName: string, clubName: string) {
    addWorldNotice(getNotice('text12', yellow(playerName), colored(clubName, ColorType.lightGreenStr)))
  }

  /** A player has won items in the lucky draw. */
  luckyChouJiangNotice(nick: string, items: ItemCounts) {
    addWorldNotice(getNotice('text14', yellow(nick), formatItems(items)))
  }

  /** A player has claimed the reward for a total of `condition` lucky draws. */
  luckyGetJiangNotice(nick: string, items: ItemCounts, condition: number) {
    addWorldNotice(getNotice('text15', yellow(nick), condition, formatItems(items)))
  }

  marryNotice(nick1: string, nick2: string, marryType: number) {
    const { sheJiao_marry } = CommonStaticType
    const ring = gameData.allTemplates.marryOathTemplateList.getTemplate(sheJiao_marry, marryType)
    if (!ring) return
    addWorldNotice(
      getNotice('text17', yellow(nick1), yellow(nick2), purple(ring.name), yellow(ring.getFight())),
    )
    showFallingPetals(MARRIAGE_PETALS)
  }

  oathNotice(nick1: string, nick2: string, nick3: string, type: number) {
    const { sheJiao_oath } = CommonStaticType
    const token = gameData.allTemplates.marryOathTemplateList.getTemplate(sheJiao_oath, type)
    if (!token) return
    const nicks = [nick1, nick2, nick3].map(yellow)
    addWorldNotice(getNotice('text19', ...nicks, yellow(token.getFight())))
    showFallingPetals(OATH_PETALS)
  }

  /** The strongest player of the server has logged in. */
  zhanShenLoginNotice(nick: string) {
    addWorldNotice(getNotice('text20', yellow(nick)))
  }

  /** A player has won an exploration title (探索称号), which is found by chance. */
  titleNotice(templateId: number, nick: string) {
    const title = gameData.allTemplates.titleTemplateList.getTitle(templateId)
    addWorldNotice(getNotice('text21', yellow(nick), purple(title?.name ?? '')))
  }

  /** A player has claimed the reward for a day's payments of `condition` in total. */
  dailyFirstRechargeNotice(nick: string, condition: number) {
    const { conditionList } = gameData.allTemplates.dailyFirstRechargeTemplateList
    const key = PAYMENT_TEXTS[conditionList.indexOf(condition)]
    if (key) addWorldNotice(getNotice(key, yellow(nick), condition / UNITS_PER_YUAN))
  }

  /** A player has a kill streak in the war of kings. */
  warOfKingsLianZhanNotice(nick: string, count: number) {
    const key = findStreakText(WAR_OF_KINGS_STREAK_TEXTS, count)
    if (key) addWorldNotice(getNotice(key, yellow(nick), yellow(count)))
  }

  /** Called by the client itself when the treasure beast appears, not by a message of the server. */
  xunBaoStartNotice() {
    addWorldNotice('背着大宝箱的藏宝神兽出现了！众仙家快点击“全民夺宝”活动接口抢万贯财宝吧！')
  }

  /** A player has activated an outfit. */
  fashionActiveNotice(nick: string, fashionName: string, fashionType: number) {
    const kind = `（${NameType.getFashionName(fashionType)}）`
    addWorldNotice(getNotice('text31', yellow(nick), orange(fashionName), orange(kind)))
  }

  /** The first player has defeated the second one in a duel, and got his place in the ranking. */
  doushendianNotice(nick1: string, nick2: string, rank: number) {
    const title = DUEL_TITLES[rank]
    addWorldNotice(getNotice('text32', yellow(nick1), yellow(nick2), title ? orange(title) : ''))
  }

  // ---- club chat

  /** A member has found a box of the club treasures, and asks for help with it. */
  familyTreasureNotice(nick: string, boxId: number) {
    const { familyTreasuresBoxTemplateList } = gameData.allTemplates
    const box = familyTreasuresBoxTemplateList.getBoxInfoById(boxId)
    const color = familyTreasuresBoxTemplateList.getNoticeBoxColor(boxId)
    if (!box || !color) return
    const boxName = colored(box.name, color)
    addChatMessage(ChannelType.clubNotice, getNotice('text23', yellow(nick), boxName))
  }

  clubBossKilledMonsterNotice(name: string) {
    addChatMessage(ChannelType.club, `家族成员同心协力击杀${yellow(name)}获得奖励，再接再厉！`)
  }

  // ---- tips over the map, for players in the same fight. They cannot show colours.

  /** A player has a kill streak. */
  warKillCount(nick: string, count: number) {
    const key = findStreakText(KILL_STREAK_TEXTS, count)
    if (key) showSceneTip(getNotice(key, nick, count))
  }

  /** A player has ended the kill streak of another one. */
  warShutdown(killer: string, fallen: string, count: number) {
    showSceneTip(getNotice('text6', killer, fallen, count))
  }

  /** A player has opened the large chest in the middle of the map. */
  tanbaoOpenBoxNotice(nick: string) {
    showSceneTip(getNotice('text10', nick))
  }

  /** A player has killed the boss of the imp hunt. */
  zhuoYaoKillBossNotice(nick: string) {
    showSceneTip(getNotice('text13', nick))
  }

  /** A player has bought an encouragement for his club in the club war. */
  familyFightGuWuNotice(nick: string, clubName: string, propertyId: number, propertyValue: number) {
    const gain = `[${PropertyType.getNameByType(propertyId)}]+${propertyValue}%`
    showSceneTip(getNotice('text16', nick, clubName, gain))
  }

  /** A club has captured a war banner. */
  getZhanQiNotice(_kind: number, clubName: string, monsterId: number) {
    showSceneTip(getNotice('text18', clubName, getMonsterName(monsterId)))
  }

  /** New holy swords have appeared on this layer of the war of gods. */
  wuShenFlush() {
    showSceneTip('本层出现新的圣剑，请各仙士争夺！')
  }

  /** A player has left the war of gods and dropped his holy swords. */
  wuShenPlayerQuite(nick: string, layer: number) {
    showSceneTip(`${nick}逃离了 ${LAYER_NAMES[layer] ?? ''}，携带的圣剑随机掉落到战场中，请各仙士争夺！`)
  }
}

function getNotice(key: string, ...values: unknown[]) {
  return getText(`PlayerNoticeManager.${key}`, ...values)
}

function findStreakText({ textByCount, highest, textAbove }: StreakTexts, count: number) {
  return count > highest ? textAbove : textByCount[count]
}

function getMonsterName(id: number) {
  return gameData.allTemplates.monsterTemplateList.getMonster(id)?.name ?? ''
}

/** Items that are missing in the client's tables are left out. */
function formatItems(items: ItemCounts) {
  const { itemTemplateList } = gameData.allTemplates
  return items
    .map(([id, count]) => {
      const item = itemTemplateList.getItem(id)
      return item ? ColorType.getColorStrByQuality(`${item.name} x${count}`, item.quality) : ''
    })
    .join('')
}

function showSceneTip(text: string) {
  facade.tipsManager.quickTip.showScene(text)
}

/** A world notice also shows at the top of the screen for a moment. */
function addWorldNotice(text: string) {
  addChatMessage(ChannelType.worldNotice, text)
}

function addChatMessage(channel: number, message: string) {
  gameData.chatInfo.addChatItem(Object.assign(new ChatItemInfo(), { channel, message }))
}

/** Petals fall over the whole screen. The effect removes itself at its end. */
function showFallingPetals(effectKey: string) {
  const info = gameData.particleInfoList.list.get(effectKey)
  if (info) new info.cls(facade.layerManager.topLayer, info).play()
}
