import { startCanvas } from '../../src/engine/canvas'
import { engine } from '../../src/engine/engine'
import { Label } from '../../src/engine/Label'
import { Scene } from '../../src/engine/Scene'
import { Sprite } from '../../src/engine/Sprite'

/** A red picture file and a text, in a page that may lose what it gave to the graphics card. */

// Browsers that hide their players let no page read what it has drawn.
CanvasRenderingContext2D.prototype.getImageData = () => {
  throw new Error('A canvas is read')
}
const scene = new Scene()
await startCanvas(document.querySelector<HTMLElement>('#game')!, scene)

const canvas = new OffscreenCanvas(100, 100)
const pen = canvas.getContext('2d')!
pen.fillStyle = '#f00'
pen.fillRect(0, 0, 100, 100)
const file = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer())
const picture = new Sprite(engine.textures.add('red.png', await engine.files.device.decode(file)))
picture.setPosition(100, 100)
scene.addChild(picture)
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

Object.assign(window, { scene, loseGraphics, giveBack: () => engine.textures.remove('red.png') })
