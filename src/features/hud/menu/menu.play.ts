import { expect, vi } from 'vitest'
import { CAVE_COPY, maps } from '../../../../sandbox/content/ids'
import { gainExperience } from '../../../../sandbox/server/growth'
import { experienceOf } from '../../../../sandbox/server/rows'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { PanelTabType } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'
import { engine } from '../../../engine/engine'
import type { Point } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { RichLabel } from '../../../ui/common/RichLabel'
import { ChatItemInfo } from '../../social/ChatItemInfo'
import { LianZhanView } from '../heads/LianZhanView'

const LOWER_ROW = ['role', 'waiGuan', 'weapon', 'tuJian', 'home', 'friend', 'rank'] as const
const SIDE_ROW = ['fold', 'warPlace', 'copy', 'lilian', 'boss'] as const
const HOUR = 3600

const tapOwnHead = (game: Game) => game.touch(120, gameData.winHeight - 50)
const isIn = (places: readonly { x: number }[]) => places.every(({ x }) => x > 0 && x < gameData.winWidth)

play('the menu shows different parts in the city, in the field and in a copy', async game => {
  await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  const { icons } = driver.menu
  const lowerRow = LOWER_ROW.map(name => icons.get(name)!)
  const unfold = async () => {
    await game.step(30)
    expect(isIn(lowerRow)).toBe(false)
    await driver.press('fold')
    await game.step(30)
    expect(isIn(lowerRow)).toBe(true)
  }
  await unfold()
  await game.photograph('menu-city')

  // A touch on the map folds the row away and moves the player, unless it hits a character
  const { self } = new Traveller(game)
  for (const x of [120, 200, -120, -200]) {
    await game.touch(gameData.winWidth / 2 + x, 260)
    if (self.isWalking) break
    await unfold()
  }
  expect(self.isWalking).toBe(true)
  await game.step(30)
  expect(isIn(lowerRow)).toBe(false)

  await driver.flyTo(maps.valley.id)
  const inField = driver.listIcons()
  expect(inField).toEqual(expect.arrayContaining(['afk', 'exit', 'shop', 'chat', 'set']))
  expect(inField).not.toEqual(expect.arrayContaining(['boss']))
  await game.photograph('menu-field')
  await tapOwnHead(game)
  expect(driver.listIcons()).toEqual(expect.arrayContaining([...SIDE_ROW, ...LOWER_ROW]))
  expect(driver.canPress('afk')).toBe(false)
  await game.photograph('menu-field-open')
  await game.touch(gameData.winWidth / 2, 260)
  expect(driver.listIcons()).toEqual(inField)
  // After a dialogue the menu is closed again
  await tapOwnHead(game)
  facade.dispatcher.tell(EventNames.guide_npcTalkView, '50200')
  await game.press('jumpBtn')
  await game.photograph('menu-after-talk')
  expect([driver.listIcons(), isIn([icons.get('set')!])]).toEqual([inField, true])

  facade.copyMessageSender.sendEnterCopy(CAVE_COPY)
  await game.until('the cave', () => gameData.copyInfo.currentId === CAVE_COPY && driver.canPress('exit'))
  await game.until('its ground', () => facade.panelQuote.getLoadingPercent() === 0)
  expect(driver.listIcons().sort()).toEqual(['afk', 'chat', 'exit', 'set', 'xianwei'])
  await game.photograph('menu-copy')
  await driver.press('exit')
  await game.pressText('确定')
  await game.until('the way out', () => gameData.copyInfo.currentId <= 0 && driver.canPress('shop'))
  await driver.flyTo(maps.city.id)
  expect(driver.canPress('boss')).toBe(true)
  expect([driver.canPress('exit'), driver.canPress('afk')]).toEqual([false, false])
})

