import { afterEach, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { bookOf } from '../../sandbox/server/features/copies/CopyBook'
import { priceOf } from '../../sandbox/server/features/copies/prices'
import { duelsOf } from '../../sandbox/server/features/duels'
import { countMoney, type Money } from '../../sandbox/server/money'
import type { Playing } from '../../sandbox/server/Player'
import type { Role } from '../../sandbox/server/Role'
import { rowsOf } from '../../sandbox/server/rows'
import { Wayfarer } from '../../sandbox/server/world/Wayfarer'
import { gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { CopyTemplateInfo } from '../../src/data/templates/CopyTemplateList'
import type { Node } from '../../src/engine/Node'
import { readPackets } from '../../src/net/packets'
import { QUESTION } from '../../src/net/Requests'
import { NumberPanel } from '../../src/ui/common/NumberPanel'
import { Alert } from '../../src/ui/layers/Alert'
import { listAllButtons, listButtons, listTabs } from '../support/buttons'
import { Finger } from '../support/Finger'
import { findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { holdAnswers } from '../support/holdAnswers'
import { closeAll, listOpenings, type Opening } from '../support/openings'
import { delayLine } from '../support/phoneLine'
import { readScreen } from '../support/readScreen'

/** Frames for what a window asks for, and for what follows a press. */
const SETTLING = 30
const PRESSING = 10
/** A keypad and a question, with one to spare. */
const QUESTIONS = 3
/** Milliseconds that a word takes, there or back. One that is asked whether it lives has ten seconds for both. */
const LINES = [250, 4900]

const PURSES: readonly Money[] = ['diamonds', 'boundDiamonds', 'copper', 'honour', 'contribution']

/** There are some two hundred of them. `FEATURE=shop npx vitest run …` presses what one feature has. */
vi.setConfig({ testTimeout: 300_000 })

/** Sent without a button. */
const SIGNS_OF_LIFE: readonly number[] = [ProtocolCodes.HEARTBEAT, ProtocolCodes.MAP_ROUND_INFO, QUESTION]

/** It asks for one more star with each press. */
const REPEATED = ['Node upBtn']

/** A button on a page of a window. */
interface Button {
  opening: Opening
  page: number
  name: string
}

let game: Game
/** Whoever pays, also when a button has led him away. */
let role: Role

afterEach(() => game.close())

async function begin(prepare = (_role: Role) => {}) {
  vi.spyOn(Wayfarer.prototype, 'comeHome').mockImplementation(() => {})
  game = await Game.start()
  role = [...game.world.roles.values()].find(({ self }) => self.nick === '云中鹤')!
  prepare(role)
  await game.enter('云中鹤')
  await game.step(SETTLING)
}

const nameOf = (button: Node) => `${button.parent?.constructor.name} ${button.name}`
const getPlayer = () => game.world.playing()[0] as Playing | undefined

/** Some buttons lead to another place, out of his club, or out of the game. */
function isAway() {
  const player = getPlayer()
  return player?.hero.zone?.map.mapId !== maps.city.id || player.role.self.clubId === 0
}

const countDiamonds = () => countMoney(role, 'anyDiamonds')

/** Money and things, by their names and ids. */
function countWealth() {
  const wealth = new Map<string, number>(PURSES.map(purse => [purse, countMoney(role, purse)]))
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
  const view = opening.find()
  const tab = view && listTabs(view)[page]
  if (!tab) return view
  new Finger().press(tab)
  await game.step(SETTLING)
  return opening.find()
}

/** As a player does it who says yes to everything; gives what stood on the button and in the questions. */
async function press(button: Node) {
  const read = readScreen(button)
  new Finger().press(button)
  await game.step(PRESSING)
  for (let i = 0; i < QUESTIONS; i++) {
    const question = findNode(game.scene, node => node instanceof Alert)?.getChildByName('btn1__1')
    const keypad = findNode(game.scene, node => node instanceof NumberPanel)?.getChildByName('buyBtn')
    const yes = question ?? keypad
    if (!yes) break
    read.push(...readScreen(yes.parent!))
    new Finger().press(yes)
    await game.step(PRESSING)
  }
  return read.map(({ text }) => text)
}

/** Every button of every page, each in its window opened anew. Whoever was led away begins again. */
async function forEachButton(
  start: () => Promise<unknown>,
  visit: (button: Button, node: Node) => Promise<unknown>,
  list = listButtons,
) {
  await start()
  for (const opening of listOpenings()) {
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

interface Round {
  /** What takes something from the player. */
  sellers: Button[]
  faults: string[]
}
let round: Promise<Round> | undefined

/** Presses everything with late answers, and what has cost something a second time in its window opened anew. */
function payTwice() {
  round ??= (async () => {
    const [sellers, faults]: [Button[], string[]] = [[], []]
    const buy = async (button: Button, node: Node) => {
      const player = getPlayer()!
      const answer = holdAnswers(player, ProtocolCodes.SYS_MESS)
      const before = countWealth()
      await press(node)
      const isSeller = !isAway() && listSpent(before).length > 0
      if (isSeller) {
        sellers.push(button)
        const once = countWealth()
        closeAll(button.opening)
        // It speaks of something else, and is no answer.
        player.tip('你已被请出队伍')
        await game.step(SETTLING + PRESSING)
        const again = await find(button)
        if (again) await press(again)
        if (!isAway() && listSpent(once).length > 0)
          faults.push(`${button.name} costs ${listSpent(once)} again`)
      }
      answer()
      await game.step(PRESSING)
      return isSeller
    }
    await forEachButton(begin, async (button, node) => {
      if ((await buy(button, node)) || isAway()) return
      // The first one of a day may be free.
      closeAll(button.opening)
      const next = await find(button)
      if (next) await buy(button, next)
    })
    return { sellers, faults }
  })()
  return round
}

async function find(button: Button) {
  const view = await open(button)
  return view && listButtons(view).find(node => nameOf(node) === button.name)
}

test('with late answers nobody pays twice from a window that he opens anew', async () => {
  const { sellers, faults } = await payTwice()
  expect(sellers).not.toEqual([])
  expect(faults.filter(fault => !REPEATED.some(name => fault.startsWith(name)))).toEqual([])
})

test.each(LINES)(
  'on a line of %i milliseconds each price that he reads is paid once, in every row',
  async delay => {
    const { sellers } = await payTwice()
    const faults: string[] = []
    const start = async () => {
      await begin()
      delayLine(delay)
    }
    await start()
    const answered = Math.ceil((2 * delay * 60) / 1000) + PRESSING
    for (const button of sellers) {
      // What the window asks for comes late, too.
      await open(button)
      await game.step(answered)
      closeAll(button.opening)
      for (let row = 0; ; row++) {
        const before = countDiamonds()
        const first = await pressRow(button, row)
        // He waits for long, and loses his patience right before the answer.
        await game.step(Math.max(0, answered - 4 * SETTLING))
        const second = await pressRow(button, row)
        await game.step(answered)
        const spent = before - countDiamonds()
        // Before there is an answer he can't buy again.
        const again = answered > SETTLING + PRESSING ? [] : (second ?? [])
        const isRead = [0, ...(first ?? [])].some(one => [0, ...again].some(other => one + other === spent))
        if (spent > 0 && !isRead) faults.push(`row ${row} of ${button.name} costs ${spent}`)
        if (isAway()) await start()
        if (!first) break
      }
    }
    expect(faults).toEqual([])
  },
)

/** The numbers that he has read there, in the window opened anew; none without such a row. */
async function pressRow(button: Button, row: number) {
  const view = await open(button)
  const node = view && listAllButtons(view).filter(each => nameOf(each) === button.name)[row]
  const read = node ? await press(node) : null
  closeAll(button.opening)
  return read?.flatMap(text => text.match(/\d+/g) ?? []).map(Number) ?? null
}

test('when the server says nothing to a request, its button lives again', async () => {
  const { sellers } = await payTwice()
  await begin()
  const faults: string[] = []
  for (const button of sellers) {
    const lost = await readRequests(button, code => code === QUESTION)
    const sent = await readRequests(button, () => true)
    if (!lost.some(code => sent.includes(code))) faults.push(button.name)
    if (isAway()) await begin()
  }
  expect(faults).toEqual([])
})

/** What a button asks of the server, in its window opened anew. */
async function readRequests(button: Button, isHeard: (code: number) => boolean) {
  const codes: number[] = []
  const node = await find(button)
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

/** What the server tells of the new day stays on its way, and so does the date. */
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

/** The next entry of each copy and the next duel cost diamonds, and his window learns of it half a second later. */
async function beginWithNothingFree() {
  await begin(role => {
    const book = bookOf(role)
    const nextAt = game.clock.seconds + 3600
    for (const general of book.generals) general.time = nextAt
    for (const { id } of rowsOf(CopyTemplateInfo)) {
      while (priceOf(role, id) === 0 && book.countLeft(id) > 0) book.addEntry(id)
    }
    Object.assign(duelsOf(role), { attempts: 0, nextAt })
  })
  delayLine(500)
}

test.each([
  ['after midnight, and before the server has told of the new day', beginAfterMidnight],
  ['with nothing free left, on a slow line', beginWithNothingFree],
])('%s, nothing costs more than he reads', async (_when, start) => {
  const faults: string[] = []
  await forEachButton(start, async ({ name }, node) => {
    const before = countDiamonds()
    const read = await press(node)
    await game.step(2 * SETTLING)
    const spent = before - countDiamonds()
    const price = new RegExp(`(?<!\\d)${spent}(?!\\d)`)
    if (spent > 0 && !read.some(text => price.test(text))) faults.push(`${name} costs ${spent}`)
  })
  expect(faults).toEqual([])
})

test('a double tap buys nothing in what opens under the finger', async () => {
  const faults: string[] = []
  const visit = async ({ name }: Button, node: Node) => {
    const place = node.toScene({ x: node.width / 2, y: node.height / 2 })
    const before = countDiamonds()
    const finger = new Finger()
    finger.tap(place.x, place.y)
    await game.step(PRESSING)
    const between = countDiamonds()
    finger.tap(place.x, place.y)
    await game.step(SETTLING)
    // What is given at once, and without a question, is given twice.
    if (between === before && countDiamonds() < before)
      faults.push(`${name} costs ${before - countDiamonds()}`)
  }
  await forEachButton(begin, visit, listAllButtons)
  expect(faults).toEqual([])
})
