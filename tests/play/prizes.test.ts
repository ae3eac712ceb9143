import { afterEach, beforeEach, expect, test } from 'vitest'
import { bossLootByFlag } from '../../sandbox/art/interface/words'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import { give } from '../../sandbox/server/goods'
import type { Gift } from '../../sandbox/server/Inventory'
import { addMoney, countMoney } from '../../sandbox/server/money'
import { deliverProduct } from '../../sandbox/server/payments'
import type { Role } from '../../sandbox/server/Role'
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
import { activateOutfitRequest } from '../../src/features/growth/FashionMessageSender'
import { dailyRechargeRequest, openDaysRewardRequest } from '../../src/features/welfare/openMessages'
import { CharacterInfo } from '../../src/render/CharacterInfo'
import { PlayerCharacterInfo } from '../../src/render/PlayerCharacterInfo'
import { ItemGrid } from '../../src/ui/common/ItemGrid'
import { Buyer, describeGoods, type Goods, listGoods, subtract } from '../support/Buyer'
import { describeButton, listAllButtons } from '../support/buttons'
import { FaultReport } from '../support/FaultReport'
import { Finger } from '../support/Finger'
import { findCell, findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { killMonsters } from '../support/killMonsters'
import { muteLog } from '../support/muteLog'
import { closeAll, describePanel, listPanels } from '../support/panelEntries'
import { readScreen } from '../support/readScreen'

/** The features whose windows give or sell something. */
const FEATURES = ['shop', 'welfare', 'player']
const MAX_PAGES = 8
/** The page of the holiday window with the rewards for payments. */
const RECHARGE_PAGE = 5
const DAYS_PER_WEEK = 7
/** A level at which every outfit can be unlocked. */
const HIGH_LEVEL = 60
/** Frames until the server has answered, and a panel shows it. */
const ANSWER_FRAMES = 5

let game: Game
let faults: FaultReport

beforeEach(async () => {
  faults = new FaultReport()
  muteLog()
  game = await Game.start()
  game.world.calendar.setServerDay(1)
  await game.enter('云中鹤')
})

afterEach(() => game.close())

const nameOf = (templateId: number) => findItemRow(templateId)!.name

const nameAll = (things: readonly Gift[]): Goods =>
  Object.fromEntries(things.map(([id = 0, count = 0]) => [nameOf(id), count]))

interface Page {
  /** The panel with its folder, and the number of the page. */
  name: string
  /** Opens the page anew. */
  open(): Promise<Node | null>
}

/** Opens and returns every page of the windows that give or sell something. */
async function* listPages(): AsyncGenerator<Page> {
  for (const panel of FEATURES.flatMap(listPanels)) {
    const knownPages = new Set<string>()
    for (let page = 0; page < MAX_PAGES; page++) {
      const open = async () => {
        closeAll(panel)
        panel.open()
        facade.dispatcher.tell(EventNames.common_changeTabIndex, page)
        await game.step(ANSWER_FRAMES)
        return panel.findView()
      }
      const view = await open()
      // A window that has no such page shows the last one again.
      const buttonNames = (view ? listAllButtons(view).map(({ name }) => name) : []).join()
      if (view && !knownPages.has(buttonNames))
        yield { name: `page ${page + 1} of ${describePanel(panel)}`, open }
      knownPages.add(buttonNames)
    }
    closeAll(panel)
  }
}

/** The items in the cells of a node, or of the nearest node around it that has cells. */
function findCells(node: Node | null): Gift[] {
  if (!node) return []
  const cells = listCells(node)
  return cells.length > 0 ? cells : findCells(node.parent)
}

function listCells(node: Node): Gift[] {
  const item = node instanceof ItemGrid && node.getInfo()
  if (!item) return node.children.flatMap(listCells)
  const [count] = readScreen(node).filter(({ text }) => text !== '')
  return [[item.templateId, Number.parseInt(count?.text ?? '1', 10)]]
}

function addBuyer() {
  const name = `买家${game.world.nextId()}`
  return new Buyer(game.world, game.world.addRole(name, HOME_SERVER, name, 1, HIGH_LEVEL))
}

// ---- gifts

/**
 * Whether the player has gained items that the cells show, and as many as they show. A multiple is correct as well,
 * since ten draws can bring the same prize twice.
 */
function isAsShown(gain: Goods, cells: readonly Gift[]) {
  const listShownCounts = (name: string) =>
    cells.filter(([id = 0]) => nameOf(id) === name).map(([, count = 0]) => count)
  const shownGains = Object.entries(gain).filter(([name]) => listShownCounts(name).length > 0)
  return (
    shownGains.length > 0 &&
    shownGains.every(([name, count]) => listShownCounts(name).some(shown => count % shown === 0))
  )
}

/** Presses a button, and returns the items of which the player has more afterwards. */
async function pressForGain(button: Node, role: Role): Promise<Goods> {
  const before = listGoods(role)
  new Finger().press(button)
  await game.step(ANSWER_FRAMES)
  stopFighting()
  const change = Object.entries(subtract(listGoods(role), before))
  return Object.fromEntries(change.filter(([, count]) => count > 0))
}

/** Stops the walk and the automatic fighting that some buttons start, because monsters would drop other items. */
function stopFighting() {
  facade.dispatcher.tell(EventNames.trigger_walkStop)
  facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
}

test('every gift is shown beside the button that gives it', async () => {
  const { role } = game.world.activePlayers()[0]!
  for (const product of rowsOf(PayTemplateInfo)) if (!product.isGift) deliverProduct(role, product)
  let giftCount = 0
  for await (const page of listPages()) {
    for (let index = 0; ; index++) {
      const view = await page.open()
      const button = view && listAllButtons(view)[index]
      if (!button) break
      const cells = findCells(button)
      const gain = await pressForGain(button, role)
      if (Object.keys(gain).length === 0) continue
      giftCount++
      if (isAsShown(gain, cells)) continue
      const shown = describeGoods(nameAll(cells))
      faults.add(
        `${describeButton(button)} on ${page.name}`,
        `gives ${describeGoods(gain)}, but shows ${shown}`,
      )
    }
  }
  expect(giftCount, 'the buttons that give something').toBeGreaterThan(15)
  faults.expectNone('The gifts are in sandbox/content/templates.')
})

// ---- bosses

/** Beats a boss with a role of the same immortal rank as the player, for whom the card was made. Returns the loot. */
function beatBoss(buyer: Buyer, copyId: number) {
  buyer.role.self.xianwei = gameData.selfPlayerInfo!.xianwei
  buyer.arrive()
  return buyer.gainBy(() => {
    buyer.post(enterCopyRequest, { copyId, mission: 1 })
    buyer.arrive()
    // The first wave is the guards, the second one the boss.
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
    .map(flag => (flag instanceof Sprite && bossLootByFlag.get(flag.getSpriteFrame()!.name)) || '')
    .filter(word => word && equipment.some(({ name }) => name.startsWith(word)))
}

test('a personal boss drops what its card shows, on every day and for every rank', async () => {
  const { copyTemplateList } = gameData.allTemplates
  const beatenCopies = new Set<number>()
  for (let day = 1; day <= 2; day++) {
    await game.openTab(PanelTabType.boss_person)
    await game.step(ANSWER_FRAMES)
    for (const [index, copyId] of gameData.bossItemList.personBossCopyList.entries()) {
      const card = findCell(game.find('listView'), index)!
      const { name, missions } = copyTemplateList.getCopy(copyId)!
      const place = `${name} (copy ${copyId}) on day ${day}`
      const loot = Object.keys(beatBoss(addBuyer(), copyId)).sort().join()
      const shownLoot = Object.keys(nameAll(findCells(card)))
        .sort()
        .join()
      if (loot !== shownLoot) faults.add(place, `drops ${loot}, but its card shows ${shownLoot}`)
      for (const word of listPromises(card)) {
        for (const { id, awards } of missions) {
          const names = awards[0]!.map(([id]) => nameOf(id!))
          if (!names.some(each => each.startsWith(word)))
            faults.add(place, `its card promises ${word}, but level ${id} has only ${names}`)
        }
      }
      beatenCopies.add(copyId)
    }
    facade.layerManager.uiPanelContainer!.close()
    await game.skip(24)
  }
  expect(beatenCopies).toEqual(new Set(copyTemplateList.WORLDBOSSPERSON_IDLIST))
  faults.expectNone('The loot and the cards are in sandbox/content/templates/copy.')
})

// ---- figures

const pictureOf = (info: CharacterInfo) => info.getLayerPaths(AnimaTypeTable.stand).picPaths[0]

/** Lists the figures in a view that are no players, with their pictures. */
function listFigures(node: Node): { node: Node; picture: string }[] {
  const info: unknown = Reflect.get(node, 'info')
  const picture = info instanceof CharacterInfo && !(info instanceof PlayerCharacterInfo) && pictureOf(info)
  return [...(picture ? [{ node, picture }] : []), ...node.children.flatMap(listFigures)]
}

/** Unlocks the outfit or companion with this picture. Returns false if the player's items are not enough. */
function unlock(buyer: Buyer, picture: string) {
  const skins = rowsOf(FashionTemplateInfo).filter(
    ({ figureId }) => pictureOf(facade.getCharacterInfo(figureId, AnimaTypeTable.stand)) === picture,
  )
  for (const { type, templateId } of skins) buyer.post(activateOutfitRequest, { type, templateId })
  return skins.some(({ templateId }) => wardrobeOf(buyer.role).has(templateId))
}

test('an outfit or companion that is shown beside gifts can be unlocked with these gifts', async () => {
  const seen = new Set<string>()
  for await (const { name, open } of listPages()) {
    for (const { node, picture } of listFigures((await open())!)) {
      const gifts = findCells(node)
      if (gifts.length === 0) continue
      seen.add(`${picture} on ${name}`)
      const buyer = addBuyer()
      give(buyer.player, gifts)
      buyer.openBoxes()
      if (!unlock(buyer, picture))
        faults.add(name, `figure ${picture} cannot be unlocked with ${describeGoods(nameAll(gifts))}`)
      buyer.leave()
    }
  }
  expect(seen.size, 'the figures that are shown beside gifts').toBe(4)
  faults.expectNone('The figures and what unlocks them are in sandbox/content/fashions.ts.')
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

test('a payment unlocks the outfit or companion beside its price, with the promised combat power', async () => {
  for (let day = 1; day <= DAYS_PER_WEEK + 1; day++) {
    await game.openTab(PanelTabType.holiday, RECHARGE_PAGE)
    await game.step(ANSWER_FRAMES)
    const page = facade.layerManager.uiPanelContainer!.getCurrentPanel()!
    const find = (name: string) => findNode(page, node => node.name === name)!
    const readNumber = (name: string) => Number(String(Reflect.get(find(name), 'text')).match(/\d+/))
    for (const slot of [1, 2, 3]) {
      const price = readNumber(`priceLabel${slot}`)
      const place = `the offer for ${price} yuan on day ${day}`
      const buyer = addBuyer()
      const combatBefore = buyer.role.self.combat
      payAtLeast(buyer, price)
      claimRewards(buyer)
      for (const { picture } of listFigures(find(`layer${slot}`)))
        if (!unlock(buyer, picture)) faults.add(place, `its rewards do not unlock the figure ${picture}`)
      buyer.upgradeEverything()
      const gain = buyer.role.self.combat - combatBefore
      const promisedGain = readNumber(`fight${slot}`)
      if (!(gain >= promisedGain))
        faults.add(place, `raises the combat power by ${gain}, but ${promisedGain} are promised`)
      buyer.leave()
    }
    facade.layerManager.uiPanelContainer!.close()
    await game.skip(24)
  }
  faults.expectNone('The rewards are in sandbox/content/templates/welfare/dailyRecharge.ts.')
})
