import { afterEach, beforeEach, expect, test } from 'vitest'
import { bossTips } from '../../sandbox/art/interface/words'
import { give } from '../../sandbox/server/goods'
import type { Gift } from '../../sandbox/server/Inventory'
import { addMoney, countMoney } from '../../sandbox/server/money'
import { deliverProduct } from '../../sandbox/server/payments'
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
import { dailyRechargeRequest, openDaysRewardRequest } from '../../src/features/welfare/openMessages'
import { CharacterInfo } from '../../src/render/CharacterInfo'
import { PlayerCharacterInfo } from '../../src/render/PlayerCharacterInfo'
import { ItemGrid } from '../../src/ui/common/ItemGrid'
import { Buyer, type Goods, listGoods, subtract } from '../support/Buyer'
import { listAllButtons } from '../support/buttons'
import { Finger } from '../support/Finger'
import { findCell, findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { killMonsters } from '../support/killMonsters'
import { closeAll, listPanels } from '../support/panelEntries'
import { readScreen } from '../support/readScreen'

/** The features whose windows give or sell something. */
const FEATURES = ['shop', 'welfare', 'player']
const MAX_PAGES = 8
/** The page of the holiday window with the rewards for payments. */
const RECHARGE_PAGE = 5
/** In days. */
const WEEK = 7
/** A level at which every outfit can be unlocked. */
const HIGH_LEVEL = 60

let game: Game

beforeEach(async () => {
  game = await Game.start()
  game.world.calendar.setServerDay(1)
  await game.enter('云中鹤')
})

afterEach(() => game.close())

/** Lists every page of these windows, with a function that opens it anew. */
async function* listPages() {
  for (const opening of FEATURES.flatMap(listPanels)) {
    const knownPages = new Set<string>()
    for (let page = 0; page < MAX_PAGES; page++) {
      const open = async () => {
        closeAll(opening)
        opening.open()
        facade.dispatcher.tell(EventNames.common_changeTabIndex, page)
        await game.step(5)
        return opening.findView()
      }
      const view = await open()
      const buttonNames = view ? listAllButtons(view).map(({ name }) => name) : []
      if (view && !knownPages.has(buttonNames.join()))
        yield { name: `${opening.name}, page ${page + 1}`, open }
      knownPages.add(buttonNames.join())
    }
    closeAll(opening)
  }
}

/** The items in the cells of a node, or of the nearest node around it that has cells. */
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
  return new Buyer(game.world, game.world.addRole(name, 301, name, 1, HIGH_LEVEL))
}

// ---- gifts

/**
 * Whether the cells show what the player has gained. At least one item must be among them. The count may be a multiple
 * of the shown one, since ten draws can bring the same prize twice.
 */
function isAsShown(gain: Goods, cells: readonly Gift[]) {
  const areCountsRight = Object.entries(gain).map(([name, count]) => {
    const shown = cells.filter(([id = 0]) => findItemRow(id)!.name === name)
    return shown.length === 0 ? undefined : shown.some(([, each = 0]) => count % each === 0)
  })
  return areCountsRight.includes(true) && !areCountsRight.includes(false)
}

/** Stops the walk and the automatic fighting that some buttons start, because monsters would drop other items. */
function stopWalking() {
  facade.dispatcher.tell(EventNames.trigger_walkStop)
  facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
}

test('every gift is shown beside the button that gives it', async () => {
  const { role } = game.world.activePlayers()[0]!
  for (const product of rowsOf(PayTemplateInfo)) if (!product.isGift) deliverProduct(role, product)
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
      stopWalking()
      const change = Object.entries(subtract(listGoods(role), before))
      const gain = Object.fromEntries(change.filter(([, count]) => count > 0))
      if (Object.keys(gain).length > 0) gifts.push({ where: `${name}, ${button.name}`, gain, cells })
    }
  }
  expect(gifts.length).toBeGreaterThan(15)
  expect(gifts.filter(({ gain, cells }) => !isAsShown(gain, cells))).toEqual([])
})

// ---- bosses

/** Beats a boss with a role of the same immortal rank as the player, for whom the card was made. Returns the loot. */
function beatBoss(buyer: Buyer, copyId: number) {
  buyer.role.self.xianwei = gameData.selfPlayerInfo!.xianwei
  buyer.arrive()
  return buyer.gainBy(() => {
    buyer.post(enterCopyRequest, { copyId, mission: 1 })
    buyer.arrive()
    // First the guards, then the boss.
    for (let wave = 0; wave < 2; wave++) killMonsters(buyer.player)
  })
}

/** The words on the boss's card that name a kind of equipment. */
function listPromises(card: Node) {
  const equipment = rowsOf(ItemTemplateInfo).filter(({ categoryId }) =>
    CategoryType.isWaiXingEquip(categoryId),
  )
  const flags = ['tipImg1', 'tipImg2', 'tipImg3'].map(name => findNode(card, node => node.name === name))
  return flags
    .map(flag => (flag instanceof Sprite && bossTips.get(flag.getSpriteFrame()!.name)) || '')
    .filter(word => word && equipment.some(({ name }) => name.startsWith(word)))
}

