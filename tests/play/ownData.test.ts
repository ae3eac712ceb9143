import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import { equipId, items } from '../../sandbox/content/ids'
import { give } from '../../sandbox/server/goods'
import { gainExperience } from '../../sandbox/server/growth'
import type { ActivePlayer } from '../../sandbox/server/Player'
import { experienceOf } from '../../sandbox/server/rows'
import { facade, gameData } from '../../src/core/roots'
import { CategoryType } from '../../src/data/CategoryType'
import { RollPropertyInfo } from '../../src/data/RollPropertyInfo'
import type { Node } from '../../src/engine/Node'
import { DayScoreRecord, RolledSlotRecord } from '../../src/features/player/PlayerRecords'
import { addFriendRequest } from '../../src/features/social/friendMessages'
import { filled } from '../../src/net/wire'
import { Money } from '../../src/ui/common/pay'
import { listButtons } from '../support/buttons'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { closeAll, listPanels } from '../support/panelEntries'
import { recharge } from '../support/recharge'
import { recordChat } from '../support/recordChat'

const SHOES = equipId(CategoryType.SHOES, 1)
const BETTER_SHOES = equipId(CategoryType.SHOES, 2)
/** The type of personal titles, and the id of the first one. Other types are for events and ranks. */
const PERSONAL = 7
const FIRST_TITLE = 701
/** A title that a new player does not have. */
const STRANGE_TITLE = 702

let game: Game
/** The player as the server sees him. */
let player: ActivePlayer

beforeEach(async () => {
  game = await Game.start()
  player = await game.enter()
  await game.step(40)
})

afterEach(() => game.close())

const listSkills = () => [...gameData.skillItemList.skillList.values()].map(({ id, level }) => [id, level])

/** The client must know the same about the player as the server. */
function expectSameData() {
  const { itemInfoList, titleList } = gameData
  const { characterInfo, moneyInfo, ...own } = gameData.selfPlayerInfo!
  const { id, createTime, levelUpTime, self, inventory, titles, titleId } = player.role
  const { styles, money, properties, ...fields } = self
  const times = { createRoleTime: createTime * 1000, levelUpTime: levelUpTime * 1000 }
  expect(own).toMatchObject({ ...fields, ...properties, ...times, userId: id })
  expect(characterInfo.getStyleList()).toEqual(styles)
  expect(moneyInfo.list).toEqual(money.amounts)
  expect([...moneyInfo.chongZhiScore]).toEqual(money.chongZhiScore.map(({ day, score }) => [day, score]))

  const items = inventory.listAll().map(({ rollPropertys, vaildDate, ...item }) => ({
    ...item,
    vaildDate: vaildDate * 1000,
    rollProperty: new Map(rollPropertys.map(({ slot, property }) => [slot, property])),
  }))
  expect([...itemInfoList.list.values()]).toMatchObject(items)
  expect(itemInfoList.bagTypeList.map(bag => bag.map(item => item.id).toSorted())).toEqual(
    [0, 1, 2, 3, 4].map(bagType => inventory.listBag(bagType).map(item => item.id)),
  )
  expect([...titleList.list.values()].map(title => [title.templateId, title.endTime])).toEqual([...titles])
  expect(titleList.currentTitleId).toBe(titleId)
}

const findItem = (templateId: number) => gameData.itemInfoList.getItemInfoByTempId(templateId)!
const countCopper = () => gameData.selfPlayerInfo!.moneyInfo.getMoneyCountByType(Money.copper)!

test('the client of a new player has the same data as the server', () => {
  expectSameData()
  expect(listSkills()).toEqual([
    [3101, 1],
    [4111, 1],
  ])
  expect(gameData.itemInfoList.getBodyEquipByType(CategoryType.WEAPON)?.getName()).toBe('青竹剑')
})

/** Raises the player's level and logs in again. The client learns of the level by the login. */
async function comeBackAt(level: number) {
  gainExperience(player, experienceOf(level) - player.role.self.exp)
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  player = await game.enter()
  await game.step(40)
}

test('after a new login the client of an old player has the same data as the server', async () => {
  give(player, [
    [items.strengthStone, 2500],
    [BETTER_SHOES, 2],
    [items.diamond, 700],
  ])
  await game.step(40)
  expectSameData()
  const { self, titles, inventory } = player.role
  Object.assign(self, {
    vipLevel: 3,
    xianwei: 2,
    clubId: 2 ** 33,
    clubName: '青云阁',
    clubJob: 1,
    clubLevel: 4,
  })
  Object.assign(self, { pvpMode: 1, pvpChangeDate: 1_900_000_000 })
  self.money.chongZhiScore = [filled(DayScoreRecord, { day: 1, score: 60 })]
  titles.set(STRANGE_TITLE, 1_950_000_000)
  const roll = { slot: 2, property: filled(RollPropertyInfo, { id: 8, star: 3, value: 70, quality: 4 }) }
  Object.assign(inventory.listAll()[0]!, {
    qhLevel: 7,
    isBind: true,
    vaildDate: 1_950_000_000,
    rollPropertys: [filled(RolledSlotRecord, roll)],
  })
  await comeBackAt(34)
  expectSameData()
  expect(gameData.selfPlayerInfo!.level).toBe(34)
  expect(listSkills()).toHaveLength(5)
})