play('changes of the menu during a dialogue are visible after it', async game => {
  await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  await game.step(30)
  const before = driver.listIcons()
  driver.menu.hide()
  const hidden = ['chat', 'set', 'xianwei']
  expect(driver.listIcons().sort()).toEqual(hidden)
  const { dispatcher } = facade
  dispatcher.tell(EventNames.mainmenu_fightMode, 1)
  await tapOwnHead(game)
  await game.touch(gameData.winWidth / 2, 260)
  dispatcher.tell(EventNames.playerInfo_selfInfo)
  gameData.mailItemList.tell(EventNames.mainmenu_mailBtn, 3)
  await game.step(210)
  expect(driver.listIcons().sort()).toEqual(hidden)
  driver.menu.show()
  expect(driver.listIcons()).toEqual(expect.arrayContaining(['afk', 'mail', 'shop']))
  expect(driver.canPress('boss')).toBe(false)
  dispatcher.tell(EventNames.mainmenu_fightMode, 0)
  expect(driver.listIcons()).toEqual(expect.arrayContaining(before))
})

play('a dialogue waits until a dead player has revived', async game => {
  const player = await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  await driver.flyTo(maps.valley.id)
  const talk = () => facade.dispatcher.tell(EventNames.guide_npcTalkView, '50200')
  const { hero } = player
  hero!.hurt(hero!.hp, hero!)
  hero!.broadcastState()
  await game.see('安全复活')
  talk()
  await game.step(60)
  expect(game.find('jumpBtn')).toBeNull()
  await game.photograph('talk-waits')
  await game.press('btn2')
  await game.press('jumpBtn')
})

play('the icon of an event announces it, counts down and is removed at its end', async game => {
  const player = await game.enter('云中鹤')
  const { calendar } = game.world
  const driver = new MenuDriver(game)
  const findIcon = () => driver.menu.events.getEventIcon(TimedEvent.impHunt)
  calendar.skipTo(calendar.midnight() + 24 * HOUR + 10 * HOUR + 60)
  await game.until('the announcement', findIcon)
  expect(findIcon()!.getLabel()).toBe('10:30o')
  await game.photograph('event-near')
  calendar.skipToEvent(TimedEvent.impHunt)
  await game.until('the opening', () => findIcon()?.hasEffect)
  expect(findIcon()!.getLabel()).toMatch(/^(30:00|29:5\d)$/)
  // A second announcement adds no second icon, and in a copy the countdown goes on while the icon is hidden
  const event = gameData.activityIconList.timingIcons.get(TimedEvent.impHunt)!
  const icon = findIcon()
  gameData.activityIconList.tell(EventNames.mainmenu_timeIconUpdate, TimedEvent.impHunt)
  expect(findIcon()).toBe(icon)
  facade.dispatcher.tell(EventNames.mainmenu_fightMode, 2)
  expect(icon!.isMouseOver(icon!)).toBe(false)
  calendar.skipTo(game.clock.seconds + 0.5 * HOUR)
  await game.until('its end', () => !findIcon())
  // A message that arrives after the end adds no icon
  gameData.activityIconList.timingIcons.set(TimedEvent.impHunt, event)
  gameData.activityIconList.tell(EventNames.mainmenu_timeIconUpdate, TimedEvent.impHunt)
  expect(findIcon()).toBeUndefined()
  expect(player.isPlaying()).toBe(true)
})

play('the icon of an event is removed when the clock jumps over the whole event', async game => {
  await game.enter('云中鹤')
  const { calendar } = game.world
  const { events } = new MenuDriver(game).menu
  const tomorrow = calendar.midnight() + 24 * HOUR
  for (const [hour, isThere] of [
    [10.2, true],
    [11.2, false],
  ] as const) {
    calendar.skipTo(tomorrow + hour * HOUR)
    await game.step(10)
    expect(events.getEventIcon(TimedEvent.impHunt) !== undefined).toBe(isThere)
  }
})

play('the player can walk and press a skill at once, and stops when the joystick is let go', async game => {
  await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  await driver.flyTo(maps.valley.id)
  const { self } = new Traveller(game)
  const { menu } = driver
  const { x, y } = menu.joystick
  const standsStill = async () => {
    await game.step(40)
    const { x, y } = self.getPos()
    await game.step(40)
    expect([gameData.touchWalkValue, self.getPos()]).toEqual([1000, { x, y }])
  }
  const hold = async () => {
    const thumb = new Finger().down(x, y).move([x + 60, y])
    expect(gameData.touchWalkValue).toBe(0)
    const from = self.getPos().x
    await game.until('a few steps', () => self.getPos().x > from + 40)
    return thumb
  }
  const thumb = await hold()
  const button = menu.skillPad.children[0]!
  new Finger().press(button)
  await game.photograph('pad')
  thumb.move([900, 500])
  thumb.up(900, 500)
  await standsStill()
  await hold()
  menu.hide()
  await standsStill()
  menu.show()
  await hold()
  engine.touches.cancelAll()
  await standsStill()
})

