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

/** Texts by the count that they praise; more than the last one has a text of its own. */
interface Praise {
  at: Readonly<Record<number, string>>
  above: readonly [count: number, key: string]
}
const KILL_STREAK: Praise = { at: { 5: 'text3', 10: 'text4' }, above: [10, 'text5'] }
const KINGS_STREAK: Praise = { at: { 5: 'text27', 10: 'text28', 15: 'text29' }, above: [15, 'text30'] }

/** By the place of the condition among those of the day. */
const RECHARGE_KEYS = ['text22', 'text24', 'text25', 'text26']
const FLOOR_NAMES: Readonly<Record<number, string>> = {
  2: '【武神层·人】',
  3: '【武神层·地】',
  4: '【武神层·天】',
}
const ALTAR_TITLES: Readonly<Record<number, string>> = { 1: '坛主', 2: '首席', 3: '护法' }

/** Much of it are names that players have given. */
const colored = (text: unknown, color: string) => `[${color}]${quoteName(String(text))}[-]`
const yellow = (text: unknown) => colored(text, ColorType.yellowStr)
const purple = (text: unknown) => colored(text, ColorType.purpleStr)
const orange = (text: unknown) => colored(text, ColorType.orangeStr)

/** Tells the player what others achieve: as lines of the chat, and what happens in his fight as scene tips. */
export class PlayerNoticeManager {
  // ---- to the world

  advacneNotice(type: number, starCount: number, nick: string) {
    const { advanceTemplateList } = gameData.allTemplates
    const stage = NameType.getChineseNumber2(advanceTemplateList.getStageByStar(starCount))
    const reached = getNotice('text2', stage, advanceTemplateList.getCurrentStar(starCount))
    tellWorld(getNotice('text1', yellow(nick), yellow(NameType.getAdvanceName(type)), purple(reached)))
  }

  worldBossNotice(minutes: number) {
    tellWorld(minutes > 0 ? getNotice('text7', minutes) : getNotice('text8'))
  }

  worldBossBeSkill(nick: string, bossId: number, _awards: readonly unknown[]) {
    tellWorld(getNotice('text9', yellow(nick), yellow(`[${getMonsterName(bossId)}]`)))
  }

  playerRenameNotice(oldName: string, newName: string) {
    tellWorld(getNotice('text11', yellow(oldName), yellow(newName)))
  }

  createClubNotice(playerName: string, clubName: string) {
    tellWorld(getNotice('text12', yellow(playerName), colored(clubName, ColorType.lightGreenStr)))
  }

  luckyChouJiangNotice(nick: string, items: ItemCounts) {
    tellWorld(getNotice('text14', yellow(nick), writeItems(items)))
  }

  luckyGetJiangNotice(nick: string, items: ItemCounts, condition: number) {
    tellWorld(getNotice('text15', yellow(nick), condition, writeItems(items)))
  }

  marryNotice(nick1: string, nick2: string, marryType: number) {
    const { sheJiao_marry } = CommonStaticType
    const ring = gameData.allTemplates.marryOathTemplateList.getTemplate(sheJiao_marry, marryType)
    if (!ring) return
    tellWorld(getNotice('text17', yellow(nick1), yellow(nick2), purple(ring.name), yellow(ring.getFight())))
    showFlowers('floower')
  }

  oathNotice(nick1: string, nick2: string, nick3: string, type: number) {
    const { sheJiao_oath } = CommonStaticType
    const token = gameData.allTemplates.marryOathTemplateList.getTemplate(sheJiao_oath, type)
    if (!token) return
    const nicks = [nick1, nick2, nick3].map(yellow)
    tellWorld(getNotice('text19', ...nicks, yellow(token.getFight())))
    showFlowers('floower2')
  }

  zhanShenLoginNotice(nick: string) {
    tellWorld(getNotice('text20', yellow(nick)))
  }

  titleNotice(templateId: number, nick: string) {
    const title = gameData.allTemplates.titleTemplateList.getTitle(templateId)
    tellWorld(getNotice('text21', yellow(nick), purple(title?.name ?? '')))
  }

  dailyFirstRechargeNotice(nick: string, condition: number) {
    const { conditionList } = gameData.allTemplates.dailyFirstRechargeTemplateList
    const key = RECHARGE_KEYS[conditionList.indexOf(condition)]
    if (key) tellWorld(getNotice(key, yellow(nick), condition / 10))
  }

