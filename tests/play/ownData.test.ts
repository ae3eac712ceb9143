import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import { equipId, items } from '../../sandbox/content/ids'
import { give } from '../../sandbox/server/goods'
import { gainExperience } from '../../sandbox/server/growth'
import type { Playing } from '../../sandbox/server/Player'
import { experienceOf } from '../../sandbox/server/rows'
import { facade, gameData } from '../../src/core/roots'
import { CategoryType } from '../../src/data/CategoryType'
import { RollPropertyInfo } from '../../src/data/RollPropertyInfo'
import type { Node } from '../../src/engine/Node'
import { DayScoreRecord, RolledSlotRecord } from '../../src/features/player/PlayerRecords'
import { addFriendRequest } from '../../src/features/social/friendMessages'
import { filled } from '../../src/net/wire'
import { listButtons } from '../support/buttons'
import { chatLines } from '../support/chatLines'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { closeAll, listOpenings } from '../support/openings'
import { recharge } from '../support/recharge'

const SHOES = equipId(CategoryType.SHOES, 1)
const BETTER_SHOES = equipId(CategoryType.SHOES, 2)
const COPPER = 3
const PERSONAL = 7
const FIRST_TITLE = 701
const STRANGE_TITLE = 702

let game: Game
/** The player as the server sees him. */
let player: Playing

beforeEach(async () => {
  game = await Game.start()
  player = await game.enter()
  await game.step(40)
})

afterEach(() => game.close())

const skills = () => [...gameData.skillItemList.skillList.values()].map(({ id, level }) => [id, level])

