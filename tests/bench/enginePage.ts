import { Container, ImageSource, Sprite as PixiSprite, Rectangle, Text, Texture } from 'pixi.js'
import '../../src/engine/clipping'
import '../../src/engine/drawingBatch'
import { engine } from '../../src/engine/engine'
import { Label } from '../../src/engine/Label'
import { Node } from '../../src/engine/Node'
import { Scene } from '../../src/engine/Scene'
import { Sprite } from '../../src/engine/Sprite'
import { HEIGHT, measurePictures, type Picture, WIDTH } from './measurePictures'

/**
 * Draws a hundred walking figures in two versions: with our engine, and directly with the renderer, there with its
 * fastest kind of text.
 */

const FIGURES = 100
const LOOKS = 10
const LAYERS = 4
const FRAMES = 12
const CELL = 128
const STEPS_PER_FRAME = 8
const SORTING_INTERVAL = 5
const NAMES = '赵钱孙李周吴郑王冯陈褚卫蒋沈韩杨朱秦尤许何吕施张孔曹严华金魏陶姜'

function drawAtlas(hue: number) {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = CELL * 4
  const pen = canvas.getContext('2d')!
  for (let i = 0; i < FRAMES; i++) {
    const x = (i % 4) * CELL + CELL / 2
    const y = Math.floor(i / 4) * CELL + CELL / 2
    pen.fillStyle = `hsl(${hue} 60% ${30 + i * 4}%)`
    pen.beginPath()
    pen.ellipse(x, y, 20 + i, 50 - i, i / 3, 0, Math.PI * 2)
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

  walk(time: number) {
    const distance = this.index * 37 + time * (1 + (this.index % 3) / 2)
    this.x = distance % WIDTH
    this.y = 80 + ((this.index * 53) % 480) + 30 * Math.sin((time + this.index * 11) / 60)
    this.frame = Math.floor((time + this.index) / STEPS_PER_FRAME) % FRAMES
  }
}

function nameOf(index: number) {
  return Array.from({ length: 4 }, (_, i) => NAMES[(index * 7 + i * 5) % NAMES.length]).join('')
}

const walkers = Array.from({ length: FIGURES }, (_, i) => new Walker(i))
const sources = Array.from(
  { length: LOOKS * LAYERS },
  (_, i) => new ImageSource({ resource: drawAtlas(i * 9) }),
)
const shadowSource = new ImageSource({ resource: drawAtlas(0) })

function sortByDepth() {
  const order = [...walkers].sort((one, other) => other.y - one.y)
  for (let i = 0; i < order.length; i++) order[i]!.depth = i * LAYERS
}

function makeOurs(): Picture {
  sources.forEach((source, look) => {
    const list = Object.fromEntries(
      Array.from({ length: FRAMES }, (_, i) => [
        `${look}_${i}`,
        { rect: { x: (i % 4) * CELL, y: Math.floor(i / 4) * CELL, width: CELL, height: CELL } },
      ]),
    )
    engine.frames.addList(`look${look}`, new Texture({ source }), list)
  })
  engine.frames.addList('shadow', new Texture({ source: shadowSource }), {
    shadow: { rect: { x: 0, y: 0, width: CELL, height: CELL } },
  })
  const scene = new Scene()
  scene.view.scale.y = -1
  scene.view.position.y = HEIGHT
  const [shadows, figures, names] = [new Node(), new Node(), new Node()]
  for (const layer of [shadows, figures, names]) {
    layer.enableRenderGroup()
    scene.addChild(layer)
  }
  const views = walkers.map(walker => {
    const shadow = new Sprite('shadow')
    shadow.opacity = 80
    shadow.setScale(0.6, 0.2)
    shadows.addChild(shadow)
    const layers = Array.from({ length: LAYERS }, () => new Sprite())
    for (const layer of layers) figures.addChild(layer)
    const name = new Label(nameOf(walker.index), 18)
    names.addChild(name)
    return { walker, shadow, layers, name, frame: -1, depth: -1 }
  })
  return {
    root: scene.view,
    update() {
      for (const view of views) {
        const { walker, layers } = view
        view.shadow.setPosition(walker.x, walker.y - 50)
        view.name.setPosition(walker.x, walker.y + 70)
        for (const layer of layers) layer.setPosition(walker.x, walker.y)
        if (view.depth !== walker.depth) {
          view.depth = walker.depth
          for (let i = 0; i < LAYERS; i++) layers[i]!.zOrder = walker.depth + i
        }
        if (view.frame === walker.frame) continue
        view.frame = walker.frame
        const look = (walker.index % LOOKS) * LAYERS
        for (let i = 0; i < LAYERS; i++) {
          layers[i]!.setSpriteFrame(engine.frames.get(`${look + i}_${walker.frame}`))
        }
      }
    },
  }
}

function makeDirect(): Picture {
  const cut = (source: ImageSource, i: number) =>
    new Texture({ source, frame: new Rectangle((i % 4) * CELL, Math.floor(i / 4) * CELL, CELL, CELL) })
  const textures = sources.map(source => Array.from({ length: FRAMES }, (_, i) => cut(source, i)))
  const shadowTexture = cut(shadowSource, 0)
  const root = new Container()
  const [shadows, figures, names] = [0, 1, 2].map(() => new Container({ isRenderGroup: true })) as [
    Container,
    Container,
    Container,
  ]
  figures.sortableChildren = true
  root.addChild(shadows, figures, names)
  const views = walkers.map(walker => {
    const shadow = new PixiSprite({
      texture: shadowTexture,
      anchor: 0.5,
      alpha: 80 / 255,
      scale: { x: 0.6, y: 0.2 },
    })
    shadows.addChild(shadow)
    const layers = Array.from({ length: LAYERS }, () => new PixiSprite({ anchor: 0.5 }))
    figures.addChild(...layers)
    const name = new Text({
      text: nameOf(walker.index),
      anchor: 0.5,
      style: { fontFamily: 'Noto Sans CJK SC', fontSize: 18, fill: 0xffffff },
    })
    names.addChild(name)
    return { walker, shadow, layers, name, frame: -1, depth: -1 }
  })
  return {
    root,
    update() {
      for (const view of views) {
        const { walker, layers } = view
        const y = HEIGHT - walker.y
        view.shadow.position.set(walker.x, y + 50)
        view.name.position.set(walker.x, y - 70)
        for (const layer of layers) layer.position.set(walker.x, y)
        if (view.depth !== walker.depth) {
          view.depth = walker.depth
          for (let i = 0; i < LAYERS; i++) layers[i]!.zIndex = walker.depth + i
        }
        if (view.frame === walker.frame) continue
        view.frame = walker.frame
        const look = (walker.index % LOOKS) * LAYERS
        for (let i = 0; i < LAYERS; i++) layers[i]!.texture = textures[look + i]![walker.frame]!
      }
    },
  }
}

function prepare(time: number) {
  for (const walker of walkers) walker.walk(time)
  if (time % SORTING_INTERVAL === 0) sortByDepth()
}

await measurePictures({ ours: makeOurs(), direct: makeDirect() }, prepare)
