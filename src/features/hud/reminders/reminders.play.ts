import { expect, vi } from 'vitest'
import { equipId, items } from '../../../../sandbox/content/ids'
import { makePledge, pledgesOf } from '../../../../sandbox/server/bonds'
import { clubOf } from '../../../../sandbox/server/clubs'
import {
  expeditionProgressOf,
  STAGE_COUNT,
} from '../../../../sandbox/server/features/clubs/ExpeditionProgress'
import { sendClubToPlayers } from '../../../../sandbox/server/features/clubs/updates'
import { copyBookOf } from '../../../../sandbox/server/features/copies/CopyBook'
import { sendCopyProgress } from '../../../../sandbox/server/features/copies/updates'
import { give, pay } from '../../../../sandbox/server/goods'
import { gainExperience } from '../../../../sandbox/server/growth'
import { sendBond } from '../../../../sandbox/server/proposals'
import { experienceOf } from '../../../../sandbox/server/rows'
import { unlockCompanion } from '../../../../sandbox/server/strength'
import { findNode, findTextNode } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { GardenDriver } from '../../../../tests/support/GardenDriver'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { reconnectPlayer } from '../../../../tests/support/reconnectPlayer'
import { fillBags, setMoney } from '../../../../tests/support/wealth'
import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { PanelTabType } from '../../../data/PanelTabType'
import { type Reminder, ReminderType } from '../../../data/ReminderType'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import type { Node } from '../../../engine/Node'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { ClubJob } from '../../club/clubRecords'
import { copyEntriesReply } from '../../copy/copyMessages'

const { NECKLACK, RING, SHOES } = CategoryType
const HOUR = 3600
const GANODERMA = 101
/** Seconds from sowing to the ripe crop. */
const RIPE = 180
/** Frames after a login until all reminders are checked. */
const FIRST_LOOK = 370
/** Frames after a login until the phone's notifications are scheduled. */
const FIRST_PLAN = 1800
/** Frames until the answer to an action has arrived and the reminders are checked again. */
const DELAY = 150

const isWaiting = (reminder: Reminder) => facade.playerInfoTester![reminder] > 0
const listWaiting = () => (Object.keys(ReminderType) as Reminder[]).filter(isWaiting)

const isPicture = (node: Node, name: string) =>
  node instanceof QVSprite && node.getSpriteFrame()?.name === name

/** The names of the icons that have a red dot. */
function readDots(game: Game) {
  const { icons } = new MenuDriver(game).menu
  return icons.names().filter(name => icons.get(name)?.hasRedDot)
}

play('new equipment is put on if its slot is empty, and only openable items have a red dot', async game => {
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
  // Potions, materials and items that only open a panel light no red dot
  give(player, [
    [items.healingPotion, 1],
    [items.titleScroll, 1],
    [items.rerollStone, 1],
  ])
  await game.until('nothing to open', () => !isWaiting('bagItemNum'))
  expect(readDots(game).filter(name => name === 'role' || name === 'fold')).toEqual([])
  give(player, [[items.woodenBox, 1]])
  await game.until('the next drop', () => isWaiting('bagItemNum'))
  expect(readDots(game)).toEqual(expect.arrayContaining(['role', 'fold']))
})

play('strengthening has a red dot only while the player can pay the copper for it', async game => {
  const player = await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  for (const copper of [0, 10_000_000]) {
    setMoney(player, copper)
    await game.step(DELAY)
    expect([copper, isWaiting('weaponStrengthNum')]).toEqual([copper, copper > 0])
  }
})

play('equipment the player cannot wear yet is skipped, and put on once his level allows it', async game => {
  const player = await game.enter()
  await game.step(FIRST_LOOK)
  const tips = vi.spyOn(facade.tipsManager.quickTip, 'show')
  const findWorn = (place: number) => gameData.itemInfoList.getBodyEquipByType(place)?.templateId
  // The ring that cannot be worn yet comes first, since the first suitable one is equipped
  give(player, [[equipId(RING, 3), 1]])
  give(player, [[equipId(RING, 1), 1]])
  give(player, [[equipId(NECKLACK, 2), 1]])
  await game.until('the ring on his hand', () => findWorn(RING) === equipId(RING, 1))
  await game.step(FIRST_LOOK)
  expect([findWorn(NECKLACK), isWaiting('bagEquipNum')]).toEqual([undefined, false])
  expect(tips).not.toHaveBeenCalledWith(expect.stringContaining('才能使用'))
  gainExperience(player, experienceOf(20))
  await game.until('the necklace', () => findWorn(NECKLACK) === equipId(NECKLACK, 2))
})

