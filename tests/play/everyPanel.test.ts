import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { Wayfarer } from '../../sandbox/server/world/Wayfarer'
import { facade, gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { engine } from '../../src/engine/engine'
import type { Node } from '../../src/engine/Node'
import { PayPanel } from '../../src/features/shop/pay/PayPanel'
import { readPackets } from '../../src/net/packets'
import { QUESTION } from '../../src/net/Requests'
import { describe, listButtons } from '../support/buttons'
import { countAlive, listNew } from '../support/countAlive'
import { Finger } from '../support/Finger'
import { findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { closeAll, listOpenings, type Opening } from '../support/openings'

/** Frames for every answer, every picture and every cell in view. */
const SETTLING = 60
/** Within so many frames each effect comes to its end, the panel's as those of the world around him. */
const PATIENCE = 660
/** Lines that say where something threw. */
const STACK = 6

/** There are some two hundred of them. `FEATURE=events npx vitest run …` opens those of one feature. */
vi.setConfig({ testTimeout: 300_000 })

/** Without an answer to the first two the line is dead, which ends more than a panel; the last one ends each wait. */
const SIGNS_OF_LIFE: readonly number[] = [ProtocolCodes.HEARTBEAT, ProtocolCodes.MAP_ROUND_INFO, QUESTION]

let game: Game
/** What is at fault, by the panel's name. */
let faults: Record<string, unknown[]> = {}
let current = ''

function complain(fault: unknown) {
  faults[current] ??= []
  const text = fault instanceof Error ? fault.stack?.split('\n').slice(0, STACK).join('\n') : fault
  faults[current]!.push(text)
}

beforeEach(() => {
  faults = {}
})

afterEach(() => game.close())

/** The desktop build tells what it lacks, too. */
async function begin(name: string, query = 'build=desktop') {
  current = 'the login'
  vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
  vi.spyOn(console, 'error').mockImplementation((...what) => what.forEach(complain))
  // Nobody comes or goes while things are counted.
  vi.spyOn(Wayfarer.prototype, 'comeHome').mockImplementation(() => {})
  game = await Game.start({ query })
  await enter(name)
}

async function enter(name: string) {
  await game.enter(name)
  await game.step(SETTLING)
}

/** Opens it as the game does, and closes it as a player does. */
async function visit({ open, find }: Opening) {
  open()
  await game.step(SETTLING)
  const view = find()
  const { uiPanelContainer } = facade.layerManager
  const isPage = view !== null && uiPanelContainer?.getCurrentPanel() === view
  const frame = isPage ? uiPanelContainer : view
  const closeBtn = frame && findNode(frame, node => node.name === 'closeBtn')
  if (closeBtn) new Finger().press(closeBtn)
  else view?.dispose()
  await game.step(SETTLING)
  // It may have led on to a page.
  if (!isPage) uiPanelContainer?.close()
  if (view && find() === view) complain('does not close')
}

/** Some things lead to another place, or out of the game. */
function isAway() {
  const [player] = game.world.playing()
  return player?.hero.zone?.map.mapId !== maps.city.id
}

/** The second time everything that it needs is there, and all must be as before. */
async function visitTwice(opening: Opening) {
  try {
    await visit(opening)
    const before = countAlive()
    await visit(opening)
    if (isAway()) return
    for (const left of await waitForEnd(before)) complain(left)
    await expectFree()
  } catch (error) {
    complain(error)
  }
}

/** What is still there when every effect is over. */
async function waitForEnd(before: ReturnType<typeof countAlive>) {
  for (let time = 0; time < PATIENCE && listNew(before).length > 0; time += SETTLING)
    await game.step(SETTLING)
  return listNew(before)
}

/** Who keeps a finger from the world. */
function findCover() {
  const finger = 99
  engine.touches.began(finger, { x: gameData.winWidth / 2, y: gameData.winHeight / 2 })
  const takers = engine.touches.takersOf(finger).map(({ node }) => node)
  engine.touches.cancelled(finger)
  return takers.includes(facade.layerManager.mapLayer) ? [] : takers
}

/** A wait for the server may lock the world, but not for ever. */
async function expectFree() {
  for (let time = 0; time < PATIENCE && findCover().length > 0; time += SETTLING) await game.step(SETTLING)
  for (const cover of findCover()) complain(`${pathOf(cover)} covers the world`)
}

const pathOf = (node: Node | null): string =>
  node ? `${pathOf(node.parent)}/${node.constructor.name} ${node.name}` : ''

test.each([
  ['a rich player', '云中鹤'],
  ['a newcomer', '新人'],
])('%s opens and closes everything, again and again, and nothing is left', async (_who, name) => {
  await begin(name)
  for (const opening of listOpenings()) {
    current = opening.name
    await visitTwice(opening)
    if (isAway()) await begin(name)
  }
  expect(faults).toEqual({})
})

test('what the server does not answer is asked again, and locks nothing', async () => {
  await begin('云中鹤')
  for (const opening of listOpenings()) {
    current = opening.name
    let asked = new Set<number>()
    const speakAgain = silenceServer(code => asked.add(code))
    await visit(opening).catch(complain)
    const first = asked
    asked = new Set()
    await visitTwice(opening)
    for (const code of first) if (!asked.has(code)) complain(`asks for ${nameOf(code)} only once`)
    speakAgain()
  }
  expect(faults).toEqual({})
})

test.each([
  ['answers', () => () => {}],
  ['is silent', () => silenceServer()],
])('whatever can be pressed locks nothing while the server %s', async (_how, prepare) => {
  await begin('云中鹤')
  for (const opening of listOpenings()) {
    for (let index = 0; ; index++) {
      const speakAgain = prepare()
      const isThere = await pressButton(opening, index)
      speakAgain()
      if (!isThere) break
      if (isAway()) await begin('云中鹤')
    }
  }
  expect(faults).toEqual({})
})

/** Opens it anew for each of its buttons, since one may lead anywhere; answers whether there is such a button. */
async function pressButton(opening: Opening, index: number) {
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
      if (opening.name.startsWith('tab ')) leadAway()
    }
    closeAll(opening)
    await expectFree()
  } catch (error) {
    complain(error)
  }
  return button !== undefined
}

/** Nothing that was opened above a window may stand before what comes on another map; who pays is left in peace. */
function leadAway() {
  facade.layerManager.onSceneChange()
  for (const panel of facade.layerManager.windows) {
    if (!(panel instanceof PayPanel)) complain(`${panel.constructor.name} stays on another map`)
  }
}

test('a logout closes whatever is open', async () => {
  await begin('云中鹤', '')
  const leaveFrom = async ({ open }: Opening) => {
    open()
    await game.step(SETTLING)
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.step(SETTLING)
  }
  for (const opening of listOpenings()) {
    current = opening.name
    await leaveFrom(opening)
    const before = countAlive()
    await enter('听雪楼主')
    await leaveFrom(opening)
    for (const left of await waitForEnd(before)) complain(left)
    await enter('云中鹤')
  }
  expect(faults).toEqual({})
})

/** Gives how to let it speak again. */
function silenceServer(hear: (code: number) => unknown = () => {}) {
  const { receive } = game.world
  const spy = vi.spyOn(game.world, 'receive').mockImplementation((player, frame) => {
    readPackets(frame, code => {
      if (SIGNS_OF_LIFE.includes(code)) receive.call(game.world, player, frame)
      else hear(code)
    })
  })
  return () => spy.mockRestore()
}

const nameOf = (code: number) => Object.entries(ProtocolCodes).find(([, each]) => each === code)?.[0] ?? code