const say = (channel: number, message: string) => {
  const line = Object.assign(new ChatItemInfo(), { channel, message })
  gameData.chatInfo.tell(EventNames.chat_addItem, line)
}

play('after a change of role no icon, chat flag or event of the first role is left', async game => {
  await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.impHunt)
  await game.step(300)
  const driver = new MenuDriver(game)
  const { menu } = driver
  expect(menu.icons.get('open') && menu.events.getEventIcon(TimedEvent.impHunt)).toBeTruthy()
  say(ChannelType.club, '家族集合')
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.enter('新人')
  await game.step(210)
  expect(driver.menu).toBe(menu)
  const { level } = gameData.selfPlayerInfo!
  expect(level).toBeLessThan(LevelType.loginGiftLevel)
  const left = ['online', 'open', 'loginGift', 'feiXian', 'holiday', 'xianwei', 'returnGift'] as const
  expect(left.filter(name => menu.icons.get(name))).toEqual([])
  expect(menu.icons.get('chat')!.getClubImg()).toBe(false)
  const icon = menu.events.getEventIcon(TimedEvent.impHunt)!
  expect(icon.isMouseOver(icon)).toBe(false)
})

play("the icon of the first-week goals shows the role's days left, and glows for each role", async game => {
  const { world } = game
  world.calendar.setServerDay(3)
  world.addRole('甲', 301, '甲', 1, 60)
  world.addRole('乙', 301, '乙', 1, 60).createTime -= 3 * 24 * HOUR
  const driver = new MenuDriver(game)
  const look = () => {
    const icon = driver.menu.icons.get('feiXian')!
    return [icon.getLabel(), icon.hasEffect]
  }
  await game.enter('甲')
  expect(look()).toEqual(['4d', true])
  await driver.press('feiXian')
  expect(look()).toEqual(['4d', false])
  facade.sdk.logout()
  await game.until('the empty world', () => world.players.size === 0)
  await game.enter('乙')
  expect(look()).toEqual(['1d', true])
})

play('the countdowns of icons do not depend on the clock of the phone', async game => {
  engine.now = () => game.clock.time + 24 * HOUR * 1000
  game.world.calendar.setServerDay(3)
  await game.enter('云中鹤')
  const { icons } = new MenuDriver(game).menu
  await game.step(210)
  const labels = (['feiXian', 'loginGift'] as const).map(name => icons.get(name)?.getLabel())
  expect(labels).toEqual(['4d', '4d'])
})

play('a kill streak disappears after a pause, and the newest chat line after a moment', async game => {
  const player = await game.enter()
  const { world } = game
  const { mainMenuLayer } = facade.layerManager
  const findCount = () => mainMenuLayer.children.find(child => child instanceof LianZhanView)
  world.actionDone.emit(player, 'kill', 1, 1)
  await game.step(5)
  expect(findCount()).toBeUndefined()
  for (let i = 0; i < 2; i++) world.actionDone.emit(player, 'kill', 1, 1)
  await game.until('the streak', findCount)
  expect(game.texts()).toContain('3')
  await game.photograph('streak')
  await game.step(620)
  expect(findCount()).toBeUndefined()

  const { icons } = new MenuDriver(game).menu
  say(ChannelType.system, '系统')
  expect(game.texts()).not.toContain('系统')
  say(ChannelType.club, '家族集合')
  await game.step(100)
  await game.photograph('chat-line')
  say(ChannelType.world, '收剑')
  expect([game.texts().includes('家族集合'), icons.get('chat')!.getClubImg()]).toEqual([false, true])
  await game.step(170)
  expect(game.texts()).toContain('收剑')
  await game.step(15)
  expect(game.texts()).not.toContain('收剑')

  // Of many lines in one frame only the last is shown, and only for it a label is built
  const build = vi.spyOn(RichLabel.prototype, 'setCharInfo')
  for (let i = 1; i <= 200; i++) say(ChannelType.world, `#aa第${i}句`)
  await game.step()
  expect([build.mock.calls.length, game.texts().includes('第200句')]).toEqual([1, true])
  build.mockRestore()
})

