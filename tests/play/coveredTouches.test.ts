import { afterEach, test, vi } from 'vitest'
import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import type { Point } from '../../src/engine/geometry'
import type { Node } from '../../src/engine/Node'
import { PictureNode } from '../../src/engine/PictureNode'
import { listVisible } from '../support/buttons'
import { FaultReport } from '../support/FaultReport'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { isWithin } from '../support/isWithin'
import { closeAll, describePanel, listPanels } from '../support/panelEntries'

/** Frames until a panel has its answers and its pictures. */
const SETTLING_FRAMES = 60
const FINGER_ID = 99
/** The distance between the touches, and of the outermost ones from the rounded edges of a panel, in points. */
const TOUCH_DISTANCE = 25
/** The player goes on playing behind these views. */
const OPEN_VIEWS = /Follow|^OverCountDownView|^LianZhanView/

vi.setConfig({ testTimeout: 300_000 })

let game: Game

afterEach(() => game.close())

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
  const faults = new FaultReport()
  game = await Game.start()
  await game.enter('云中鹤')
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
