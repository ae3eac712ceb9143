import { expect, vi } from 'vitest'
import { equipId, items } from '../../../../sandbox/content/ids'
import { makePledge, pledgesOf } from '../../../../sandbox/server/bonds'
import { clubOf } from '../../../../sandbox/server/clubs'
import { marchOf, STAGES } from '../../../../sandbox/server/features/clubs/March'
import { tellEverybody } from '../../../../sandbox/server/features/clubs/tell'
import { give, pay } from '../../../../sandbox/server/goods'
import { gainExperience } from '../../../../sandbox/server/growth'
import { tellBond } from '../../../../sandbox/server/proposals'
import { experienceOf } from '../../../../sandbox/server/rows'
import { openCompanion } from '../../../../sandbox/server/strength'
import { findNode, findTextNode } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { GardenHand } from '../../../../tests/support/GardenHand'
import { MenuHand } from '../../../../tests/support/MenuHand'
import { play } from '../../../../tests/support/play'
import { fillBags, setMoney } from '../../../../tests/support/wealth'
import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { PanelTabType } from '../../../data/PanelTabType'
import { type Reminder, ReminderType } from '../../../data/ReminderType'
import type { Node } from '../../../engine/Node'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { ClubJob } from '../../club/clubRecords'
import { copyEntriesReply } from '../../copy/copyMessages'

const { NECKLACK, RING, SHOES } = CategoryType
const HOUR = 3600
const GANODERMA = 101
/** In seconds, from the sowing on. */
const RIPE = 180
/** In frames: everything has been looked through after a login, and the phone's notices are planned. */
const FIRST_LOOK = 370
const FIRST_PLAN = 1800
/** Until what he did has been shown to him, and looked through. */
const DELAY = 150

const isWaiting = (reminder: Reminder) => facade.playerInfoTester![reminder] > 0
const listWaiting = () => (Object.keys(ReminderType) as Reminder[]).filter(isWaiting)

const isPicture = (node: Node, name: string) =>
  node instanceof QVSprite && node.getSpriteFrame()?.name === name

/** The icons that have a dot. */
function readDots(game: Game) {
  const { icons } = new MenuHand(game).menu
  return icons.names().filter(name => icons.get(name)?.hasPop)
}

play('what comes for a bare place puts itself on, and only what can be opened has a dot', async game => {
  const player = await game.enter()
  const findWorn = (place: number) => gameData.itemInfoList.getBodyEquipByType(place)
  await game.until('the shoes on his feet', () => findWorn(SHOES))
  const { combat } = gameData.selfPlayerInfo!
  give(player, [[equipId(RING, 1), 1]])
  await game.until('the ring on his hand', () => findWorn(RING))
  expect(gameData.selfPlayerInfo!.combat).toBeGreaterThan(combat)

  expect(readDots(game)).toEqual(expect.arrayContaining(['role', 'fold']))
  await game.photograph('dots-newcomer')
  pay(player, { things: [[items.woodenBox, player.role.inventory.count(items.woodenBox)]] })
  // Potions, materials and what leads to a page wait for nobody.
  give(player, [
    [items.healingPotion, 1],
    [items.titleScroll, 1],
    [items.washStone, 1],
  ])
  await game.until('nothing to open', () => !isWaiting('bagItemNum'))
  expect(readDots(game).filter(name => name === 'role' || name === 'fold')).toEqual([])
  give(player, [[items.woodenBox, 1]])
  await game.until('the next drop', () => isWaiting('bagItemNum'))
  expect(readDots(game)).toEqual(expect.arrayContaining(['role', 'fold']))
})

play('what is worn can be strengthened as long as he has the copper for it', async game => {
  const player = await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  for (const copper of [0, 10_000_000]) {
    setMoney(player, copper)
    await game.step(DELAY)
    expect([copper, isWaiting('weaponStrengthNum')]).toEqual([copper, copper > 0])
  }
})

play(
  'what he may not wear yet keeps nothing off a bare place, and puts itself on with its level',
  async game => {
    const player = await game.enter()
    await game.step(FIRST_LOOK)
    const tips = vi.spyOn(facade.tipsManager.quickTip, 'show')
    const findWorn = (place: number) => gameData.itemInfoList.getBodyEquipByType(place)?.templateId
    // In this order, since the first one counts.
    give(player, [[equipId(RING, 3), 1]])
    give(player, [[equipId(RING, 1), 1]])
    give(player, [[equipId(NECKLACK, 2), 1]])
    await game.until('the ring on his hand', () => findWorn(RING) === equipId(RING, 1))
    await game.step(FIRST_LOOK)
    expect([findWorn(NECKLACK), isWaiting('bagEquipNum')]).toEqual([undefined, false])
    expect(tips).not.toHaveBeenCalledWith(expect.stringContaining('才能使用'))
    gainExperience(player, experienceOf(20))
    await game.until('the necklace', () => findWorn(NECKLACK) === equipId(NECKLACK, 2))
  },
)

