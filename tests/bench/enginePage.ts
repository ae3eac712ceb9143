import { Container, ImageSource, Sprite as PixiSprite, Rectangle, Text, Texture } from 'pixi.js'
import '../../src/engine/clipping'
import '../../src/engine/drawingBatch'
import { engine } from '../../src/engine/engine'
import { Label } from '../../src/engine/Label'
import { Node } from '../../src/engine/Node'
import { Scene } from '../../src/engine/Scene'
import { Sprite } from '../../src/engine/Sprite'
import { measurePictures, PICTURE_HEIGHT, PICTURE_WIDTH, type Picture } from './measurePictures'

/**
 * Draws a hundred walking figures in two versions: with our engine, and directly with the renderer. The second version
 * uses the renderer's fastest kind of text.
 */

const FIGURE_COUNT = 100
/** The number of different looks. Each has an atlas for every layer of a figure. */
const LOOKS = 10
const LAYERS_PER_FIGURE = 4
const FRAMES_PER_ANIMATION = 12
const ATLAS_COLUMNS = 4
/** The width and height of a frame in its atlas. */
const CELL_SIZE = 128
/** The time for which a figure shows each frame of its animation, in frames of the page. */
const TIME_PER_FRAME = 8
const FRAMES_BETWEEN_SORTS = 5
const NAME_CHARACTERS = '赵钱孙李周吴郑王冯陈褚卫蒋沈韩杨朱秦尤许何吕施张孔曹严华金魏陶姜'

/** The place of a frame in its atlas. */
const findCell = (frame: number) => ({
  x: (frame % ATLAS_COLUMNS) * CELL_SIZE,
  y: Math.floor(frame / ATLAS_COLUMNS) * CELL_SIZE,
  width: CELL_SIZE,
  height: CELL_SIZE,
})

/** Draws an atlas with an ellipse in each cell, which turns from frame to frame. */
function drawAtlas(hue: number) {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = CELL_SIZE * ATLAS_COLUMNS
  const pen = canvas.getContext('2d')!
  for (let frame = 0; frame < FRAMES_PER_ANIMATION; frame++) {
    const { x, y } = findCell(frame)
    pen.fillStyle = `hsl(${hue} 60% ${30 + frame * 4}%)`
    pen.beginPath()
    pen.ellipse(x + CELL_SIZE / 2, y + CELL_SIZE / 2, 20 + frame, 50 - frame, frame / 3, 0, Math.PI * 2)
    pen.fill()
  }
  return canvas
}

/** The place and the picture of a figure, which both versions draw. */
class Walker {
  x = 0
  y = 0
  frame = 0
  depth = 0

  constructor(readonly index: number) {}

  /** Each figure walks at its own speed, and along a wavy line. */
  walk(time: number) {
    const distance = this.index * 37 + time * (1 + (this.index % 3) / 2)
    this.x = distance % PICTURE_WIDTH
    this.y = 80 + ((this.index * 53) % 480) + 30 * Math.sin((time + this.index * 11) / 60)
    this.frame = Math.floor((time + this.index) / TIME_PER_FRAME) % FRAMES_PER_ANIMATION
  }

  /** Index of the atlas with the figure's lowest layer. The atlases of the other layers follow. */
  get firstAtlas() {
    return (this.index % LOOKS) * LAYERS_PER_FIGURE
  }

  get name() {
    return Array.from(
      { length: 4 },
      (_, i) => NAME_CHARACTERS[(this.index * 7 + i * 5) % NAME_CHARACTERS.length],
    ).join('')
  }
}

const walkers = Array.from({ length: FIGURE_COUNT }, (_, i) => new Walker(i))
const atlases = Array.from(
  { length: LOOKS * LAYERS_PER_FIGURE },
  (_, i) => new ImageSource({ resource: drawAtlas(i * 9) }),
)
const shadowAtlas = new ImageSource({ resource: drawAtlas(0) })

function sortByDepth() {
  const order = [...walkers].sort((one, other) => other.y - one.y)
  for (let i = 0; i < order.length; i++) order[i]!.depth = i * LAYERS_PER_FIGURE
}

// ---- with our engine

class EngineFigure {
  private readonly shadow = new Sprite('shadow')
  private readonly layers = Array.from({ length: LAYERS_PER_FIGURE }, () => new Sprite())
  private readonly name: Label
  private frame = -1
  private depth = -1

  constructor(
    private readonly walker: Walker,
    shadows: Node,
    figures: Node,
    names: Node,
  ) {
    this.shadow.opacity = 80
    this.shadow.setScale(0.6, 0.2)
    shadows.addChild(this.shadow)
    for (const layer of this.layers) figures.addChild(layer)
    this.name = new Label(walker.name, 18)
    names.addChild(this.name)
  }

