import { facade, gameData } from '../../src/core/roots'
import { startCanvas } from '../../src/engine/canvas'
import { engine } from '../../src/engine/engine'
import { Node } from '../../src/engine/Node'
import { SelfPlayerInfo } from '../../src/features/player/SelfPlayerInfo'
import { MapController } from '../../src/scene/map/MapController'
import { MapData } from '../../src/scene/models/MapData'
import { SelfScenePlayerInfo } from '../../src/scene/models/SelfScenePlayerInfo'
import { SceneInfo } from '../../src/scene/SceneInfo'
import { SceneModule } from '../../src/scene/SceneModule'
import { makeRoots } from '../support/roots'
import { TextureMeter } from './TextureMeter'

/**
 * A page in which a player rides over a map of 10,000 by 10,000 pixels, while a `TextureMeter` measures the memory for
 * its pictures.
 */

const MAP_SIZE = 10_000
/** The width and height of one picture of the map. */
const PIECE_SIZE = 358
/** The squares that are drawn on each piece. */
const SPOTS = 2000
const SPOT_SIZE = 40
/** The speed of a fast mount, in pixels per frame. */
const SPEED = 12
/** The number of pieces inside the map. The outermost ones are loaded only when the player comes near. */
const INNER_PIECES = 16 * 16

const meter = new TextureMeter()
let loadedPieces = 0
const { scene: gameScene } = makeRoots()
await startCanvas(document.querySelector<HTMLElement>('#game')!, gameScene)
await provideMapPictures()

const map = new MapData()
Object.assign(map, { width: MAP_SIZE, height: MAP_SIZE, maxBroadCountX: 20, maxBroadCountY: 34 })
const world = new SceneModule()
world.sceneInfo = new SceneInfo(world)
const { sceneMapList, scenePlayerList } = world.sceneInfo
sceneMapList.getMap = () => map
sceneMapList.loadData = () => sceneMapList.loadMapComplete('plain')
const fakeController = { updateVisibleByPos() {} }
Object.assign(world, {
  sceneMessageSender: { sendRoundInfo() {} },
  mapTester: { enterMapComplate() {} },
  scenePlayerController: {},
  sceneNpcController: fakeController,
  sceneGateController: fakeController,
})
Object.assign(gameData, { currentMapId: 1, currentMapPath: 'plain', currentMapDataPath: 'plain' })
let percent = 10
facade.panelQuote.getLoadingPercent = () => percent
facade.panelQuote.setLoadingPercent = value => {
  percent = value
}
const controller = new MapController(world)
controller.resetScene()

const selfInfo = new SelfPlayerInfo()
gameData.selfPlayerInfo = selfInfo
const self = new SelfScenePlayerInfo(selfInfo, world)
self.setPos({ x: MAP_SIZE / 2, y: MAP_SIZE / 2 })
scenePlayerList.addPlayer(self)

/** Draws a picture file with as much detail as a painted map: many small squares in shades of green. */
async function drawPiece() {
  const canvas = new OffscreenCanvas(PIECE_SIZE, PIECE_SIZE)
  const pen = canvas.getContext('2d')!
  const pickPlace = () => Math.random() * PIECE_SIZE - SPOT_SIZE / 2
  for (let i = 0; i < SPOTS; i++) {
    pen.fillStyle = `hsl(${80 + Math.random() * 60} 40% 40%)`
    pen.fillRect(pickPlace(), pickPlace(), SPOT_SIZE, SPOT_SIZE)
  }
  const file = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 })
  return new Uint8Array(await file.arrayBuffer())
}

/** Makes the engine read the drawn picture for each piece of the map. */
async function provideMapPictures() {
  const { device } = engine.files
  const piece = await drawPiece()
  engine.files.device = {
    exists: path => device.exists(path),
    decode: bytes => device.decode(bytes),
    async read(path) {
      if (!path.startsWith('res/imgs/map/plain/')) return device.read(path)
      loadedPieces++
      return piece
    },
  }
}

/** Waits until the inside of the map is loaded, so that the ride begins without holes. */
async function loadAhead() {
  while (loadedPieces < INNER_PIECES) {
    engine.step()
    await new Promise(resolve => setTimeout(resolve))
  }
}

/** Rides to a point in a straight line. */
function ride(x: number, y: number) {
  return new Promise<void>(arrived => {
    const step = () => {
      const here = self.getPos()
      const distance = Math.hypot(x - here.x, y - here.y)
      const share = Math.min(1, SPEED / distance)
      self.setPos({ x: here.x + (x - here.x) * share, y: here.y + (y - here.y) * share })
      controller.setFocus()
      if (share < 1) return
      facade.ticker.removeTick(step, self)
      arrived()
    }
    facade.ticker.addTick(step, self)
  })
}

/**
 * Swaps the depth of two figures again and again. Returns how often the renderer has rebuilt its list of things to
 * draw for the given layer meanwhile.
 */
async function countRedrawsOf(countedLayer: 'sceneObjLayer' | 'panelLayer') {
  const { layerManager } = facade
  const layers = { sceneObjLayer: layerManager.sceneObjLayer, panelLayer: layerManager.panelLayer }
  const figures = [new Node(), new Node()]
  for (const figure of figures) layers.sceneObjLayer.addChild(figure)
  const probe = new Node()
  layers[countedLayer].addChild(probe)
  await nextFrame()
  await nextFrame()
  const getCount = countListings(probe)
  for (let i = 0; i < 10; i++) {
    figures[i % 2]!.zOrder = i + 1
    await nextFrame()
  }
  return getCount()
}

/** Returns a function that tells how often the renderer has added this node to its list of things to draw. */
function countListings({ view }: Node) {
  const collect = view.collectRenderables
  let count = 0
  view.collectRenderables = (...args) => {
    count++
    collect.apply(view, args)
  }
  return () => count
}

const nextFrame = () => new Promise(requestAnimationFrame)

Object.assign(window, { loadAhead, ride, meter, countRedrawsOf })