play('what is better for the other career alone has no dot and no arrow', async game => {
  const player = await game.enter()
  gainExperience(player, experienceOf(40))
  await game.step(FIRST_LOOK)
  const see = async (templateId: number) => {
    give(player, [[templateId, 1]])
    await game.step(DELAY)
    await game.openTab(PanelTabType.bag)
    facade.dispatcher.tell(EventNames.guide_openEquipBag)
    await game.step(30)
    const isArrow = (node: Node) => isPicture(node, 'flag/ui_canEquipFlag.png')
    return [isWaiting('bagEquipNum'), findNode(game.scene, isArrow) !== null]
  }
  expect(await see(items.phoenixFan)).toEqual([false, false])
  expect(await see(items.flameSword)).toEqual([true, true])
})

play('a dot goes with what it stands for, and comes back with the new day', async game => {
  const player = await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  expect(readDots(game)).toEqual(expect.arrayContaining(['welfare', 'copy', 'weapon', 'boss']))
  await game.openTab(PanelTabType.welfare, 5)
  expect(isWaiting('weekSignNum')).toBe(true)
  await game.photograph('dots-welfare')
  await game.press('getBtn3')
  await game.until('a signed day', () => !isWaiting('weekSignNum'))

  const isFirstDayWaiting = () => isWaiting('feixianGift1Num')
  const claimAll = async () => {
    while (isFirstDayWaiting()) {
      await game.press(findTextNode(game.find('listView')!, '领 取')!)
      await game.step(20)
    }
  }
  await game.openTab(PanelTabType.feiXian)
  await claimAll()
  game.world.done.tell(player, 'strengthen', 1, 5)
  await game.until('a goal', isFirstDayWaiting)
  await game.photograph('dots-goals')
  await claimAll()

  const { inventory } = player.role
  pay(player, { things: [[items.strengthStone, inventory.count(items.strengthStone)]] })
  await game.until('no stone', () => !isWaiting('weaponStrengthNum'))
  await game.skip(13)
  await game.until('the new day', () => isWaiting('weekSignNum'))
})

play('a new level lights at once what it opens, and nothing else', async game => {
  const player = await game.enter()
  fillBags(player)
  setMoney(player, 10_000_000)
  await game.step(FIRST_LOOK)
  const { icons } = new MenuHand(game).menu
  const levels = [...new Set(Object.values(LevelType))].sort((one, other) => one - other)
  for (const level of levels) {
    gainExperience(player, experienceOf(level) - player.role.self.exp)
    await game.until(`level ${level}`, () => gameData.selfPlayerInfo!.level === level)
    const waiting = listWaiting()
    expect(readDots(game).filter(name => !icons.get(name)!.getIsOpen())).toEqual([])
    await game.step(FIRST_LOOK)
    expect(listWaiting(), `level ${level}`).toEqual(waiting)
  }
})

play('who rises after the full hour is still called to the altar of duels', async game => {
  const player = await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  await game.skip(1)
  const { level } = player.role!.self
  gainExperience(player, experienceOf(level + 1) - experienceOf(level))
  await game.until('his new level', () => gameData.selfPlayerInfo!.level > level)
  await game.step(DELAY)
  expect(isWaiting('doushentanNum')).toBe(true)
})

play('an expedition that is over calls only who can begin the next one', async game => {
  const player = await game.enter('云中鹤')
  const club = clubOf(player.role)!
  const march = marchOf(club)
  const isCalled = async () => {
    march.tell(player)
    await game.step(5)
    return isWaiting('clubExpeditionNum')
  }
  await game.step(FIRST_LOOK)
  expect(await isCalled()).toBe(true)
  march.stage = STAGES
  expect(await isCalled()).toBe(true)
  const { wealth } = club
  const isCalledWith = async (amount: number) => {
    club.wealth = amount
    tellEverybody(club)
    await game.step(5)
    return isWaiting('clubExpeditionNum')
  }
  expect([await isCalledWith(0), await isCalledWith(wealth)]).toEqual([false, true])
  march.resetsLeft = 0
  expect(await isCalled()).toBe(false)
  march.beginDay()
  expect(await isCalled()).toBe(true)
  gameData.clubInfo.myJob = ClubJob.member
  expect(await isCalled()).toBe(false)
  march.begin(march.copyId)
  expect(await isCalled()).toBe(true)
})