play('the preview of the next companion is shown until the last one is unlocked', async game => {
  const player = await game.enter()
  const driver = new MenuDriver(game)
  const rise = (level: number) => gainExperience(player, experienceOf(level) - player.role.self.exp)
  const look = () => Reflect.get(driver.menu.companionPreview!, 'companion')
  const first = look()
  rise(4)
  await game.until('level 4', () => gameData.selfPlayerInfo!.level === 4)
  expect(look()).toBe(first)
  for (const level of [12, 16, 22, 34]) {
    rise(level)
    await game.until(`level ${level}`, () => gameData.selfPlayerInfo!.level === level)
    await game.step(60)
    await game.photograph(`preview-${level}`)
  }
  rise(35)
  await game.until('the last', () => driver.menu.companionPreview === null)
})

play('the experience bar is empty at the start of a new level', async game => {
  const player = await game.enter()
  const bar: Node = Reflect.get(Reflect.get(new MenuDriver(game).menu, 'expBar'), 'bar')
  gainExperience(player, Math.floor(experienceOf(2) / 2))
  await game.until('half of it', () => bar.scaleX > 0)
  gainExperience(player, experienceOf(2) - player.role.self.exp)
  await game.until('level 2', () => gameData.selfPlayerInfo!.level === 2)
  expect(bar.scaleX).toBe(0)
})

play('while one finger holds an icon, another finger cannot press any', async game => {
  await game.enter('云中鹤')
  const { icons } = new MenuDriver(game).menu
  const [set, shop, copy] = (['set', 'shop', 'copy'] as const).map(name => icons.get(name)!)
  const finger = new Finger().down(set!.x, set!.y)
  new Finger().tap(shop!.x, shop!.y)
  new Finger().tap(copy!.x, copy!.y)
  await game.step(5)
  expect(game.find('idLabel')).toBeNull()
  finger.up(set!.x, set!.y)
  await game.see('音乐音效')
})

play('a double tap that closes a window reaches neither the icons nor the map behind it', async game => {
  gameData.winWidth = 1386
  await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  const closeWithDoubleTap = async () => {
    const button = game.find('closeBtn')!
    const { x, y } = button.toScene({ x: button.width / 2, y: button.height / 2 })
    const finger = new Finger()
    finger.tap(x, y)
    await game.step(5)
    finger.tap(x, y)
    await game.step(30)
    expect(facade.layerManager.hasWindow).toBe(false)
  }
  await game.openTab(PanelTabType.bag)
  await closeWithDoubleTap()

  facade.copyMessageSender.sendEnterCopy(CAVE_COPY)
  await game.until('the cave', () => gameData.copyInfo.currentId === CAVE_COPY && driver.canPress('exit'))
  await game.arrive()
  const { self } = new Traveller(game)
  facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, true)
  await game.until('automatic fighting', () => self.stateInfo.getAFK())
  await driver.press('set')
  await game.see('音乐音效')
  await closeWithDoubleTap()
  expect(self.stateInfo.getAFK()).toBe(true)
})

play('a double tap on a switch of the menu does not undo the first tap', async game => {
  await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  const { icons } = driver.menu
  const doubleTap = async (place: Point) => {
    await game.doubleTap(place)
    await game.step(20)
  }
  await doubleTap(icons.get('fold')!)
  expect(isIn([icons.get('role')!])).toBe(true)
  await doubleTap(icons.get('fold')!)
  expect(isIn([icons.get('role')!])).toBe(false)

  await driver.flyTo(maps.valley.id)
  const { self } = new Traveller(game)
  await doubleTap(icons.get('afk')!)
  expect(self.stateInfo.getAFK()).toBe(true)
  await doubleTap(icons.get('afk')!)
  expect(self.stateInfo.getAFK()).toBe(false)

  const portrait = { x: 120, y: gameData.winHeight - 50 }
  await doubleTap(portrait)
  expect(driver.canPress('role')).toBe(true)
})