/** What the client knows of the player is what the server knows of him. */
function expectSame() {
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

const held = (templateId: number) => gameData.itemInfoList.getItemInfoByTempId(templateId)!
const copper = () => gameData.selfPlayerInfo!.moneyInfo.getMoneyCountByType(COPPER)!

test('a new player knows what the server knows', () => {
  expectSame()
  expect(skills()).toEqual([
    [3101, 1],
    [4111, 1],
  ])
  expect(gameData.itemInfoList.getBodyEquipByType(CategoryType.WEAPON)?.getName()).toBe('青竹剑')
})

/** The scene tells of new levels while one plays; a new login does, too. */
async function comeBackAt(level: number) {
  gainExperience(player, experienceOf(level) - player.role.self.exp)
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  player = await game.enter()
  await game.step(40)
}

test('an old player finds everything again', async () => {
  give(player, [
    [items.strengthStone, 2500],
    [BETTER_SHOES, 2],
    [items.diamond, 700],
  ])
  await game.step(40)
  expectSame()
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
  expectSame()
  expect(gameData.selfPlayerInfo!.level).toBe(34)
  expect(skills()).toHaveLength(5)
})

describe('items', () => {
  const findWorn = () => gameData.itemInfoList.getBodyEquipByType(CategoryType.SHOES)

  /** A newcomer's put themselves on. */
  beforeEach(() => game.until('the shoes on his feet', findWorn))

  test('are taken off and put on, and make stronger', async () => {
    const { combat } = gameData.selfPlayerInfo!
    const shoes = held(SHOES)
    const move = async () => {
      // In haste.
      const { bagType } = shoes
      for (let i = 0; i < 2; i++) facade.selfDataMessageSender.sendMoveEquip(bagType, shoes.id)
      await game.step(10)
    }
    await move()
    expect(findWorn()).toBeUndefined()
    expect(gameData.selfPlayerInfo!.combat).toBeLessThan(combat)
    expectSame()
    await move()
    expect(findWorn()).toBe(shoes)
    expect(gameData.selfPlayerInfo!.combat).toBe(combat)
  })

  test('better ones melt into those that are worn', async () => {
    await comeBackAt(20)
    const shoes = held(SHOES)
    give(player, [[BETTER_SHOES, 1]])
    await game.step(10)
    facade.selfDataMessageSender.sendEquipFusion(held(BETTER_SHOES).id)
    await game.step(10)
    expect([shoes.getName(), shoes.bagType]).toEqual(['玄玉云履', 4])
    expect(gameData.itemInfoList.getCountByTempId(SHOES)).toBe(0)
    expectSame()
  })

  test('boxes are opened, the rest is sold', async () => {
    const lines = chatLines()
    const before = copper()
    facade.itemTester.useItem(held(items.woodenBox))
    await game.step(10)
    expect(held(items.woodenBox)).toBeUndefined()
    expect(copper()).toBe(before + 500)
    expect(lines).toContain('获得[0x9B0DB4]强化石 x2[-]')
    facade.itemTester.sellItem(held(items.healingPotion))
    await game.step(10)
    expect(copper()).toBe(before + 500 + 13 * 50)
    expectSame()
  })

  test('that a player has not, or not so many of, bring him nothing', async () => {
    const before = copper()
    const potion = held(items.healingPotion)
    const { selfDataMessageSender } = facade
    selfDataMessageSender.sendSellItem(potion.id, potion.bagType, 11)
    selfDataMessageSender.sendSellItem(potion.id, potion.bagType, -5)
    selfDataMessageSender.sendSellItem(9999, 1, 1)
    await game.step(10)
    expect([copper(), potion.count]).toEqual([before, 10])
  })
})

test('an own title is taken off and worn, another is not', async () => {
  const { selfDataMessageSender } = facade
  const worn: number[] = [gameData.titleList.currentTitleId]
  for (const title of [0, STRANGE_TITLE, FIRST_TITLE]) {
    selfDataMessageSender.sendTitleChange(PERSONAL, title)
    await game.step(10)
    worn.push(gameData.titleList.currentTitleId)
  }
  expect(worn).toEqual([FIRST_TITLE, 0, 0, FIRST_TITLE])
})

/** What the client keeps of a session, by the way to it. Tables are for all, and the map tells its people anew. */
function listKnown() {
  const known: Record<string, unknown> = {}
  const seen = new Set<unknown>()
  const read = (value: unknown, place: string) => {
    if (typeof value !== 'object' || value === null) {
      known[place] = value
      return
    }
    if (seen.has(value) || /Template|SceneInfo|EffectQueue/.test(value.constructor.name)) return
    seen.add(value)
    const parts = value instanceof Map || value instanceof Set ? value.entries() : Object.entries(value)
    for (const [key, part] of parts) if (key !== 'listeners') read(part, `${place}.${key}`)
  }
  const models: readonly object[] = [...Reflect.get(gameData, 'kept'), gameData.selfPlayerInfo]
  for (const model of models) read(model, model.constructor.name)
  for (const place of Object.keys(known)) if (OF_NOBODY.test(place)) delete known[place]
  return known
}

/** Due some time after each login, counted, chosen for the phone, and hidden until the next one is looked at. */
const OF_NOBODY = /onlineAward_time|CopyInfo.visit|isAutoVoice|LookInfo.playerInfo/

/** Whatever he can open and press, but for the ways out of the game. */
async function tryEverything() {
  for (const opening of listOpenings().filter(({ name }) => name !== 'SettingPanel')) {
    let button: Node | undefined
    for (let index = 0; index === 0 || button; index++) {
      opening.open()
      await game.step(12)
      const view = opening.find()
      button = view ? listButtons(view)[index] : undefined
      if (button) new Finger().press(button)
      await game.step(12)
      closeAll(opening)
    }
  }
}

test('who plays after somebody else knows nothing of him', async () => {
  const known = []
  for (const name of ['青云', '云中鹤', '青云']) {
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    player = (await game.enter(name)) as Playing
    if (name === '云中鹤') {
      recharge(player, 98)
      const stranger = game.addGuest('旁人')
      stranger.post(addFriendRequest, { serverId: 301, nick: name, flag: 0 })
      stranger.leave()
      await tryEverything()
    }
    await game.step(400)
    known.push(listKnown())
  }
  expect(known[2]).toEqual(known[0])
})