/** The titles of the window's tabs and pages that have a dot. */
function readTabs(game: Game) {
  const titles: string[] = []
  const isDot = (node: Node) => isPicture(node, 'icon/ui_numTipIcon.png')
  findNode(game.scene, node => {
    const label = node.children.find(child => child instanceof QVLabel)
    if (label instanceof QVLabel && node.children.some(isDot)) titles.push(label.text)
    return false
  })
  return titles
}

play('nothing that he has taken keeps a dot, on icon, tab or button', async game => {
  await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  const take = async (reminder: Reminder, tab: number, page: number | undefined, ...presses: string[]) => {
    expect(isWaiting(reminder), reminder).toBe(true)
    await game.openTab(tab, page)
    const before = readTabs(game)
    while (isWaiting(reminder)) {
      for (const name of presses) await (game.find(name) ? game.press(name) : game.pressText(name))
      await game.step(DELAY)
    }
    const after = readTabs(game)
    return before.filter(title => !after.includes(title))
  }
  const { fashion, weaponPot, ll, welfare, loginGift } = PanelTabType
  expect(await take('fasionNum', fashion, undefined, 'upBtn')).toEqual(['时装'])
  expect(await take('rongluNum', weaponPot, undefined, 'upBtn', '确定')).toEqual(['熔炉'])
  expect(await take('recoverNum', welfare, 6, 'buyBtn', '确定')).toEqual(['资源找回'])
  expect(readDots(game)).toEqual(expect.arrayContaining(['loginGift', 'lilian']))
  await take('loginGiftNum', loginGift, undefined, '领取')
  await game.openTab(ll)
  for (const name of ['box1', 'box2']) {
    await game.press(name)
    await game.pressText('领取')
    await game.step(DELAY)
  }
  await take('lilianNum', ll, undefined, 'sendBtn')
  expect(readDots(game).filter(name => name === 'loginGift' || name === 'lilian')).toEqual([])
})

play('each page of the copies has its dot until the player was there', async game => {
  const player = await game.enter('云中鹤')
  const { SHOUHU_COPYID, CAILIAO_COPYID, copyList } = gameData.allTemplates.copyTemplateList
  await game.openTab(PanelTabType.copy, 1)
  await game.photograph('dots-copies')
  const enter = (copyId: number, entries: number) =>
    player.post(copyEntriesReply, { copyId, entries, revertTime: 0 })
  expect(isWaiting('copyCailiaoNum') && isWaiting('copyShouhuNum')).toBe(true)
  enter(CAILIAO_COPYID, 1)
  enter(SHOUHU_COPYID, copyList.get(SHOUHU_COPYID)!.dayTimes)
  await game.until('no entry', () => !isWaiting('copyShouhuNum'))
  expect(isWaiting('copyCailiaoNum')).toBe(true)
  enter(CAILIAO_COPYID, 2)
  await game.until('no free entry', () => !isWaiting('copyCailiaoNum'))
})

/** What the phone will show. */
function watchNotices() {
  const notices: string[] = []
  vi.spyOn(facade.sdk, 'cleanNotify').mockImplementation(() => notices.splice(0))
  vi.spyOn(facade.sdk, 'setNotify').mockImplementation((title, _text, date, hour, minute) =>
    notices.push(`${title} ${date} ${hour}:${minute}`),
  )
  return notices
}

/** As the phone's own calendar has it, whose zone may be another one. */
function writeTime(seconds: number) {
  const date = new Date(seconds * 1000)
  const parts = [date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes()]
  const [month, day, hour, minute] = parts.map(part => String(part).padStart(2, '0'))
  return `${date.getFullYear()}${month}${day} ${hour}:${minute}`
}

/** Of the server's day, from today on. */
function timeOf(day: number, hour: number, minute = 0) {
  const { serverTime } = gameData
  const midnight = serverTime.getSystemTimeSec() - serverTime.getZeroPassTime()
  return writeTime(midnight + (day * 24 + hour) * HOUR + minute * 60)
}