  warOfKingsLianZhanNotice(nick: string, count: number) {
    const key = findPraise(KINGS_STREAK, count)
    if (key) tellWorld(getNotice(key, yellow(nick), yellow(count)))
  }

  /** Raised by the client itself, when the beast with the chest comes. */
  xunBaoStartNotice() {
    tellWorld('背着大宝箱的藏宝神兽出现了！众仙家快点击“全民夺宝”活动接口抢万贯财宝吧！')
  }

  fashionActiveNotice(nick: string, fashionName: string, fashionType: number) {
    const kind = `（${NameType.getFashionName(fashionType)}）`
    tellWorld(getNotice('text31', yellow(nick), orange(fashionName), orange(kind)))
  }

  doushendianNotice(nick1: string, nick2: string, rank: number) {
    const title = ALTAR_TITLES[rank]
    tellWorld(getNotice('text32', yellow(nick1), yellow(nick2), title ? orange(title) : ''))
  }

  // ---- to the club

  familyTreasureNotice(nick: string, boxId: number) {
    const { familyTreasuresBoxTemplateList } = gameData.allTemplates
    const box = familyTreasuresBoxTemplateList.getBoxInfoById(boxId)
    const color = familyTreasuresBoxTemplateList.getNoticeBoxColor(boxId)
    if (box && color) {
      addChatLine(ChannelType.clubNotice, getNotice('text23', yellow(nick), colored(box.name, color)))
    }
  }

  clubBossKilledMonsterNotice(name: string) {
    addChatLine(ChannelType.club, `家族成员同心协力击杀${yellow(name)}获得奖励，再接再厉！`)
  }

  // ---- to those who fight beside him; these tips know no colours

  warKillCount(nick: string, count: number) {
    const key = findPraise(KILL_STREAK, count)
    if (key) tellScene(getNotice(key, nick, count))
  }

  warShutdown(killer: string, fallen: string, count: number) {
    tellScene(getNotice('text6', killer, fallen, count))
  }

  tanbaoOpenBoxNotice(nick: string) {
    tellScene(getNotice('text10', nick))
  }

  zhuoYaoKillBossNotice(nick: string) {
    tellScene(getNotice('text13', nick))
  }

  familyFightGuWuNotice(nick: string, clubName: string, propertyId: number, propertyValue: number) {
    const gain = `[${PropertyType.getNameByType(propertyId)}]+${propertyValue}%`
    tellScene(getNotice('text16', nick, clubName, gain))
  }

  getZhanQiNotice(_kind: number, clubName: string, monsterId: number) {
    tellScene(getNotice('text18', clubName, getMonsterName(monsterId)))
  }

  wuShenFlush() {
    tellScene('本层出现新的圣剑，请各仙士争夺！')
  }

  wuShenPlayerQuite(nick: string, type: number) {
    tellScene(`${nick}逃离了 ${FLOOR_NAMES[type] ?? ''}，携带的圣剑随机掉落到战场中，请各仙士争夺！`)
  }
}

function getNotice(key: string, ...values: unknown[]) {
  return getText(`PlayerNoticeManager.${key}`, ...values)
}

function findPraise({ at, above: [most, key] }: Praise, count: number) {
  return count > most ? key : at[count]
}

function getMonsterName(id: number) {
  return gameData.allTemplates.monsterTemplateList.getMonster(id)?.name ?? ''
}

/** What the client's tables do not know is left out. */
function writeItems(items: ItemCounts) {
  const { itemTemplateList } = gameData.allTemplates
  return items
    .map(([id, count]) => {
      const item = itemTemplateList.getItem(id)
      return item ? ColorType.getColorStrByQuality(`${item.name} x${count}`, item.quality) : ''
    })
    .join('')
}

function tellScene(text: string) {
  facade.tipsManager.quickTip.showScene(text)
}

/** It also shows at the top of the screen for a moment. */
function tellWorld(text: string) {
  addChatLine(ChannelType.worldNotice, text)
}

function addChatLine(channel: number, message: string) {
  gameData.chatInfo.addChatItem(Object.assign(new ChatItemInfo(), { channel, message }))
}

/** Petals fall over the whole screen, and are gone by themselves. */
function showFlowers(key: string) {
  const info = gameData.particleInfoList.list.get(key)
  if (info) new info.cls(facade.layerManager.topLayer, info).play()
}