describe('items', () => {
  const findWorn = () => gameData.itemInfoList.getBodyEquipByType(CategoryType.SHOES)

  /** New players put on their first equipment automatically. */
  beforeEach(() => game.until('the shoes on his feet', findWorn))

  test('can be taken off and put on, which changes the combat power', async () => {
    const { combat } = gameData.selfPlayerInfo!
    const shoes = findItem(SHOES)
    const takeOffOrPutOn = async () => {
      // Two quick taps send the request twice.
      const { bagType } = shoes
      for (let i = 0; i < 2; i++) facade.selfDataMessageSender.sendMoveEquip(bagType, shoes.id)
      await game.step(10)
    }
    await takeOffOrPutOn()
    expect(findWorn()).toBeUndefined()
    expect(gameData.selfPlayerInfo!.combat).toBeLessThan(combat)
    expectSameData()
    await takeOffOrPutOn()
    expect(findWorn()).toBe(shoes)
    expect(gameData.selfPlayerInfo!.combat).toBe(combat)
  })

  test('that are better can be fused into those that are worn', async () => {
    await comeBackAt(20)
    const shoes = findItem(SHOES)
    give(player, [[BETTER_SHOES, 1]])
    await game.step(10)
    facade.selfDataMessageSender.sendEquipFusion(findItem(BETTER_SHOES).id)
    await game.step(10)
    expect([shoes.getName(), shoes.bagType]).toEqual(['玄玉云履', 4])
    expect(gameData.itemInfoList.getCountByTempId(SHOES)).toBe(0)
    expectSameData()
  })

  test('can be sold, and boxes can be opened', async () => {
    const lines = recordChat()
    const before = countCopper()
    facade.itemTester.useItem(findItem(items.woodenBox))
    await game.step(10)
    expect(findItem(items.woodenBox)).toBeUndefined()
    expect(countCopper()).toBe(before + 500)
    expect(lines).toContain('获得[0x9B0DB4]强化石 x2[-]')
    facade.itemTester.sellItem(findItem(items.healingPotion))
    await game.step(10)
    expect(countCopper()).toBe(before + 500 + 13 * 50)
    expectSameData()
  })

  test('that the player does not have cannot be sold', async () => {
    const before = countCopper()
    const potion = findItem(items.healingPotion)
    const { selfDataMessageSender } = facade
    selfDataMessageSender.sendSellItem(potion.id, potion.bagType, 11)
    selfDataMessageSender.sendSellItem(potion.id, potion.bagType, -5)
    selfDataMessageSender.sendSellItem(9999, 1, 1)
    await game.step(10)
    expect([countCopper(), potion.count]).toEqual([before, 10])
  })
})

test('the player can take off and wear his own titles, but no others', async () => {
  const { selfDataMessageSender } = facade
  const worn: number[] = [gameData.titleList.currentTitleId]
  for (const title of [0, STRANGE_TITLE, FIRST_TITLE]) {
    selfDataMessageSender.sendTitleChange(PERSONAL, title)
    await game.step(10)
    worn.push(gameData.titleList.currentTitleId)
  }
  expect(worn).toEqual([FIRST_TITLE, 0, 0, FIRST_TITLE])
})

/**
 * Lists all values that the client keeps about the player, by their paths. Template tables are left out, since they are
 * the same for everybody, and so is the scene, which each map fills anew.
 */
function listKeptValues() {
  const kept: Record<string, unknown> = {}
  const seen = new Set<unknown>()
  const read = (value: unknown, path: string) => {
    if (typeof value !== 'object' || value === null) {
      kept[path] = value
      return
    }
    if (seen.has(value) || /Template|SceneInfo|EffectQueue/.test(value.constructor.name)) return
    seen.add(value)
    const parts = value instanceof Map || value instanceof Set ? value.entries() : Object.entries(value)
    for (const [key, part] of parts) if (key !== 'listeners') read(part, `${path}.${key}`)
  }
  const models: readonly object[] = [...Reflect.get(gameData, 'sessionState'), gameData.selfPlayerInfo]
  for (const model of models) read(model, model.constructor.name)
  for (const path of Object.keys(kept)) if (MAY_DIFFER.test(path)) delete kept[path]
  return kept
}

/**
 * Values that may differ: a time that depends on the login, a counter, a setting of the phone, and the player who was
 * looked at last.
 */
const MAY_DIFFER = /onlineAward_time|CopyInfo.entryCount|isAutoVoice|LookInfo.playerInfo/

/** Opens every panel and presses every button, except in the settings, which lead out of the game. */
async function pressEverything() {
  for (const opening of listPanels().filter(({ name }) => name !== 'SettingPanel')) {
    let button: Node | undefined
    for (let index = 0; index === 0 || button; index++) {
      opening.open()
      await game.step(12)
      const view = opening.findView()
      button = view ? listButtons(view)[index] : undefined
      if (button) new Finger().press(button)
      await game.step(12)
      closeAll(opening)
    }
  }
}

test('the client forgets everything about a player when another one logs in', async () => {
  const kept = []
  for (const name of ['青云', '云中鹤', '青云']) {
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    player = (await game.enter(name)) as ActivePlayer
    if (name === '云中鹤') {
      recharge(player, 98)
      const stranger = game.addGuest('旁人')
      stranger.post(addFriendRequest, { serverId: 301, nick: name, flag: 0 })
      stranger.leave()
      await pressEverything()
    }
    await game.step(400)
    kept.push(listKeptValues())
  }
  expect(kept[2]).toEqual(kept[0])
})
