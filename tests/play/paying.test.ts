import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { HOUR } from '../../sandbox/server/Clock'
import { copyBookOf } from '../../sandbox/server/features/copies/CopyBook'
import { priceOf } from '../../sandbox/server/features/copies/prices'
import { duelsOf } from '../../sandbox/server/features/duels'
import { countMoney, type Money } from '../../sandbox/server/money'
import type { ActivePlayer } from '../../sandbox/server/Player'
import type { Role } from '../../sandbox/server/Role'
import { findItemRow, rowsOf } from '../../sandbox/server/rows'
import { gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { CopyTemplateInfo } from '../../src/data/templates/CopyTemplateList'
import type { Node } from '../../src/engine/Node'
import { PROBE } from '../../src/net/Requests'
import { NumberPanel } from '../../src/ui/common/NumberPanel'
import { Alert } from '../../src/ui/layers/Alert'
import { describeButton, kindOf, listAllButtons, listButtons, listTabs } from '../support/buttons'
import { delayMessages } from '../support/connectionDelay'
import { FaultReport } from '../support/FaultReport'
import { Finger } from '../support/Finger'
import { AUTOMATIC_REQUESTS, filterRequests, nameRequest } from '../support/filterRequests'
import { findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { holdAnswers } from '../support/holdAnswers'
import { keepBotsAway } from '../support/keepBotsAway'
import { muteLog } from '../support/muteLog'
import { openPage, type Page } from '../support/openPage'
import { closeAll, describePanel, listPanels } from '../support/panelEntries'
import { readScreen } from '../support/readScreen'

/** Frames until an opened window has its answers, and until a press shows its effect. */
const SETTLING_FRAMES = 30
const PRESS_FRAMES = 10
/** The most questions that follow a press: a keypad and a confirmation, with one to spare. */
const MAX_QUESTIONS = 3
/**
 * Delays in one direction, in milliseconds. The client takes a connection for broken that does not answer within ten
 * seconds, which the second delay nearly reaches.
 */
const DELAYS_MS = [250, 4900]
const ROLE_NAME = '云中鹤'

const MONEY_KINDS: readonly Money[] = ['diamonds', 'boundDiamonds', 'copper', 'honour', 'contribution']

/** There are more than a hundred windows. */
vi.setConfig({ testTimeout: 300_000 })
const ADVICE = `A panel sends a purchase with "sendOnce", and asks the model for the price: see src/ui/README.md.
Test the buttons of src/features/shop alone: FEATURE=shop npx vitest run tests/play/paying.test.ts`

/** Buttons that may cost something again before the answer: each press buys one more star. */
const isRepeatable = (button: PageButton) => / upBtn Node$/.test(button.kind)

/** A button on a page of a window, to find it again in a new window. */
interface PageButton extends Page {
  kind: string
  /** Names the button, its page and its source folder in the report of a fault. */
  place: string
}

let game: Game
let faults: FaultReport
/** The role that pays, also while a button has logged it out. */
let role: Role

beforeEach(() => {
  faults = new FaultReport()
  muteLog()
  keepBotsAway()
})

afterEach(() => game.close())

/** Starts the client and enters the world. The role can be prepared on the server before. */
async function start(prepare = (_role: Role) => {}) {
  game = await Game.start()
  role = [...game.world.roles.values()].find(({ self }) => self.nick === ROLE_NAME)!
  prepare(role)
  await game.enter(ROLE_NAME)
  await game.step(SETTLING_FRAMES)
}

const getPlayer = () => game.world.activePlayers()[0] as ActivePlayer | undefined

/** Whether a button has led the player to another map, out of his club, or out of the game. */
function hasLeft() {
  const player = getPlayer()
  return player?.hero.zone?.map.mapId !== maps.city.id || player.role.self.clubId === 0
}

// ---- money and items

const countDiamonds = () => countMoney(role, 'anyDiamonds')

/** Counts money by its kind, and items by their names. */
function countWealth() {
  const wealth = new Map<string, number>(MONEY_KINDS.map(kind => [kind, countMoney(role, kind)]))
  for (const { templateId, count } of role.inventory.listAll()) {
    const name = `${findItemRow(templateId)?.name} (${templateId})`
    wealth.set(name, (wealth.get(name) ?? 0) + count)
  }
  return wealth
}

/** Lists what the player has spent since the count, such as "60 diamonds". */
function listSpent(before: ReturnType<typeof countWealth>) {
  const now = countWealth()
  return [...before].flatMap(([name, count]) => {
    const spent = count - (now.get(name) ?? 0)
    return spent > 0 ? [`${spent} ${name}`] : []
  })
}

// ---- buttons

/** Opens the button's window anew. Returns the first button of this kind in it. */
async function findInNewWindow(button: PageButton) {
  const view = await openPage(game, button, SETTLING_FRAMES)
  return view && listButtons(view).find(node => kindOf(node) === button.kind)
}

/** Presses a button and confirms all questions. Returns the texts of the button and of the questions. */
async function press(node: Node) {
  const texts = readScreen(node)
  new Finger().press(node)
  await game.step(PRESS_FRAMES)
  for (let i = 0; i < MAX_QUESTIONS; i++) {
    const confirmButton = findConfirmButton()
    if (!confirmButton) break
    texts.push(...readScreen(confirmButton.parent!))
    new Finger().press(confirmButton)
    await game.step(PRESS_FRAMES)
  }
  return texts.map(({ text }) => text)
}

/** Finds the button that confirms the open question or the number on the keypad. */
function findConfirmButton() {
  const question = findNode(game.scene, node => node instanceof Alert)
  const keypad = findNode(game.scene, node => node instanceof NumberPanel)
  return question?.getChildByName('btn1__1') ?? keypad?.getChildByName('buyBtn')
}

/**
 * Visits every button of every page, each in a newly opened window. Starts again when a button has led the player away.
 */
async function* visitButtons(startGame: () => Promise<unknown>, list = listButtons) {
  await startGame()
  for (const panel of listPanels()) {
    for (let tab = 0, tabCount = 1; tab < tabCount; tab++) {
      for (let index = 0, hasButton = true; hasButton; index++) {
        const view = await openPage(game, { panel, tab }, SETTLING_FRAMES)
        if (view) tabCount = Math.max(1, listTabs(view).length)
        const node = view ? list(view)[index] : undefined
        hasButton = node !== undefined
        if (node) {
          const place = `${describeButton(node)} on page ${tab + 1} of ${describePanel(panel)}`
          yield { button: { panel, tab, kind: kindOf(node), place }, node }
        }
        if (hasLeft()) await startGame()
        closeAll(panel)
        await game.step(PRESS_FRAMES)
      }
    }
  }
}

// ---- buttons that sell

interface PaymentCheck {
  /** The buttons that cost money or items. */
  sellers: PageButton[]
  faults: FaultReport
}

let paymentCheck: Promise<PaymentCheck> | undefined

/** Several tests need the result, but the check takes long, so it runs only once. */
const checkPayments = () => (paymentCheck ??= buyEverythingTwice())

async function buyEverythingTwice() {
  const check: PaymentCheck = { sellers: [], faults: new FaultReport() }
  for await (const { button, node } of visitButtons(start)) {
    const isSeller = await buyTwice(check, button, node)
    if (isSeller || hasLeft()) continue
    // The first use of a day may be free.
    closeAll(button.panel)
    const sameButton = await findInNewWindow(button)
    if (sameButton) await buyTwice(check, button, sameButton)
  }
  return check
}

/**
 * Presses a button while the answers are held back. If that costs something, the button is pressed again in a newly
 * opened window, where it must cost nothing more. Returns whether the button costs something.
 */
async function buyTwice(check: PaymentCheck, button: PageButton, node: Node) {
  const player = getPlayer()!
  const releaseAnswers = holdAnswers(player, ProtocolCodes.SYS_MESS)
  const before = countWealth()
  await press(node)
  const isSeller = !hasLeft() && listSpent(before).length > 0
  if (isSeller) {
    check.sellers.push(button)
    const afterFirstPress = countWealth()
    closeAll(button.panel)
    // A tip about something else must not count as the answer.
    player.tip('你已被请出队伍')
    await game.step(SETTLING_FRAMES + PRESS_FRAMES)
    const sameButton = await findInNewWindow(button)
    if (sameButton) await press(sameButton)
    const spentAgain = hasLeft() ? [] : listSpent(afterFirstPress)
    if (spentAgain.length > 0 && !isRepeatable(button))
      check.faults.add(button.place, `costs ${spentAgain} again before the answer to the first press`)
  }
  releaseAnswers()
  await game.step(PRESS_FRAMES)
  return isSeller
}

test('a window that is reopened before the answer has come does not sell twice', async () => {
  const check = await checkPayments()
  expect(check.sellers, 'the buttons that cost something').not.toEqual([])
  check.faults.expectNone(ADVICE)
})

// ---- late and missing answers

/**
 * Presses a button in one row of a newly opened window. Returns the numbers that the player has read, or null if there
 * is no such row.
 */
async function pressRow(button: PageButton, row: number) {
  const view = await openPage(game, button, SETTLING_FRAMES)
  const node = view && listAllButtons(view).filter(each => kindOf(each) === button.kind)[row]
  const texts = node ? await press(node) : null
  closeAll(button.panel)
  return texts?.flatMap(text => text.match(/\d+/g) ?? []).map(Number) ?? null
}

/**
 * Presses a button in one row, and again in a new window shortly before the answer comes. Together that may cost only
 * what the player has read. Returns false if there is no such row.
 */
async function pressRowTwice(button: PageButton, row: number, answerFrames: number) {
  const before = countDiamonds()
  const firstNumbers = await pressRow(button, row)
  await game.step(Math.max(0, answerFrames - 4 * SETTLING_FRAMES))
  const secondNumbers = await pressRow(button, row)
  await game.step(answerFrames)
  const spent = before - countDiamonds()
  // The second press may cost something only if the answer to the first one has come in time.
  const hasAnswer = answerFrames <= SETTLING_FRAMES + PRESS_FRAMES
  const firstPrices = [0, ...(firstNumbers ?? [])]
  const secondPrices = [0, ...((hasAnswer && secondNumbers) || [])]
  const isShown = firstPrices.some(first => secondPrices.some(second => first + second === spent))
  if (spent > 0 && !isShown) {
    const shown = `the player has read only ${[firstNumbers, secondNumbers].flat()}`
    faults.add(button.place, `two presses in row ${row + 1} cost ${spent} diamonds, but ${shown}`)
  }
  return firstNumbers !== null
}

test.each(DELAYS_MS)('with a delay of %i ms a press costs what its row shows, and only once', async delay => {
  const { sellers } = await checkPayments()
  const startSlowly = async () => {
    await start()
    delayMessages(delay)
  }
  await startSlowly()
  const answerFrames = Math.ceil((2 * delay * 60) / 1000) + PRESS_FRAMES
  for (const button of sellers) {
    // The answers that the window needs are late, too.
    await openPage(game, button, SETTLING_FRAMES)
    await game.step(answerFrames)
    closeAll(button.panel)
    for (let row = 0, hasRow = true; hasRow; row++) {
      hasRow = await pressRowTwice(button, row, answerFrames)
      if (hasLeft()) await startSlowly()
    }
  }
  faults.expectNone(ADVICE)
})

/**
 * Presses a button in a newly opened window, and returns the codes of its requests. The server receives only those that
 * `isDelivered` accepts.
 */
async function pressAndRecordRequests(button: PageButton, isDelivered: (code: number) => boolean) {
  const codes: number[] = []
  const node = await findInNewWindow(button)
  const endFilter = filterRequests(game, code => {
    if (!AUTOMATIC_REQUESTS.includes(code)) codes.push(code)
    return isDelivered(code)
  })
  if (node) await press(node)
  endFilter()
  closeAll(button.panel)
  await game.step(PRESS_FRAMES)
  return codes
}

test('a button works again when the server has handled its request without an answer', async () => {
  const { sellers } = await checkPayments()
  await start()
  for (const button of sellers) {
    const firstRequests = await pressAndRecordRequests(button, code => code === PROBE)
    const laterRequests = await pressAndRecordRequests(button, () => true)
    if (!firstRequests.some(code => laterRequests.includes(code))) {
      const names = firstRequests.map(nameRequest).join(', ') || 'no request'
      faults.add(button.place, `sends ${names} at the first press, and does not repeat it at the next one`)
    }
    if (hasLeft()) await start()
  }
  faults.expectNone(ADVICE)
})

// ---- outdated prices

/**
 * Starts after midnight, but the client does not know of the new day, because all messages of the server about it are
 * lost.
 */
async function startAfterMidnight() {
  await start()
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
 * Starts when all free entries to copies and all free duels are used up. The answers take a second, so an opened window
 * does not know that yet.
 */
async function startWithNothingFree() {
  await start(role => {
    const book = copyBookOf(role)
    const inAnHour = game.clock.seconds + HOUR
    for (const general of book.generals) general.time = inAnHour
    for (const { id } of rowsOf(CopyTemplateInfo)) {
      while (priceOf(role, id) === 0 && book.countLeft(id) > 0) book.addEntry(id)
    }
    Object.assign(duelsOf(role), { attempts: 0, nextAt: inAnHour })
  })
  delayMessages(500)
}

test.each([
  ['after midnight, while the client does not know of the new day', startAfterMidnight],
  ['with nothing free left, on a slow connection', startWithNothingFree],
])('%s, no button costs more than it shows', async (_when, startGame) => {
  for await (const { button, node } of visitButtons(startGame)) {
    const before = countDiamonds()
    const texts = await press(node)
    await game.step(2 * SETTLING_FRAMES)
    const spent = before - countDiamonds()
    const price = new RegExp(`(?<!\\d)${spent}(?!\\d)`)
    if (spent > 0 && !texts.some(text => price.test(text)))
      faults.add(button.place, `costs ${spent} diamonds, but the player has read only: ${texts.join(' ')}`)
  }
  faults.expectNone(ADVICE)
})

test('a double tap buys nothing in a window that opens under the finger', async () => {
  for await (const { button, node } of visitButtons(start, listAllButtons)) {
    const { x, y } = node.toScene({ x: node.width / 2, y: node.height / 2 })
    const before = countDiamonds()
    const finger = new Finger()
    finger.tap(x, y)
    await game.step(PRESS_FRAMES)
    const afterFirstTap = countDiamonds()
    finger.tap(x, y)
    await game.step(SETTLING_FRAMES)
    // If the first tap has bought something, the button asks no question, and may sell again with the second tap.
    const spent = afterFirstTap === before ? before - countDiamonds() : 0
    if (spent > 0)
      faults.add(
        button.place,
        `the second tap hits a window that has just opened, and costs ${spent} diamonds`,
      )
  }
  faults.expectNone(ADVICE)
})
