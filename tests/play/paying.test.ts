import { afterEach, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { copyBookOf } from '../../sandbox/server/features/copies/CopyBook'
import { priceOf } from '../../sandbox/server/features/copies/prices'
import { duelsOf } from '../../sandbox/server/features/duels'
import { countMoney, type Money } from '../../sandbox/server/money'
import type { ActivePlayer } from '../../sandbox/server/Player'
import type { Role } from '../../sandbox/server/Role'
import { rowsOf } from '../../sandbox/server/rows'
import { Bot } from '../../sandbox/server/world/Bot'
import { gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { CopyTemplateInfo } from '../../src/data/templates/CopyTemplateList'
import type { Node } from '../../src/engine/Node'
import { readPackets } from '../../src/net/packets'
import { PROBE } from '../../src/net/Requests'
import { NumberPanel } from '../../src/ui/common/NumberPanel'
import { Alert } from '../../src/ui/layers/Alert'
import { listAllButtons, listButtons, listTabs } from '../support/buttons'
import { delayMessages } from '../support/connectionDelay'
import { Finger } from '../support/Finger'
import { findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { holdAnswers } from '../support/holdAnswers'
import { closeAll, listPanels, type PanelEntry } from '../support/panelEntries'
import { readScreen } from '../support/readScreen'

/** Frames until an opened window has its answers, and until a press shows its effect. */
const SETTLING = 30
const PRESSING = 10
/** The most questions that follow a press: a keypad and a confirmation, with one to spare. */
const MAX_QUESTIONS = 3
/**
 * Delays in one direction, in milliseconds. The client takes a connection for broken that does not answer within ten
 * seconds, which the second delay nearly reaches.
 */
const DELAYS = [250, 4900]

const MONEY_KINDS: readonly Money[] = ['diamonds', 'boundDiamonds', 'copper', 'honour', 'contribution']

/** There are about two hundred panels. `FEATURE=shop npx vitest run …` presses only the buttons of one feature. */
vi.setConfig({ testTimeout: 300_000 })

/** Requests that the client sends by itself. */
const SIGNS_OF_LIFE: readonly number[] = [ProtocolCodes.HEARTBEAT, ProtocolCodes.MAP_ROUND_INFO, PROBE]

/** Buttons that may cost something again before the answer: each press buys one more star. */
const REPEATABLE = ['Node upBtn']

/** A button on a page of a window. */
interface Button {
  opening: PanelEntry
  page: number
  name: string
}

let game: Game
/** The role that pays, also while a button has logged it out. */
let role: Role

afterEach(() => game.close())

async function begin(prepare = (_role: Role) => {}) {
  vi.spyOn(Bot.prototype, 'comeHome').mockImplementation(() => {})
  game = await Game.start()
  role = [...game.world.roles.values()].find(({ self }) => self.nick === '云中鹤')!
  prepare(role)
  await game.enter('云中鹤')
  await game.step(SETTLING)
}

const nameOf = (button: Node) => `${button.parent?.constructor.name} ${button.name}`
const getPlayer = () => game.world.activePlayers()[0] as ActivePlayer | undefined

/** Whether a button has led the player to another map, out of his club, or out of the game. */
function isAway() {
  const player = getPlayer()
  return player?.hero.zone?.map.mapId !== maps.city.id || player.role.self.clubId === 0
}

const countDiamonds = () => countMoney(role, 'anyDiamonds')

/** Counts money by its kind, and items by their ids. */
function countWealth() {
  const wealth = new Map<string, number>(MONEY_KINDS.map(purse => [purse, countMoney(role, purse)]))
  for (const { templateId, count } of role.inventory.listAll()) {
    wealth.set(String(templateId), (wealth.get(String(templateId)) ?? 0) + count)
  }
  return wealth
}
type Wealth = ReturnType<typeof countWealth>

function listSpent(before: Wealth, after = countWealth()) {
  const kinds = [...before.keys()].filter(kind => (after.get(kind) ?? 0) < before.get(kind)!)
  return kinds.map(kind => `${before.get(kind)! - (after.get(kind) ?? 0)} ${kind}`)
}

async function open({ opening, page }: Pick<Button, 'opening' | 'page'>) {
  opening.open()
  await game.step(SETTLING)
  const view = opening.findView()
  const tab = view && listTabs(view)[page]
  if (!tab) return view
  new Finger().press(tab)
  await game.step(SETTLING)
  return opening.findView()
}

/** Presses a button and confirms all questions. Returns the texts of the button and of the questions. */
async function press(button: Node) {
  const texts = readScreen(button)
  new Finger().press(button)
  await game.step(PRESSING)
  for (let i = 0; i < MAX_QUESTIONS; i++) {
    const question = findNode(game.scene, node => node instanceof Alert)?.getChildByName('btn1__1')
    const keypad = findNode(game.scene, node => node instanceof NumberPanel)?.getChildByName('buyBtn')
    const confirmButton = question ?? keypad
    if (!confirmButton) break
    texts.push(...readScreen(confirmButton.parent!))
    new Finger().press(confirmButton)
    await game.step(PRESSING)
  }
  return texts.map(({ text }) => text)
}

/**
 * Visits every button of every page, each in a newly opened window. Starts again when a button has led the player away.
 */
async function forEachButton(
  start: () => Promise<unknown>,
  visit: (button: Button, node: Node) => Promise<unknown>,
  list = listButtons,
) {
  await start()
  for (const opening of listPanels()) {
    for (let page = 0, pages = 1; page < pages; page++) {
      for (let index = 0; ; index++) {
        const view = await open({ opening, page })
        if (view) pages = Math.max(1, listTabs(view).length)
        const node = view ? list(view)[index] : undefined
        if (node) await visit({ opening, page, name: nameOf(node) }, node)
        if (isAway()) await start()
        closeAll(opening)
        await game.step(PRESSING)
        if (!node) break
      }
    }
  }
}

interface PaymentCheck {
  /** The buttons that cost money or items. */
  sellers: Button[]
  faults: string[]
}

let paymentCheck: Promise<PaymentCheck> | undefined

/** Several tests need the result, but the check takes long, so it runs only once. */
const checkPayments = () => (paymentCheck ??= buyEverythingTwice())

async function buyEverythingTwice() {
  const check: PaymentCheck = { sellers: [], faults: [] }
  await forEachButton(begin, async (button, node) => {
    const isSeller = await buyTwice(check, button, node)
    if (isSeller || isAway()) return
    // The first use of a day may be free.
    closeAll(button.opening)
    const next = await findInNewWindow(button)
    if (next) await buyTwice(check, button, next)
  })
  return check
}

/**
 * Presses a button while the answers are held back. If that costs something, the button is pressed again in a newly
 * opened window, where it must cost nothing more. Returns whether the button costs something.
 */
async function buyTwice({ sellers, faults }: PaymentCheck, button: Button, node: Node) {
  const player = getPlayer()!
  const releaseAnswers = holdAnswers(player, ProtocolCodes.SYS_MESS)
  const before = countWealth()
  await press(node)
  const isSeller = !isAway() && listSpent(before).length > 0
  if (isSeller) {
    sellers.push(button)
    const afterFirstPress = countWealth()
    closeAll(button.opening)
    // A tip about something else must not count as the answer.
    player.tip('你已被请出队伍')
    await game.step(SETTLING + PRESSING)
    const again = await findInNewWindow(button)
    if (again) await press(again)
    if (!isAway() && listSpent(afterFirstPress).length > 0)
      faults.push(`${button.name} costs ${listSpent(afterFirstPress)} again`)
  }
  releaseAnswers()
  await game.step(PRESSING)
  return isSeller
}

async function findInNewWindow(button: Button) {
  const view = await open(button)
  return view && listButtons(view).find(node => nameOf(node) === button.name)
}

test('a window that is reopened before the answer has come does not sell twice', async () => {
  const { sellers, faults } = await checkPayments()
  expect(sellers).not.toEqual([])
  expect(faults.filter(fault => !REPEATABLE.some(name => fault.startsWith(name)))).toEqual([])
})

test.each(DELAYS)('with a delay of %i ms a press costs what its row shows, and only once', async delay => {
  const { sellers } = await checkPayments()
  const faults: string[] = []
  const start = async () => {
    await begin()
    delayMessages(delay)
  }
  await start()
  const answerDelay = Math.ceil((2 * delay * 60) / 1000) + PRESSING
  for (const button of sellers) {
    // The answers that the window needs are late, too.
    await open(button)
    await game.step(answerDelay)
    closeAll(button.opening)
    for (let row = 0; ; row++) {
      const before = countDiamonds()
      const firstNumbers = await pressRow(button, row)
      // The player gives up waiting shortly before the answer comes.
      await game.step(Math.max(0, answerDelay - 4 * SETTLING))
      const secondNumbers = await pressRow(button, row)
      await game.step(answerDelay)
      const spent = before - countDiamonds()
      // Only when the answer has come in time, the second press may cost something as well.
      const hasAnswer = answerDelay <= SETTLING + PRESSING
      const firstPrices = firstNumbers ? [0, ...firstNumbers] : [0]
      const secondPrices = hasAnswer && secondNumbers ? [0, ...secondNumbers] : [0]
      const isShown = firstPrices.some(first => secondPrices.some(second => first + second === spent))
      if (spent > 0 && !isShown) faults.push(`row ${row} of ${button.name} costs ${spent}`)
      if (isAway()) await start()
      if (!firstNumbers) break
    }
  }
  expect(faults).toEqual([])
})

/**
 * Presses a button in one row of a newly opened window. Returns the numbers that the player has read, or null if there
 * is no such row.
 */
async function pressRow(button: Button, row: number) {
  const view = await open(button)
  const node = view && listAllButtons(view).filter(each => nameOf(each) === button.name)[row]
  const texts = node ? await press(node) : null
  closeAll(button.opening)
  return texts?.flatMap(text => text.match(/\d+/g) ?? []).map(Number) ?? null
}

test('a button works again when the server has handled its request without an answer', async () => {
  const { sellers } = await checkPayments()
  await begin()
  const faults: string[] = []
  for (const button of sellers) {
    const firstRequests = await pressAndListRequests(button, code => code === PROBE)
    const secondRequests = await pressAndListRequests(button, () => true)
    if (!firstRequests.some(code => secondRequests.includes(code))) faults.push(button.name)
    if (isAway()) await begin()
  }
  expect(faults).toEqual([])
})

/**
 * Presses a button in a newly opened window, and returns the codes of its requests. The server receives only those that
 * `isHeard` accepts.
 */
async function pressAndListRequests(button: Button, isHeard: (code: number) => boolean) {
  const codes: number[] = []
  const node = await findInNewWindow(button)
  const { world } = game
  const { receive } = world
  const line = vi.spyOn(world, 'receive').mockImplementation((player, frame) => {
    readPackets(frame, code => {
      codes.push(code)
      if (isHeard(code)) receive.call(world, player, frame)
    })
  })
  if (node) await press(node)
  line.mockRestore()
  closeAll(button.opening)
  await game.step(PRESSING)
  return codes.filter(code => !SIGNS_OF_LIFE.includes(code))
}

/**
 * Begins after midnight, but the client has not heard of the new day: the server's messages about it are lost, and so
 * is the date.
 */
async function beginAfterMidnight() {
  await begin()
  const { serverTime } = gameData
  await game.skip((serverTime.secondsOfDay - serverTime.getZeroPassTime() - 1) / 3600)
  const player = getPlayer()!
  const { send } = player
  let isMidnight = true
  vi.spyOn(player, 'send').mockImplementation((code, ...rest) => {
    if (!isMidnight && code !== ProtocolCodes.SYS_DATE) send.call(player, code, ...rest)
  })
  await game.step(120)
  isMidnight = false
}

/**
 * Begins when all free entries to copies and all free duels are used up. The answers take a second, so an opened window
 * does not know that yet.
 */
async function beginWithNothingFree() {
  await begin(role => {
    const book = copyBookOf(role)
    const nextAt = game.clock.seconds + 3600
    for (const general of book.generals) general.time = nextAt
    for (const { id } of rowsOf(CopyTemplateInfo)) {
      while (priceOf(role, id) === 0 && book.countLeft(id) > 0) book.addEntry(id)
    }
    Object.assign(duelsOf(role), { attempts: 0, nextAt })
  })
  delayMessages(500)
}

test.each([
  ['after midnight, while the client does not know of the new day', beginAfterMidnight],
  ['with nothing free left, on a slow connection', beginWithNothingFree],
])('%s, no button costs more than it shows', async (_when, start) => {
  const faults: string[] = []
  await forEachButton(start, async ({ name }, node) => {
    const before = countDiamonds()
    const texts = await press(node)
    await game.step(2 * SETTLING)
    const spent = before - countDiamonds()
    const price = new RegExp(`(?<!\\d)${spent}(?!\\d)`)
    if (spent > 0 && !texts.some(text => price.test(text))) faults.push(`${name} costs ${spent}`)
  })
  expect(faults).toEqual([])
})

test('a double tap buys nothing in a window that opens under the finger', async () => {
  const faults: string[] = []
  const visit = async ({ name }: Button, node: Node) => {
    const place = node.toScene({ x: node.width / 2, y: node.height / 2 })
    const before = countDiamonds()
    const finger = new Finger()
    finger.tap(place.x, place.y)
    await game.step(PRESSING)
    const afterFirstTap = countDiamonds()
    finger.tap(place.x, place.y)
    await game.step(SETTLING)
    // A button that sells without a question sells with each tap, so only what the second tap alone has bought is a
    // fault.
    if (afterFirstTap === before && countDiamonds() < before)
      faults.push(`${name} costs ${before - countDiamonds()}`)
  }
  await forEachButton(begin, visit, listAllButtons)
  expect(faults).toEqual([])
})
