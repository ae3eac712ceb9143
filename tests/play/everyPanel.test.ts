import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { Bot } from '../../sandbox/server/world/Bot'
import { facade, gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { engine } from '../../src/engine/engine'
import type { Node } from '../../src/engine/Node'
import { PayPanel } from '../../src/features/shop/pay/PayPanel'
import { readPackets } from '../../src/net/packets'
import { PROBE } from '../../src/net/Requests'
import { describe, listButtons } from '../support/buttons'
import { countAlive, listLeaks } from '../support/countAlive'
import { Finger } from '../support/Finger'
import { findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { closeAll, listPanels, type PanelEntry } from '../support/panelEntries'

/** Frames until a panel has its answers, its pictures and its visible cells. */
const SETTLING = 60
/** Frames after which every effect has ended, and every wait for an answer. */
const PATIENCE = 660
/** The lines of an error's stack that are reported. */
const STACK_LINES = 6

/** There are about two hundred panels. `FEATURE=events npx vitest run …` opens only those of one feature. */
vi.setConfig({ testTimeout: 300_000 })

/**
 * Requests that are always answered. Without the first two, the client takes the connection for broken. The last one
 * follows other requests and ends their waiting time.
 */
const SIGNS_OF_LIFE: readonly number[] = [ProtocolCodes.HEARTBEAT, ProtocolCodes.MAP_ROUND_INFO, PROBE]

let game: Game
/** The faults by the names of the panels. */
let faults: Record<string, unknown[]> = {}
let current = ''

function addFault(fault: unknown) {
  faults[current] ??= []
  const text = fault instanceof Error ? fault.stack?.split('\n').slice(0, STACK_LINES).join('\n') : fault
  faults[current]!.push(text)
}

beforeEach(() => {
  faults = {}
})

afterEach(() => game.close())

/** Logs in. The desktop build also reports what is missing. */
async function begin(name: string, query = 'build=desktop') {
  current = 'the login'
  vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
  vi.spyOn(console, 'error').mockImplementation((...what) => what.forEach(addFault))
  // Keeps all bots off the map, since their coming and going would change the counts.
  vi.spyOn(Bot.prototype, 'comeHome').mockImplementation(() => {})
  game = await Game.start({ query })
  await enter(name)
}

async function enter(name: string) {
  await game.enter(name)
  await game.step(SETTLING)
}

/** Opens a panel as the game does, and closes it as a player does. */
async function visit({ open, find }: PanelEntry) {
  open()
  await game.step(SETTLING)
  const view = find()
  const { uiPanelContainer } = facade.layerManager
  const isTab = view !== null && uiPanelContainer?.getCurrentPanel() === view
  const frame = isTab ? uiPanelContainer : view
  const closeBtn = frame && findNode(frame, node => node.name === 'closeBtn')
  if (closeBtn) new Finger().press(closeBtn)
  else view?.dispose()
  await game.step(SETTLING)
  // The panel may have opened the large window.
  if (!isTab) uiPanelContainer?.close()
  if (view && find() === view) addFault('does not close')
}

/** Whether a panel has led the player to another map, or out of the game. */
function isAway() {
  const [player] = game.world.activePlayers()
  return player?.hero.zone?.map.mapId !== maps.city.id
}

/**
 * Opens and closes a panel twice. The first time may load something that stays in memory. The second time must leave
 * nothing behind.
 */
async function visitTwice(opening: PanelEntry) {
  try {
    await visit(opening)
    const before = countAlive()
    await visit(opening)
    if (isAway()) return
    for (const leak of await findLeaks(before)) addFault(leak)
    await expectUnlocked()
  } catch (error) {
    addFault(error)
  }
}

/** Returns what has appeared since the count, after all effects have ended. */
async function findLeaks(before: ReturnType<typeof countAlive>) {
  for (let time = 0; time < PATIENCE && listLeaks(before).length > 0; time += SETTLING)
    await game.step(SETTLING)
  return listLeaks(before)
}

/** Finds the nodes that keep touches from the world. */
function findCovers() {
  const finger = 99
  engine.touches.began(finger, { x: gameData.winWidth / 2, y: gameData.winHeight / 2 })
  const takers = engine.touches.takersOf(finger).map(({ node }) => node)
  engine.touches.cancelled(finger)
  return takers.includes(facade.layerManager.mapLayer) ? [] : takers
}

/** The client may lock the world while it waits for the server, but not for ever. */
async function expectUnlocked() {
  for (let time = 0; time < PATIENCE && findCovers().length > 0; time += SETTLING) await game.step(SETTLING)
  for (const cover of findCovers()) addFault(`${pathOf(cover)} covers the world`)
}

const pathOf = (node: Node | null): string =>
  node ? `${pathOf(node.parent)}/${node.constructor.name} ${node.name}` : ''

test.each([
  ['a rich player', '云中鹤'],
  ['a newcomer', '新人'],
])('%s can open and close every panel, and nothing leaks', async (_who, name) => {
  await begin(name)
  for (const opening of listPanels()) {
    current = opening.name
    await visitTwice(opening)
    if (isAway()) await begin(name)
  }
  expect(faults).toEqual({})
})

test('a panel without answers locks nothing, and repeats its requests when reopened', async () => {
  await begin('云中鹤')
  for (const opening of listPanels()) {
    current = opening.name
    let requests = new Set<number>()
    const endSilence = silenceServer(code => requests.add(code))
    await visit(opening).catch(addFault)
    const firstRequests = requests
    requests = new Set()
    await visitTwice(opening)
    for (const code of firstRequests) if (!requests.has(code)) addFault(`asks for ${nameOf(code)} only once`)
    endSilence()
  }
  expect(faults).toEqual({})
})

test.each([
  ['answers', () => () => {}],
  ['is silent', () => silenceServer()],
])('no button of any panel locks the world while the server %s', async (_how, prepare) => {
  await begin('云中鹤')
  for (const opening of listPanels()) {
    for (let index = 0; ; index++) {
      const endSilence = prepare()
      const isThere = await pressButton(opening, index)
      endSilence()
      if (!isThere) break
      if (isAway()) await begin('云中鹤')
    }
  }
  expect(faults).toEqual({})
})

/**
 * Opens a panel anew and presses one of its buttons, since the last one may have led anywhere. Returns false if there
 * is no such button.
 */
async function pressButton(opening: PanelEntry, index: number) {
  current = opening.name
  let button: Node | undefined
  try {
    opening.open()
    await game.step(SETTLING)
    const view = opening.find()
    button = view ? listButtons(view)[index] : undefined
    if (button) {
      current = `${opening.name}, ${describe(button)}`
      new Finger().press(button)
      await game.step(SETTLING)
      if (opening.name.startsWith('tab ')) checkMapChange()
    }
    closeAll(opening)
    await expectUnlocked()
  } catch (error) {
    addFault(error)
  }
  return button !== undefined
}

/** Reports panels that stay open when the player comes to another map. Only a payment may. */
function checkMapChange() {
  facade.layerManager.onSceneChange()
  for (const panel of facade.layerManager.windows) {
    if (!(panel instanceof PayPanel)) addFault(`${panel.constructor.name} stays on another map`)
  }
}

test('a logout closes every panel', async () => {
  await begin('云中鹤', '')
  const logOutFrom = async ({ open }: PanelEntry) => {
    open()
    await game.step(SETTLING)
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.step(SETTLING)
  }
  for (const opening of listPanels()) {
    current = opening.name
    await logOutFrom(opening)
    const before = countAlive()
    await enter('听雪楼主')
    await logOutFrom(opening)
    for (const leak of await findLeaks(before)) addFault(leak)
    await enter('云中鹤')
  }
  expect(faults).toEqual({})
})

/** Makes the server ignore all requests but the signs of life. Returns a function that ends this. */
function silenceServer(onRequest: (code: number) => unknown = () => {}) {
  const { receive } = game.world
  const spy = vi.spyOn(game.world, 'receive').mockImplementation((player, frame) => {
    readPackets(frame, code => {
      if (SIGNS_OF_LIFE.includes(code)) receive.call(game.world, player, frame)
      else onRequest(code)
    })
  })
  return () => spy.mockRestore()
}

const nameOf = (code: number) => Object.entries(ProtocolCodes).find(([, each]) => each === code)?.[0] ?? code