test('a personal boss drops what its card shows, on every day and for every rank', async () => {
  const { copyTemplateList } = gameData.allTemplates
  const beatenCopies = new Set<number>()
  for (let day = 1; day <= 2; day++) {
    await game.openTab(PanelTabType.boss_person)
    await game.step(5)
    for (const [place, copyId] of gameData.bossItemList.personBossCopyList.entries()) {
      const card = findCell(game.find('listView'), place)!
      const nameAll = (things: readonly (readonly number[])[]) => things.map(([id]) => findItemRow(id!)!.name)
      const gain = Object.keys(beatBoss(addBuyer(), copyId))
      expect.soft(new Set(gain), `card ${place} on day ${day}`).toEqual(new Set(nameAll(listCells(card))))
      const promises = listPromises(card)
      for (const { awards } of copyTemplateList.getCopy(copyId)!.missions) {
        const names = nameAll(awards[0]!)
        const broken = promises.filter(word => !names.some(name => name.startsWith(word)))
        expect.soft(broken, `${names} on card ${place}`).toEqual([])
      }
      beatenCopies.add(copyId)
    }
    facade.layerManager.uiPanelContainer!.close()
    await game.skip(24)
  }
  expect(beatenCopies).toEqual(new Set(copyTemplateList.WORLDBOSSPERSON_IDLIST))
})

// ---- figures

const pictureOf = (info: CharacterInfo) => info.getLayerPaths(AnimaTypeTable.stand).picPaths[0]

/** Lists the figures in a view that are no players, with their pictures. */
function listFigures(node: Node): { place: Node; picture: string }[] {
  const info: unknown = Reflect.get(node, 'info')
  const picture = info instanceof CharacterInfo && !(info instanceof PlayerCharacterInfo) && pictureOf(info)
  return [...(picture ? [{ place: node, picture }] : []), ...node.children.flatMap(listFigures)]
}

/** Unlocks the outfit or companion with this picture. Returns false if the guest's items are not enough. */
function unlock(buyer: Buyer, picture: string) {
  const skins = rowsOf(FashionTemplateInfo).filter(
    ({ figureId }) => pictureOf(facade.getCharacterInfo(figureId, AnimaTypeTable.stand)) === picture,
  )
  for (const { type, templateId } of skins) buyer.post(activateFashionRequest, { type, templateId })
  return skins.some(({ templateId }) => wardrobeOf(buyer.role).has(templateId))
}

test('the figure beside some gifts can be unlocked with them', async () => {
  const seen = new Map<string, boolean>()
  for await (const { name, open } of listPages()) {
    for (const { place, picture } of listFigures((await open())!)) {
      const gifts = listCells(place)
      if (gifts.length === 0) continue
      const buyer = addBuyer()
      give(buyer.player, gifts)
      buyer.openBoxes()
      seen.set(`${picture} in ${name}`, unlock(buyer, picture))
      buyer.leave()
    }
  }
  expect(seen.size).toBe(4)
  expect([...seen].filter(([, isUnlocked]) => !isUnlocked)).toEqual([])
})

/** Buys packs of diamonds for at least this price. */
function payAtLeast({ role }: Buyer, yuan: number) {
  const packs = rowsOf(PayTemplateInfo).filter(({ isDiamonds }) => isDiamonds)
  for (let left = yuan; left > 0; ) {
    const pack = packs.findLast(({ price }) => price <= left) ?? packs[0]!
    deliverProduct(role, pack)
    left -= pack.price
  }
}

/** Claims all rewards for the payments. The diamonds themselves are taken away, since they could buy anything. */
function claimRewards(buyer: Buyer) {
  addMoney(buyer.role, 'anyDiamonds', -countMoney(buyer.role, 'anyDiamonds'))
  for (const { id } of rowsOf(OpenActivityTemplateInfo)) buyer.post(openDaysRewardRequest, { id })
  for (const { condition } of rowsOf(DailyFirstRechargeTemplateInfo)) {
    buyer.post(dailyRechargeRequest, { condition })
  }
  buyer.openBoxes()
}

test('a payment unlocks the figure beside its price, with the promised combat power', async () => {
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
      claimRewards(buyer)
      const missing = listFigures(find(`layer${slot}`)).filter(({ picture }) => !unlock(buyer, picture))
      expect.soft(missing, `for ${price} yuan on day ${day}`).toEqual([])
      buyer.growStrong()
      expect.soft(buyer.role.self.combat - combat).toBeGreaterThanOrEqual(read(`fight${slot}`))
      buyer.leave()
    }
    facade.layerManager.uiPanelContainer!.close()
    await game.skip(24)
  }
})
