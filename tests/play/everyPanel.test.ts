import { afterEach, beforeEach, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { Bot } from '../../sandbox/server/world/Bot'
import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import type { Node } from '../../src/engine/Node'
import { PayPanel } from '../../src/features/shop/pay/PayPanel'
import { BaseGridCell } from '../../src/ui/common/BaseGridCell'
import { describeButton, listButtons } from '../support/buttons'
import { countLiveObjects, listLeaks } from '../support/countLiveObjects'
import { FaultReport } from '../support/FaultReport'
import { Finger } from '../support/Finger'
import { AUTOMATIC_REQUESTS, filterRequests, nameRequest } from '../support/filterRequests'
import { findNode } from '../support/findNode'
import { Game } from '../support/Game'
import { closeAll, describePanel, listPanels, type PanelEntry } from '../support/panelEntries'

/** Frames until a panel has its answers, its pictures and its visible cells. */
const SETTLING_FRAMES = 60
/** Frames after which every effect has ended, and every wait for an answer. */
const MAX_FRAMES = 660
/** A role that owns a lot, so that its panels are full. */
const RICH_ROLE = '云中鹤'

/** There are about two hundred panels. */
vi.setConfig({ testTimeout: 300_000 })
const ADVICE =
  'Test the panels of src/features/shop alone: FEATURE=shop npx vitest run tests/play/everyPanel.test.ts'

let game: Game
let faults: FaultReport
/** The panel or button that is tested now. Errors that the client logs count as its faults. */
let place = ''

const addFault = (fault: unknown) => faults.add(place, fault)

beforeEach(() => {
  faults = new FaultReport()
})

afterEach(() => game.close())

/** Starts the client and enters the world. The desktop build also reports failed assertions. */
async function start(roleName: string, query = 'build=desktop') {
  place = 'the login'
  // Without a storage, the client asks all questions, even those that the player has switched off.
  vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
  vi.spyOn(console, 'error').mockImplementation((...what) => what.forEach(addFault))
  // Bots that come and go would change the numbers of nodes and listeners.
  vi.spyOn(Bot.prototype, 'comeHome').mockImplementation(() => {})
  game = await Game.start({ query })
  await enter(roleName)
}

async function enter(roleName: string) {
  await game.enter(roleName)
  await game.step(SETTLING_FRAMES)
}

/** Whether a panel has led the player to another map, or out of the game. */
function hasLeftCity() {
  const [player] = game.world.activePlayers()
  return player?.hero.zone?.map.mapId !== maps.city.id
}

// ---- opening and closing

/** Opens a panel as the game does, and closes it as a player does. */
async function openAndClose({ open, findView }: PanelEntry) {
  open()
  await game.step(SETTLING_FRAMES)
  const view = findView()
  const { uiPanelContainer } = facade.layerManager
  const isTab = view !== null && uiPanelContainer?.getCurrentPanel() === view
  const frame = isTab ? uiPanelContainer : view
  const closeBtn = frame && findNode(frame, node => node.name === 'closeBtn')
  if (closeBtn) new Finger().press(closeBtn)
  else view?.dispose()
  await game.step(SETTLING_FRAMES)
  // The panel may have opened the large window.
  if (!isTab) uiPanelContainer?.close()
  if (view && findView() === view) addFault(`${view.constructor.name} stays open when it is closed`)
}

/**
 * Opens and closes a panel twice. The first time may load something that stays in memory. The second time must leave
 * nothing behind.
 */
async function openAndCloseTwice(panel: PanelEntry) {
  try {
    await openAndClose(panel)
    const before = countLiveObjects()
    await openAndClose(panel)
    if (hasLeftCity()) return
    await expectNoLeaks(before)
    await expectUnlocked()
  } catch (error) {
    addFault(error)
  }
}

/** Waits until all effects have ended, and reports what has been created since the count and is still alive. */
async function expectNoLeaks(before: ReturnType<typeof countLiveObjects>) {
  await waitUntilEmpty(() => listLeaks(before))
  for (const leak of listLeaks(before)) addFault(`leaks ${leak}`)
}

/** The client may lock the world while it waits for the server, but not for ever. */
async function expectUnlocked() {
  await waitUntilEmpty(listCovers)
  for (const cover of listCovers())
    addFault(`the world takes no touches, because it lies under ${pathOf(cover)}`)
}

async function waitUntilEmpty(list: () => readonly unknown[]) {
  for (let frames = 0; frames < MAX_FRAMES && list().length > 0; frames += SETTLING_FRAMES)
    await game.step(SETTLING_FRAMES)
}

/** Lists the nodes that keep touches from the world. */
function listCovers() {
  const finger = 99
  engine.touches.began(finger, { x: gameData.winWidth / 2, y: gameData.winHeight / 2 })
  const takers = engine.touches.takersOf(finger).map(({ node }) => node)
  engine.touches.cancelled(finger)
  return takers.includes(facade.layerManager.mapLayer) ? [] : takers
}

const pathOf = (node: Node | null): string =>
  node ? `${pathOf(node.parent)}/${node.constructor.name} ${node.name}` : ''

test.each([
  ['a rich player', RICH_ROLE],
  ['a newcomer', '新人'],
])('%s can open and close every panel, and nothing leaks', async (_who, roleName) => {
  await start(roleName)
  for (const panel of listPanels()) {
    place = describePanel(panel)
    await openAndCloseTwice(panel)
    if (hasLeftCity()) await start(roleName)
  }
  faults.expectNone(ADVICE)
})

test('a logout closes every panel', async () => {
  await start(RICH_ROLE, '')
  const logOutFrom = async ({ open }: PanelEntry) => {
    open()
    await game.step(SETTLING_FRAMES)
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.step(SETTLING_FRAMES)
  }
  for (const panel of listPanels()) {
    place = describePanel(panel)
    await logOutFrom(panel)
    const before = countLiveObjects()
    await enter('听雪楼主')
    await logOutFrom(panel)
    await expectNoLeaks(before)
    await enter(RICH_ROLE)
  }
  faults.expectNone(ADVICE)
})

// ---- without answers

/**
 * From now on the server ignores all requests that the client does not send by itself. Returns a function that ends
 * this.
 */
function ignoreRequests(onRequest: (code: number) => unknown = () => {}) {
  return filterRequests(game, code => {
    if (AUTOMATIC_REQUESTS.includes(code)) return true
    onRequest(code)
    return false
  })
}

/** Returns the codes of the requests that the client sends during an action. The server ignores them. */
async function recordIgnoredRequests(act: () => Promise<unknown>) {
  const codes = new Set<number>()
  const endSilence = ignoreRequests(code => codes.add(code))
  await act()
  endSilence()
  return codes
}

test('a panel without answers locks nothing, and repeats its requests when reopened', async () => {
  await start(RICH_ROLE)
  for (const panel of listPanels()) {
    place = describePanel(panel)
    const firstRequests = await recordIgnoredRequests(() => openAndClose(panel).catch(addFault))
    const laterRequests = await recordIgnoredRequests(() => openAndCloseTwice(panel))
    for (const code of firstRequests)
      if (!laterRequests.has(code)) addFault(`does not send ${nameRequest(code)} again when it is reopened`)
  }
  faults.expectNone(ADVICE)
})

// ---- buttons

/**
 * Opens a panel and presses one of its buttons. Each button needs a newly opened panel, since the one before may have
 * led anywhere. Returns false if there is no button with this index.
 */
async function pressButton(panel: PanelEntry, index: number) {
  place = describePanel(panel)
  let button: Node | undefined
  try {
    panel.open()
    await game.step(SETTLING_FRAMES)
    const view = panel.findView()
    button = view ? listButtons(view)[index] : undefined
    if (button) {
      place = `${describeButton(button)} of ${describePanel(panel)}`
      pressAndListen(button)
      await game.step(SETTLING_FRAMES)
      if (panel.isTab) expectClosedOnOtherMap()
    }
    closeAll(panel)
    await expectUnlocked()
  } catch (error) {
    addFault(error)
  }
  return button !== undefined
}

/** Presses a button, and reports it if it makes no sound. */
function pressAndListen(button: Node) {
  const playSound = vi.spyOn(facade.soundManager, 'playSound').mockClear()
  const { x, y } = button.toScene({ x: button.width / 2, y: button.height / 2 })
  const finger = new Finger().down(x, y)
  const { isPressed } = button
  finger.up(x, y)
  // Cells only show a tip while they are held. The button for voice messages would record its own click.
  const mayBeSilent = button.parent instanceof BaseGridCell || button.name === 'vioceBtn'
  if (isPressed && !mayBeSilent && playSound.mock.calls.length === 0) addFault('makes no sound')
}

/** Reports panels that stay open when the player comes to another map. Only the panel for payments may. */
function expectClosedOnOtherMap() {
  facade.layerManager.onSceneChange()
  for (const panel of facade.layerManager.windows) {
    if (!(panel instanceof PayPanel))
      addFault(`opens ${panel.constructor.name}, which stays open when the player comes to another map`)
  }
}

test.each([
  ['answers', false],
  ['is silent', true],
])('every button makes a sound, and none locks the world while the server %s', async (_how, isSilent) => {
  await start(RICH_ROLE)
  for (const panel of listPanels()) {
    for (let index = 0, hasButton = true; hasButton; index++) {
      const endSilence = isSilent ? ignoreRequests() : () => {}
      hasButton = await pressButton(panel, index)
      endSilence()
      if (hasButton && hasLeftCity()) await start(RICH_ROLE)
    }
  }
  faults.expectNone(ADVICE)
})