play('better equipment for the other career has no red dot and no arrow', async game => {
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

play('a red dot goes out once nothing is left to claim, and is lit again on the next day', async game => {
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
  game.world.actionDone.emit(player, 'strengthen', 1, 5)
  await game.until('a goal', isFirstDayWaiting)
  await game.photograph('dots-goals')
  await claimAll()

  const { inventory } = player.role
  pay(player, { things: [[items.strengthStone, inventory.count(items.strengthStone)]] })
  await game.until('no stone', () => !isWaiting('weaponStrengthNum'))
  await game.skip(13)
  await game.until('the new day', () => isWaiting('weekSignNum'))
})

play('a level-up lights the red dots of newly opened features at once, and no others', async game => {
  const player = await game.enter()
  fillBags(player)
  setMoney(player, 10_000_000)
  await game.step(FIRST_LOOK)
  const { icons } = new MenuDriver(game).menu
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

play('a level-up does not clear the red dot for restored duel attempts', async game => {
  const player = await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  await game.skip(1)
  const { level } = player.role!.self
  gainExperience(player, experienceOf(level + 1) - experienceOf(level))
  await game.until('his new level', () => gameData.selfPlayerInfo!.level > level)
  await game.step(DELAY)
  expect(isWaiting('doushentanNum')).toBe(true)
})

play('after midnight and after a level-up, the red dots are the same as after a new login', async game => {
  const player = await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  for (const hours of [13, 1]) {
    await game.skip(hours)
    await game.step(FIRST_LOOK)
    const { level } = player.role!.self
    gainExperience(player, experienceOf(level + 1) - experienceOf(level))
    await game.until('his new level', () => gameData.selfPlayerInfo!.level > level)
    await game.step(DELAY)
  }
  const before = listWaiting()
  await reconnectPlayer(game)
  await game.step(FIRST_LOOK)
  // The icon of the online award shows its state by itself, and its counter is only updated by the server
  expect(before).toEqual(listWaiting().filter(name => name !== 'onlineNum'))
})

play('after a club expedition only an officer who can start the next one has a red dot', async game => {
  const player = await game.enter('云中鹤')
  const club = clubOf(player.role)!
  const march = expeditionProgressOf(club)
  const isCalled = async () => {
    march.send(player)
    await game.step(5)
    return isWaiting('clubExpeditionNum')
  }
  await game.step(FIRST_LOOK)
  expect(await isCalled()).toBe(true)
  march.stage = STAGE_COUNT
  expect(await isCalled()).toBe(true)
  const { wealth } = club
  const isCalledWith = async (amount: number) => {
    club.wealth = amount
    sendClubToPlayers(club)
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
  march.start(march.copyId)
  expect(await isCalled()).toBe(true)
})

/** The titles of the window's tabs and pages that have a red dot. */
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

play('a claimed award leaves no red dot on its icon, tab or button', async game => {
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

play('each page of the copy window has a red dot until its free entries of the day are used', async game => {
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

play('the demon tower has a red dot until the box of its last level is opened', async game => {
  const player = await game.enter('云中鹤')
  const { YAOTA_COPYID, copyList } = gameData.allTemplates.copyTemplateList
  const book = copyBookOf(player.role)
  book.setWonMissions(YAOTA_COPYID, copyList.get(YAOTA_COPYID)!.missions.length)
  const boxIds = gameData.allTemplates.awardTemplateList
    .getTypeList(AwardType.demonTower)!
    .map(({ id }) => id)
  for (const id of boxIds.slice(0, -1)) book.markBoxOpened(YAOTA_COPYID, id)
  sendCopyProgress(player, [YAOTA_COPYID])
  await game.openTab(PanelTabType.copy, 4)
  await game.step(DELAY)
  expect(isWaiting('copyYaotaNum')).toBe(true)
  await game.press('boxBtn3')
  await game.until('no red dot', () => !isWaiting('copyYaotaNum'))
})

/** The notifications that are scheduled now. The list follows later changes. */
function watchNotices() {
  const notices: string[] = []
  vi.spyOn(facade.sdk, 'cleanNotify').mockImplementation(() => notices.splice(0))
  vi.spyOn(facade.sdk, 'setNotify').mockImplementation((title, _text, date, hour, minute) =>
    notices.push(`${title} ${date} ${hour}:${minute}`),
  )
  return notices
}

/** In the phone's time zone, which may differ from the server's. */
function writeTime(seconds: number) {
  const date = new Date(seconds * 1000)
  const parts = [date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes()]
  const [month, day, hour, minute] = parts.map(part => String(part).padStart(2, '0'))
  return `${date.getFullYear()}${month}${day} ${hour}:${minute}`
}

/** A time of day on the server. Day 0 is today. */
function timeOf(day: number, hour: number, minute = 0) {
  const { serverTime } = gameData
  const midnight = serverTime.getSystemTimeSec() - serverTime.getZeroPassTime()
  return writeTime(midnight + (day * 24 + hour) * HOUR + minute * 60)
}

play('the phone schedules the notifications that are switched on, also for the next role', async game => {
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

  // Copies and the boss are ready at night: only one notification is shown, at ten in the morning
  const tomorrow = gameData.serverTime.getSystemTimeSec() + 18 * HOUR
  player.post(copyEntriesReply, { copyId: boss, entries: 1, revertTime: tomorrow })
  player.post(copyEntriesReply, { copyId: XIUXIAN_COPYID, entries: 36, revertTime: 0 })
  const all = [`修仙之路挑战 ${timeOf(1, 10)}`, ...events]
  expect(await plan()).toEqual(all)
  // These notifications stay scheduled while the player plays another role
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.enter('新人')
  expect(await plan()).toEqual(all)
  gameData.gameSetting.changeSet('xiuxianzhilu', false)
  gameData.gameSetting.changeSet('familyFight', false)
  expect(await plan()).toEqual([`挑战BOSS ${timeOf(1, 10)}`, ...events.slice(1)])
})

play('recovering missed rewards has a red dot as soon as the player reaches the rank for it', async game => {
  const player = await game.enter()
  await game.step(FIRST_LOOK)
  expect(isWaiting('recoverNum')).toBe(false)
  gainExperience(player, experienceOf(70))
  await game.until('the rank', () => gameData.selfPlayerInfo!.xianwei > 1)
  await game.until('its dot', () => isWaiting('recoverNum'), 10)
})

play('a soul pill lights a red dot only for a companion that the player owns', async game => {
  const player = await game.enter()
  gainExperience(player, experienceOf(40))
  give(player, [[items.soulPill, 99]])
  game.world.calendar.setServerDay(2)
  await game.step(FIRST_LOOK)
  expect(listWaiting().filter(name => name.startsWith('hunpo'))).toEqual([])
  unlockCompanion(player.role, CommonStaticType.style_Horse)
  facade.fashionMessageSender.sendJihuo(CommonStaticType.style_Horse)
  await game.until('the soul of his mount', () => isWaiting('hunpoRiderNum'), DELAY)
  expect(isWaiting('hunpoWindNum')).toBe(false)
})

play('the holiday gift has a red dot until the holiday is over', async game => {
  const { calendar } = game.world
  calendar.skipTo(Date.parse('2030-10-13T12:00+08:00') / 1000)
  calendar.setServerDay(30)
  await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  expect(isWaiting('holidaySignNum')).toBe(true)
  await game.skip(13)
  await game.until('its end', () => !isWaiting('holidaySignNum'), DELAY)
})

play('the copy for couples has a red dot from the wedding until the divorce', async game => {
  const { role } = await game.enter('云中鹤')
  await game.step(FIRST_LOOK)
  const pair = [role, game.addGuest('佳人').player.role]
  for (const member of pair) pledgesOf(member).marriage = makePledge(1, 0, pair)
  sendBond(pair, 'marriage')
  await game.until('its dot', () => isWaiting('copyXianJieNum'), DELAY)
  facade.marryOathMessageSender.sendBreakMarry()
  await game.until('the end of it', () => !isWaiting('copyXianJieNum'), DELAY)
})

play(
  'a garden without a crop has a red dot, and a notification is scheduled for the ripe crop',
  async game => {
    const driver = await GardenDriver.start(game)
    const notices = watchNotices()
    await game.step(FIRST_PLAN)
    expect(readDots(game)).toContain('home')
    expect(notices.join()).not.toContain('收获种植奖励')
    await driver.sow(GANODERMA)
    const { seedTime } = driver.garden
    await game.step(FIRST_PLAN)
    expect(notices).toContain(`收获种植奖励 ${writeTime(seedTime + RIPE)}`)
  },
)

play('all red dots go out at logout, and the next role has only its own', async game => {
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
