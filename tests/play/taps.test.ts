import { afterEach, beforeEach, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { Bot } from '../../sandbox/server/world/Bot'
import { facade, gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { engine } from '../../src/engine/engine'
import type { Point } from '../../src/engine/geometry'
import type { Node } from '../../src/engine/Node'
import { PictureNode } from '../../src/engine/PictureNode'
import { NoAlertUtils } from '../../src/ui/layers/NoAlertUtils'
import { describeButton, kindOf, listButtons, listTabs, listVisible } from '../support/buttons'
import { FaultReport } from '../support/FaultReport'
import { Finger } from '../support/Finger'
import { AUTOMATIC_REQUESTS, filterRequests, nameRequest } from '../support/filterRequests'
import { DOUBLE_TAP_FRAMES, Game } from '../support/Game'
import { isWithin } from '../support/isWithin'
import { openPage, type Page } from '../support/openPage'
import { closeAll, describePanel, listPanels } from '../support/panelEntries'

/** Frames until a panel has its answers and its pictures. */
const SETTLING_FRAMES = 60
const FINGER_ID = 99
/** A player who was sent somewhere walks for a random time. */
const MOVES: readonly number[] = [ProtocolCodes.PLAYER_MOVE, ProtocolCodes.PLAYER_MOVE_STEP]
/** Requests of which a double tap may send two. */
const REPEATABLE: ReadonlySet<string> = new Set<keyof typeof ProtocolCodes>([
  // Each one adds a level.
  'ADVANCE_UPDATE',
  'ADVANCE_SOUL_UPDATE',
  'FASHION_UPSTAR',
  'ITEM_STRENGTH',
  'WEAPON_GOD_UP',
  'WEAPON_STONE_UP',
  // The second one changes nothing.
  'CLUB_NOTICE_SAVE',
  'COPY_ENTER',
  'FRIEND_UPDATE',
  'RETURNGIFT_INFO',
])
/** The distance between the touches, and of the outermost ones from the rounded edges of a panel, in points. */
const TOUCH_DISTANCE = 25
/** The player goes on playing behind these views. */
const OPEN_VIEWS = /Follow|^OverCountDownView|^LianZhanView/

/** The server refuses to revive a player who is alive, so he may ask again. */
const REVIVE_PANEL = 'RelivePanel'

vi.setConfig({ testTimeout: 300_000 })

let game: Game
let faults: FaultReport

beforeEach(() => {
  faults = new FaultReport()
})

afterEach(() => game.close())

async function start() {
  game = await Game.start()
  await game.enter('云中鹤')
  await game.step(SETTLING_FRAMES)
}

// ---- touches beside the buttons

/** Lists points all over the largest picture of a view, as far as it is on the screen. */
function listPoints(view: Node) {
  const boxes = listVisible(view)
    .filter(node => node instanceof PictureNode && node.opacity > 0)
    .map(node => node.getSceneBox())
  const [board] = boxes.sort((one, other) => other.width * other.height - one.width * one.height)
  const points: Point[] = []
  if (!board) return points
  const right = Math.min(board.x + board.width, gameData.winWidth)
  const top = Math.min(board.y + board.height, gameData.winHeight)
  for (let x = Math.max(board.x, 0) + TOUCH_DISTANCE; x < right; x += TOUCH_DISTANCE) {
    for (let y = Math.max(board.y, 0) + TOUCH_DISTANCE; y < top; y += TOUCH_DISTANCE) points.push({ x, y })
  }
  return points
}

/** The nodes that take a touch at this point, the topmost first. */
function findTakers(point: Point) {
  engine.touches.endTapSeries()
  engine.touches.began(FINGER_ID, point)
  const takers = engine.touches.takersOf(FINGER_ID).map(({ node }) => node)
  engine.touches.cancelled(FINGER_ID)
  return takers
}

/** Touches the background of an open panel everywhere. Returns what is wrong, if anything. */
function findFault(frame: Node) {
  const isStray = (point: Point) => !findTakers(point).some(node => isWithin(node, frame))
  const stray = listPoints(frame).find(isStray)
  if (!stray) return
  const [taker] = findTakers(stray)
  const isMask = taker && isWithin(taker, facade.layerManager.panelLayer)
  if (!isMask) return `lets touches through at ${stray.x}, ${stray.y}`
  new Finger().tap(stray.x, stray.y)
  if (!frame.parent) return 'closes with a touch on its background'
}

test('no touch on a panel closes it or reaches what lies behind it', async () => {
  await start()
  for (const panel of listPanels()) {
    if (OPEN_VIEWS.test(panel.name)) continue
    panel.open()
    await game.step(SETTLING_FRAMES)
    const frame = panel.isTab ? facade.layerManager.uiPanelContainer : panel.findView()
    const fault = frame && findFault(frame)
    if (fault) faults.add(describePanel(panel), fault)
    closeAll(panel)
  }
  faults.expectNone('`blockTouches` keeps touches on a background from the widgets below it')
})

// ---- double taps

/** Lists the open windows, by the names of their classes. */
function listWindows() {
  const { windows, uiPanelContainer } = facade.layerManager
  return [...windows, uiPanelContainer?.getCurrentPanel()].flatMap(window => window?.constructor.name ?? [])
}

/** Opens a page anew, and returns the view of its panel. */
function reopenPage(page: Page) {
  // Some panels would cover all later ones.
  closeAll(page.panel)
  return openPage(game, page, SETTLING_FRAMES)
}

/**
 * Taps on the button of this kind on a page. Returns the requests that this has sent, and the windows that are open
 * afterwards. Returns null if the button is gone.
 */
async function tapButton(page: Page, kind: string, { isDoubleTap }: { isDoubleTap: boolean }) {
  const view = await reopenPage(page)
  const button = view && listButtons(view).find(each => kindOf(each) === kind)
  if (!button) return null
  const name = describeButton(button)
  const { x, y } = button.toScene({ x: button.width / 2, y: button.height / 2 })
  const requests: string[] = []
  const stopRecording = filterRequests(game, code => {
    const isAutomatic = [...AUTOMATIC_REQUESTS, ...MOVES].includes(code)
    if (!isAutomatic) requests.push(nameRequest(code))
    return true
  })
  if (isDoubleTap) await game.doubleTap({ x, y })
  else {
    new Finger().tap(x, y)
    // As long as a double tap takes: in copies the player fights by himself as soon as he has arrived.
    await game.step(2 * DOUBLE_TAP_FRAMES)
  }
  await game.step(SETTLING_FRAMES)
  stopRecording()
  const windows = listWindows()
  const hasLeftCity = gameData.currentMapId !== maps.city.id || game.world.players.size === 0
  if (hasLeftCity) await start()
  return { name, requests, windows }
}

/** Compares what a double tap and a single tap on a button do. */
async function checkDoubleTap(page: Page, kind: string) {
  // The double tap comes first, because the single one may use up a free purchase or an activation.
  const double = await tapButton(page, kind, { isDoubleTap: true })
  const single = await tapButton(page, kind, { isDoubleTap: false })
  if (!double || !single) return
  const place = `${double.name} on page ${page.tab + 1} of ${describePanel(page.panel)}`
  const sendsMore = double.requests.length > Math.max(1, single.requests.length)
  const [request = '', ...others] = double.requests
  const isRepeatable = REPEATABLE.has(request) && others.every(other => other === request)
  if (sendsMore && !isRepeatable)
    faults.add(place, `sends ${double.requests.join()} instead of ${single.requests.join()}`)
  if (String(double.windows) === String(single.windows)) return
  // The first press may have changed what the next ones do.
  const next = await tapButton(page, kind, { isDoubleTap: true })
  if (String(next?.windows) !== String(single.windows))
    faults.add(place, `leads to ${next?.windows.join()} instead of ${single.windows.join()}`)
}

test('a double tap on a button does no more than a single one', async () => {
  vi.spyOn(Bot.prototype, 'comeHome').mockImplementation(() => {})
  await start()
  // The player has switched off all questions about prices.
  vi.spyOn(NoAlertUtils.prototype, 'getIsShow').mockReturnValue(false)
  for (const panel of listPanels()) {
    if (panel.name === REVIVE_PANEL) continue
    for (let tab = 0, tabCount = 1; tab < tabCount; tab++) {
      const view = await reopenPage({ panel, tab })
      tabCount = view ? listTabs(view).length : 0
      const kinds = view ? listButtons(view).map(kindOf) : []
      for (const kind of kinds) await checkDoubleTap({ panel, tab }, kind)
    }
    closeAll(panel)
  }
  faults.expectNone('The player cannot have meant what the first tap has opened or uncovered')
})
