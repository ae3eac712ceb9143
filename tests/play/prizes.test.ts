import { afterEach, beforeEach, expect, test } from 'vitest'
import { bossTips } from '../../sandbox/art/interface/words'
import { give } from '../../sandbox/server/goods'
import type { Gift } from '../../sandbox/server/Inventory'
import { addMoney, countMoney } from '../../sandbox/server/money'
import { handOver } from '../../sandbox/server/payments'
import { findItemRow, rowsOf } from '../../sandbox/server/rows'
import { wardrobeOf } from '../../sandbox/server/wardrobe'
import { facade, gameData } from '../../src/core/roots'
import { AnimaTypeTable } from '../../src/data/AnimaTypeTable'
import { CategoryType } from '../../src/data/CategoryType'
import { EventNames } from '../../src/data/EventNames'
import { PanelTabType } from '../../src/data/PanelTabType'
import { DailyFirstRechargeTemplateInfo } from '../../src/data/templates/DailyFirstRechargeTemplateList'
import { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { OpenActivityTemplateInfo } from '../../src/data/templates/OpenActivityTemplateList'
import { PayTemplateInfo } from '../../src/data/templates/PayTemplateList'
import type { Node } from '../../src/engine/Node'
import { Sprite } from '../../src/engine/Sprite'
import { enterCopyRequest } from '../../src/features/copy/copyMessages'
import { activateFashionRequest } from '../../src/features/growth/FashionMessageSender'
import { dailyRechargeRequest, openAwardRequest } from '../../src/features/welfare/openMessages'
import { CharacterInfo } from '../../src/render/CharacterInfo'
import { PlayerCharacterInfo } from '../../src/render/PlayerCharacterInfo'
import { ItemGrid } from '../../src/ui/common/ItemGrid'
import { Buyer, type Goods, listGoods, subtract } from '../support/Buyer'
import { listAllButtons } from '../support/buttons'
import { Finger } from '../support/Finger'
import { findCell, findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { closeAll, listOpenings } from '../support/openings'
import { readScreen } from '../support/readScreen'
import { slay } from '../support/slay'

/** The features whose windows give and sell. */
const OFFERING = ['shop', 'welfare', 'player']
const PAGES = 8
/** Of the holiday's window. */
const RECHARGE_PAGE = 5
const WEEK = 7
/** Old enough for every look. */
const GROWN = 60

let game: Game

beforeEach(async () => {
  game = await Game.start()
  game.world.calendar.openOn(1)
  await game.enter('云中鹤')
})

afterEach(() => game.close())

/** Each page of each window, which can be opened again and again. */
async function* listPages() {
  for (const opening of OFFERING.flatMap(listOpenings)) {
    const known = new Set<string>()
    for (let page = 0; page < PAGES; page++) {
      const open = async () => {
        closeAll(opening)
        opening.open()
        facade.dispatcher.tell(EventNames.common_changeTabIndex, page)
        await game.step(5)
        return opening.find()
      }
      const view = await open()
      const look = view ? listAllButtons(view).map(({ name }) => name) : []
      if (view && !known.has(look.join())) yield { name: `${opening.name}, page ${page + 1}`, open }
      known.add(look.join())
    }
    closeAll(opening)
  }
}

/** What lies in the cells of a node, or of the nearest around it that has some. */
function listCells(node: Node | null): Gift[] {
  const visit = (each: Node): Gift[] => {
    const item = each instanceof ItemGrid && each.getInfo()
    if (!item) return each.children.flatMap(visit)
    const [count] = readScreen(each).filter(({ text }) => text !== '')
    return [[item.templateId, Number.parseInt(count?.text ?? '1', 10)]]
  }
  const cells = node ? visit(node) : []
  return cells.length > 0 || !node ? cells : listCells(node.parent)
}

function addBuyer() {
  const name = `买家${game.world.nextId()}`
  return new Buyer(game.world, game.world.addRole(name, 301, name, 1, GROWN))
}

// ---- gifts

/** Ten draws may bring the same prize twice, but less than what is written on it is a lie. */
function isKept(gain: Goods, cells: readonly Gift[]) {
  const kept = Object.entries(gain).map(([name, count]) => {
    const shown = cells.filter(([id = 0]) => findItemRow(id)!.name === name)
    return shown.length === 0 ? undefined : shown.some(([, each = 0]) => count % each === 0)
  })
  return kept.includes(true) && !kept.includes(false)
}

/** Some buttons lead to the monsters, who leave things of their own. */
function stay() {
  facade.dispatcher.tell(EventNames.trigger_walkStop)
  facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
}

test('whatever a press gives has stood there', async () => {
  const { role } = game.world.playing()[0]!
  for (const product of rowsOf(PayTemplateInfo)) if (!product.isGift) handOver(role, product)
  const gifts: { where: string; gain: Goods; cells: readonly Gift[] }[] = []
  for await (const { name, open } of listPages()) {
    for (let index = 0; ; index++) {
      const view = await open()
      const button = view && listAllButtons(view)[index]
      if (!button) break
      const cells = listCells(button)
      const before = listGoods(role)
      new Finger().press(button)
      await game.step(5)
      stay()
      const change = Object.entries(subtract(listGoods(role), before))
      const gain = Object.fromEntries(change.filter(([, count]) => count > 0))
      if (Object.keys(gain).length > 0) gifts.push({ where: `${name}, ${button.name}`, gain, cells })
    }
  }
  expect(gifts.length).toBeGreaterThan(15)
  expect(gifts.filter(({ gain, cells }) => !isKept(gain, cells))).toEqual([])
})

// ---- bosses

/** Whoever has reached the rank of the player's card wins it. */
function beat(buyer: Buyer, copyId: number) {
  buyer.role.self.xianwei = gameData.selfPlayerInfo!.xianwei
  buyer.arrive()
  return buyer.gainBy(() => {
    buyer.post(enterCopyRequest, { copyId, mission: 1 })
    buyer.arrive()
    // The guards, and then him.
    for (let wave = 0; wave < 2; wave++) slay(buyer.player)
  })
}

/** The words on his card that name a kind of equipment. */
function listPromises(card: Node) {
  const equipment = rowsOf(ItemTemplateInfo).filter(({ categoryId }) =>
    CategoryType.isWaiXingEquip(categoryId),
  )
  const flags = ['tipImg1', 'tipImg2', 'tipImg3'].map(name => findNode(card, node => node.name === name))
  return flags
    .map(flag => (flag instanceof Sprite && bossTips.get(flag.getSpriteFrame()!.name)) || '')
    .filter(word => word && equipment.some(({ name }) => name.startsWith(word)))
}

test('a boss for one player alone leaves what his card shows and says, on every day and for every rank', async () => {
  const { copyTemplateList } = gameData.allTemplates
  const beaten = new Set<number>()
  for (let day = 1; day <= 2; day++) {
    await game.openTab(PanelTabType.boss_person)
    await game.step(5)
    for (const [place, copyId] of gameData.bossItemList.personBossCopyList.entries()) {
      const card = findCell(game.find('listView'), place)!
      const nameAll = (things: readonly (readonly number[])[]) => things.map(([id]) => findItemRow(id!)!.name)
      const gain = Object.keys(beat(addBuyer(), copyId))
      expect.soft(new Set(gain), `card ${place} on day ${day}`).toEqual(new Set(nameAll(listCells(card))))
      const promises = listPromises(card)
      for (const { awards } of copyTemplateList.getCopy(copyId)!.missions) {
        const names = nameAll(awards[0]!)
        const lies = promises.filter(word => !names.some(name => name.startsWith(word)))
        expect.soft(lies, `${names} on card ${place}`).toEqual([])
      }
      beaten.add(copyId)
    }
    facade.layerManager.uiPanelContainer!.close()
    await game.skip(24)
  }
  expect(beaten).toEqual(new Set(copyTemplateList.WORLDBOSSPERSON_IDLIST))
})

// ---- figures

const pictureOf = (info: CharacterInfo) => info.getLayerPaths(AnimaTypeTable.stand).picPaths[0]

/** The figures that are no players: where they stand, and what they look like. */
function listFigures(node: Node): { place: Node; picture: string }[] {
  const info: unknown = Reflect.get(node, 'info')
  const picture = info instanceof CharacterInfo && !(info instanceof PlayerCharacterInfo) && pictureOf(info)
  return [...(picture ? [{ place: node, picture }] : []), ...node.children.flatMap(listFigures)]
}

/** Whether his things are enough to look like it, or to have it beside him. */
function wake(buyer: Buyer, picture: string) {
  const skins = rowsOf(FashionTemplateInfo).filter(
    ({ figureId }) => pictureOf(facade.getCharacterInfo(figureId, AnimaTypeTable.stand)) === picture,
  )
  for (const { type, templateId } of skins) buyer.post(activateFashionRequest, { type, templateId })
  return skins.some(({ templateId }) => wardrobeOf(buyer.role).has(templateId))
}

test('what stands beside gifts can be had with them', async () => {
  const seen = new Map<string, boolean>()
  for await (const { name, open } of listPages()) {
    for (const { place, picture } of listFigures((await open())!)) {
      const gifts = listCells(place)
      if (gifts.length === 0) continue
      const buyer = addBuyer()
      give(buyer.player, gifts)
      buyer.openBoxes()
      seen.set(`${picture} in ${name}`, wake(buyer, picture))
      buyer.leave()
    }
  }
  expect(seen.size).toBe(4)
  expect([...seen].filter(([, canBeHad]) => !canBeHad)).toEqual([])
})

/** As few packs as reach it. */
function payAtLeast({ role }: Buyer, yuan: number) {
  const packs = rowsOf(PayTemplateInfo).filter(({ isDiamonds }) => isDiamonds)
  for (let left = yuan; left > 0; ) {
    const pack = packs.findLast(({ price }) => price <= left) ?? packs[0]!
    handOver(role, pack)
    left -= pack.price
  }
}

/** All that was reached with it, without the diamonds, for which he could buy anything. */
function takeOffers(buyer: Buyer) {
  addMoney(buyer.role, 'anyDiamonds', -countMoney(buyer.role, 'anyDiamonds'))
  for (const { id } of rowsOf(OpenActivityTemplateInfo)) buyer.post(openAwardRequest, { id })
  for (const { condition } of rowsOf(DailyFirstRechargeTemplateInfo)) {
    buyer.post(dailyRechargeRequest, { condition })
  }
  buyer.openBoxes()
}

test('what stands beside a price is there for who pays it, and as strong as it says, on every day', async () => {
  for (let day = 1; day <= WEEK + 1; day++) {
    await game.openTab(PanelTabType.holiday, RECHARGE_PAGE)
    await game.step(5)
    const page = facade.layerManager.uiPanelContainer!.getCurrentPanel()!
    const find = (name: string) => findNode(page, node => node.name === name)!
    const read = (name: string) => Number(String(Reflect.get(find(name), 'text')).match(/\d+/))
    for (const slot of [1, 2, 3]) {
      const price = read(`priceLabel${slot}`)
      const buyer = addBuyer()
      const { combat } = buyer.role.self
      payAtLeast(buyer, price)
      takeOffers(buyer)
      const missing = listFigures(find(`layer${slot}`)).filter(({ picture }) => !wake(buyer, picture))
      expect.soft(missing, `for ${price} yuan on day ${day}`).toEqual([])
      buyer.growStrong()
      expect.soft(buyer.role.self.combat - combat).toBeGreaterThanOrEqual(read(`fight${slot}`))
      buyer.leave()
    }
    facade.layerManager.uiPanelContainer!.close()
    await game.skip(24)
  }
})
