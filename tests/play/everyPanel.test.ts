import { afterEach, expect, test, vi } from 'vitest'
import { Wayfarer } from '../../sandbox/server/world/Wayfarer'
import { facade, gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { engine } from '../../src/engine/engine'
import { readPackets } from '../../src/net/packets'
import { countAlive, listNew } from '../support/countAlive'
import { Finger } from '../support/Finger'
import { findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { listOpenings, type Opening } from '../support/openings'

/** Frames for every answer, every picture and every cell in view. */
const SETTLING = 60
/** The client waits no longer for an answer. */
const PATIENCE = 660
/** Lines that say where something threw. */
const STACK = 6

/** There are some two hundred of them. */
vi.setConfig({ testTimeout: 300_000 })

/** Without an answer to them the line is dead, which ends more than a panel. */
const SIGNS_OF_LIFE: readonly number[] = [ProtocolCodes.HEARTBEAT, ProtocolCodes.MAP_ROUND_INFO]

let game: Game
/** What is at fault, by the panel's name. */
let faults: Record<string, unknown[]> = {}
let current = ''

function complain(fault: unknown) {
  faults[current] ??= []
  const text = fault instanceof Error ? fault.stack?.split('\n').slice(0, STACK).join('\n') : fault
  faults[current]!.push(text)
}

afterEach(() => game.close())

/** The desktop build tells what it lacks, too. */
async function begin(name: string, query = 'build=desktop') {
  faults = {}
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
  const frame = uiPanelContainer?.parent ? uiPanelContainer : view
  const closeBtn = frame && findNode(frame, node => node.name === 'closeBtn')
  if (closeBtn) new Finger().press(closeBtn)
  else view?.dispose()
  await game.step(SETTLING)
  if (view && find() === view) complain('does not close')
}

/** The second time everything that it needs is there, and all must be as before. */
async function visitTwice(opening: Opening) {
  try {
    await visit(opening)
    const before = countAlive()
    await visit(opening)
    for (const left of await waitForEnd(before)) complain(left)
    await game.until('a finger that reaches the world', isFree)
  } catch (error) {
    complain(error)
  }
}

/** What is still there when every wait for an answer is over. */
async function waitForEnd(before: ReturnType<typeof countAlive>) {
  for (let time = 0; time < PATIENCE && listNew(before).length > 0; time += SETTLING)
    await game.step(SETTLING)
  return listNew(before)
}

function isFree() {
  const finger = 99
  engine.touches.began(finger, { x: gameData.winWidth / 2, y: gameData.winHeight / 2 })
  const isTaken = engine.touches.takersOf(finger).some(({ node }) => node === facade.layerManager.mapLayer)
  engine.touches.cancelled(finger)
  return isTaken
}

test.each([
  ['a rich player', '云中鹤'],
  ['a newcomer', '新人'],
])('%s opens and closes everything, again and again, and nothing is left', async (_who, name) => {
  await begin(name)
  for (const opening of listOpenings()) {
    current = opening.name
    await visitTwice(opening)
  }
  expect(faults).toEqual({})
})

test('what the server does not answer is asked again, and locks nothing', async () => {
  await begin('云中鹤')
  const { receive } = game.world
  for (const opening of listOpenings()) {
    current = opening.name
    let asked = new Set<number>()
    const spy = vi.spyOn(game.world, 'receive').mockImplementation((player, frame) => {
      readPackets(frame, code => {
        if (SIGNS_OF_LIFE.includes(code)) receive.call(game.world, player, frame)
        else asked.add(code)
      })
    })
    await visit(opening).catch(complain)
    const first = asked
    asked = new Set()
    await visitTwice(opening)
    for (const code of first) if (!asked.has(code)) complain(`asks for ${nameOf(code)} only once`)
    spy.mockRestore()
  }
  expect(faults).toEqual({})
})

test('a logout closes whatever is open', async () => {
  await begin('云中鹤', '')
  const openings = listOpenings().map(({ name }) => name)
  const leaveFrom = async (name: string) => {
    listOpenings()
      .find(opening => opening.name === name)!
      .open()
    await game.step(SETTLING)
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.step(SETTLING)
  }
  for (const name of openings) {
    current = name
    await leaveFrom(name)
    const before = countAlive()
    await enter('听雪楼主')
    await leaveFrom(name)
    for (const left of await waitForEnd(before)) complain(left)
    await enter('云中鹤')
  }
  expect(faults).toEqual({})
})

const nameOf = (code: number) => Object.entries(ProtocolCodes).find(([, each]) => each === code)?.[0] ?? code