  update() {
    const { walker, layers } = this
    this.shadow.setPosition(walker.x, walker.y - 50)
    this.name.setPosition(walker.x, walker.y + 70)
    for (const layer of layers) layer.setPosition(walker.x, walker.y)
    if (this.depth !== walker.depth) {
      this.depth = walker.depth
      for (let i = 0; i < LAYERS_PER_FIGURE; i++) layers[i]!.zOrder = walker.depth + i
    }
    if (this.frame === walker.frame) return
    this.frame = walker.frame
    const { firstAtlas } = walker
    for (let i = 0; i < LAYERS_PER_FIGURE; i++) {
      layers[i]!.setSpriteFrame(engine.frames.get(`${firstAtlas + i}_${walker.frame}`))
    }
  }
}

function makeEnginePicture(): Picture {
  for (const [i, source] of atlases.entries()) {
    const frames = Array.from({ length: FRAMES_PER_ANIMATION }, (_, frame) => [
      `${i}_${frame}`,
      { rect: findCell(frame) },
    ])
    engine.frames.addList(`atlas${i}`, new Texture({ source }), Object.fromEntries(frames))
  }
  const shadow = { rect: findCell(0) }
  engine.frames.addList('shadow', new Texture({ source: shadowAtlas }), { shadow })
  const scene = new Scene()
  scene.view.scale.y = -1
  scene.view.position.y = PICTURE_HEIGHT
  const addLayer = () => {
    const layer = new Node()
    layer.enableRenderGroup()
    scene.addChild(layer)
    return layer
  }
  const shadows = addLayer()
  const figureLayer = addLayer()
  const names = addLayer()
  const figures = walkers.map(walker => new EngineFigure(walker, shadows, figureLayer, names))
  return {
    root: scene.view,
    update() {
      for (const figure of figures) figure.update()
    },
  }
}

// ---- directly with the renderer

class DirectFigure {
  private readonly shadow: PixiSprite
  private readonly layers = Array.from({ length: LAYERS_PER_FIGURE }, () => new PixiSprite({ anchor: 0.5 }))
  private readonly name: Text
  private frame = -1
  private depth = -1

  /** `textures` has the frames of each atlas. */
  constructor(
    private readonly walker: Walker,
    private readonly textures: readonly (readonly Texture[])[],
    shadowTexture: Texture,
    shadows: Container,
    figures: Container,
    names: Container,
  ) {
    const scale = { x: 0.6, y: 0.2 }
    this.shadow = new PixiSprite({ texture: shadowTexture, anchor: 0.5, alpha: 80 / 255, scale })
    shadows.addChild(this.shadow)
    figures.addChild(...this.layers)
    const style = { fontFamily: 'Noto Sans CJK SC', fontSize: 18, fill: 0xffffff }
    this.name = new Text({ text: walker.name, anchor: 0.5, style })
    names.addChild(this.name)
  }

  update() {
    const { walker, layers } = this
    const y = PICTURE_HEIGHT - walker.y
    this.shadow.position.set(walker.x, y + 50)
    this.name.position.set(walker.x, y - 70)
    for (const layer of layers) layer.position.set(walker.x, y)
    if (this.depth !== walker.depth) {
      this.depth = walker.depth
      for (let i = 0; i < LAYERS_PER_FIGURE; i++) layers[i]!.zIndex = walker.depth + i
    }
    if (this.frame === walker.frame) return
    this.frame = walker.frame
    const { firstAtlas } = walker
    for (let i = 0; i < LAYERS_PER_FIGURE; i++)
      layers[i]!.texture = this.textures[firstAtlas + i]![walker.frame]!
  }
}

function makeRendererPicture(): Picture {
  const cutFrame = (source: ImageSource, frame: number) => {
    const { x, y, width, height } = findCell(frame)
    return new Texture({ source, frame: new Rectangle(x, y, width, height) })
  }
  const textures = atlases.map(source =>
    Array.from({ length: FRAMES_PER_ANIMATION }, (_, i) => cutFrame(source, i)),
  )
  const shadowTexture = cutFrame(shadowAtlas, 0)
  const root = new Container()
  const shadows = new Container({ isRenderGroup: true })
  const figureLayer = new Container({ isRenderGroup: true, sortableChildren: true })
  const names = new Container({ isRenderGroup: true })
  root.addChild(shadows, figureLayer, names)
  const figures = walkers.map(
    walker => new DirectFigure(walker, textures, shadowTexture, shadows, figureLayer, names),
  )
  return {
    root,
    update() {
      for (const figure of figures) figure.update()
    },
  }
}

/** Moves the figures, which is the same work for both versions. */
function prepare(time: number) {
  for (const walker of walkers) walker.walk(time)
  if (time % FRAMES_BETWEEN_SORTS === 0) sortByDepth()
}

await measurePictures({ ours: makeEnginePicture(), direct: makeRendererPicture() }, prepare)
