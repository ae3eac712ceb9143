import { startCanvas } from '../../src/engine/canvas'
import { engine } from '../../src/engine/engine'
import { Label } from '../../src/engine/Label'
import { Scene } from '../../src/engine/Scene'
import { Sprite } from '../../src/engine/Sprite'

/** A page with red pictures and a text, which can lose its graphics card. */

// Browsers that protect their users from tracking let no page read a canvas, so the engine must not need it.
CanvasRenderingContext2D.prototype.getImageData = () => {
  throw new Error('A canvas is read')
}
const scene = new Scene()
await startCanvas(document.querySelector<HTMLElement>('#game')!, scene)

/** More pictures than the sixteen that any graphics card can use at once. */
const PICTURE_COUNT = 20
const PICTURE_SPACING = 50

const canvas = new OffscreenCanvas(100, 100)
const pen = canvas.getContext('2d')!
pen.fillStyle = '#f00'
pen.fillRect(0, 0, 100, 100)
const file = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer())
for (let i = 0; i < PICTURE_COUNT; i++) {
  const picture = new Sprite(engine.textures.add(`red${i}.png`, await engine.files.device.decode(file)))
  picture.setPosition(PICTURE_SPACING * (i + 1), 400)
  picture.setScale(PICTURE_SPACING / 2 / 100)
  scene.addChild(picture)
}
const label = new Label('■', 60)
label.setPosition(300, 100)
scene.addChild(label)

function loseGraphics() {
  const screen = document.querySelector('canvas')!
  const extension = screen.getContext('webgl2')!.getExtension('WEBGL_lose_context')!
  return new Promise<void>(resolve => {
    screen.addEventListener('webglcontextrestored', () => resolve())
    screen.addEventListener('webglcontextlost', () => setTimeout(() => extension.restoreContext()))
    extension.loseContext()
  })
}

Object.assign(window, { scene, loseGraphics, freePicture: () => engine.textures.remove('red0.png') })