play('the phone calls the player back for what he wants to hear of', async game => {
  const player = await game.enter('云中鹤')
  const { XIUXIAN_COPYID, WORLDBOSSPERSON_IDLIST } = gameData.allTemplates.copyTemplateList
  const { personBossCopyList } = gameData.bossItemList
  const boss = WORLDBOSSPERSON_IDLIST.find(copyId => personBossCopyList.includes(copyId))!
  const notices = watchNotices()
  const plan = async () => {
    facade.dispatcher.tell(EventNames.playerInfo_selfInfo)
    await game.step(FIRST_PLAN)
    return notices
  }
  const events = [
    `家族大战 ${timeOf(0, 20, 55)}`,
    `全民精彩活动 ${timeOf(1, 10, 25)}`,
    `天宫精彩活动 ${timeOf(0, 14, 25)}`,
  ]
  expect(await plan()).toEqual(events)

  // Both would come at night: one is enough, and not before ten.
  const tomorrow = gameData.serverTime.getSystemTimeSec() + 18 * HOUR
  player.post(copyEntriesReply, { copyId: boss, entries: 1, revertTime: tomorrow })
  player.post(copyEntriesReply, { copyId: XIUXIAN_COPYID, entries: 36, revertTime: 0 })
  const all = [`修仙之路挑战 ${timeOf(1, 10)}`, ...events]
  expect(await plan()).toEqual(all)
  // He still has them while he tries another role.
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.enter('新人')
  expect(await plan()).toEqual(all)
  gameData.gameSetting.changeSet('xiuxianzhilu', false)
  gameData.gameSetting.changeSet('familyFight', false)
  expect(await plan()).toEqual([`挑战BOSS ${timeOf(1, 10)}`, ...events.slice(1)])
})

play('what can be recovered has its dot with the rank that opens it', async game => {
  const player = await game.enter()
  await game.step(FIRST_LOOK)
  expect(isWaiting('recoverNum')).toBe(false)
  gainExperience(player, experienceOf(70))
  await game.until('the rank', () => gameData.selfPlayerInfo!.xianwei > 1)
  await game.until('its dot', () => isWaiting('recoverNum'), 10)
})

play('a soul pill waits for the companions that he has', async game => {
  const player = await game.enter()
  gainExperience(player, experienceOf(40))
  give(player, [[items.soulPill, 99]])
  game.world.calendar.openOn(2)
  await game.step(FIRST_LOOK)
  expect(listWaiting().filter(name => name.startsWith('hunpo'))).toEqual([])
  openCompanion(player.role, CommonStaticType.style_Horse)
  facade.fashionMessageSender.sendJihuo(CommonStaticType.style_Horse)
  await game.until('the soul of his mount', () => isWaiting('hunpoRiderNum'), DELAY)
  expect(isWaiting('hunpoWindNum')).toBe(false)
})

play('a gift of the holiday has its dot until the last day', async game => {
  const { calendar } = game.world
  calendar.skipTo(Date.parse('2030-10-13T12:00+08:00') / 1000)
  calendar.openOn(30)
  await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  expect(isWaiting('holidaySignNum')).toBe(true)
  await game.skip(13)
  await game.until('its end', () => !isWaiting('holidaySignNum'), DELAY)
})

play('who marries is reminded of the copy for two, until he leaves his spouse', async game => {
  const { role } = await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  const pair = [role, game.addGuest('佳人').player.role]
  for (const member of pair) pledgesOf(member).marriage = makePledge(1, 0, pair)
  tellBond(pair, 'marriage')
  await game.until('its dot', () => isWaiting('copyXianJieNum'), DELAY)
  facade.marryOathMessageSender.sendBreakMarry()
  await game.until('the end of it', () => !isWaiting('copyXianJieNum'), DELAY)
})

play('the phone tells of a ripe crop, and the home has its dot', async game => {
  const hand = await GardenHand.meet(game)
  const notices = watchNotices()
  await game.step(FIRST_PLAN)
  expect(readDots(game)).toContain('home')
  expect(notices.join()).not.toContain('收获种植奖励')
  await hand.sow(GANODERMA)
  const { seedTime } = hand.garden
  await game.step(FIRST_PLAN)
  expect(notices).toContain(`收获种植奖励 ${writeTime(seedTime + RIPE)}`)
})

play('the next role is reminded of nothing that waits for the first', async game => {
  const logout = async () => {
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
  }
  const readAll = () => [listWaiting(), readDots(game).toSorted()]
  await game.enter('甲')
  await game.step(FIRST_LOOK)
  const ofNewcomer = readAll()
  await logout()
  await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  const before = listWaiting()
  await logout()
  expect(listWaiting()).toEqual([])
  const asked = vi.spyOn(facade.messageManager, 'getMessageOut')
  await game.step(FIRST_LOOK)
  expect([listWaiting(), asked.mock.calls]).toEqual([[], []])
  await game.enter('新人')
  expect(readDots(game)).not.toEqual(expect.arrayContaining(['copy']))
  await game.step(FIRST_LOOK)
  expect(before).toEqual(expect.arrayContaining(['copyXiuxianNum', 'weaponStrengthNum', 'personBossNum']))
  expect(readAll()).toEqual(ofNewcomer)
})
