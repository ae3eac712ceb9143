import { CanvasSource, DOMAdapter, Texture } from 'pixi.js'
import { ClippingNode } from '../../src/engine/ClippingNode'
import { grey } from '../../src/engine/ColorProgram'
import { DrawNode } from '../../src/engine/DrawNode'
import { engine } from '../../src/engine/engine'
import type { Frame } from '../../src/engine/Frame'
import type { Point } from '../../src/engine/geometry'
import { ImageView } from '../../src/engine/ImageView'
import { Label } from '../../src/engine/Label'
import { Node } from '../../src/engine/Node'
import { ProgressTimer } from '../../src/engine/ProgressTimer'
import { Scene } from '../../src/engine/Scene'
import { ScrollingTexture } from '../../src/engine/ScrollingTexture'
import { Sprite } from '../../src/engine/Sprite'
import { TextField } from '../../src/engine/TextField'

const BALL_COUNT = 300
const ROW_COUNT = 20
const ROW_HEIGHT = 44
const INK = { r: 16, g: 26, b: 24 }
const GOLD = { r: 217, g: 183, b: 106 }

type Pen = CanvasRenderingContext2D

/** Draws a texture of this size. */
function draw(width: number, height: number, paint: (pen: Pen) => void) {
  const canvas = DOMAdapter.get().createCanvas(width, height)
  paint(canvas.getContext('2d') as Pen)
  return new Texture({ source: new CanvasSource({ resource: canvas as HTMLCanvasElement }) })
}

/** Draws an atlas with a ball, a board with corners of different colours, and a plate. */
function drawAtlas() {
  const texture = draw(256, 64, pen => {
    pen.fillStyle = '#e05030'
    pen.beginPath()
    pen.arc(20, 20, 18, 0, Math.PI * 2)
    pen.fill()
    pen.fillStyle = '#8d7a4c'
    pen.fillRect(64, 0, 60, 60)
    pen.fillStyle = '#24413a'
    pen.fillRect(68, 4, 52, 52)
    const corners: [string, number, number][] = [
      ['#ff0000', 64, 0],
      ['#00ff00', 112, 0],
      ['#0000ff', 64, 48],
      ['#ffff00', 112, 48],
    ]
    for (const [color, x, y] of corners) {
      pen.fillStyle = color
      pen.fillRect(x, y, 12, 12)
    }
    pen.fillStyle = '#3f7566'
    pen.fillRect(128, 0, 60, 60)
  })
  engine.frames.addList('test.plist', texture, {
    ball: { rect: { x: 0, y: 0, width: 40, height: 40 } },
    board: { rect: { x: 64, y: 0, width: 60, height: 60 } },
    plate: { rect: { x: 128, y: 0, width: 60, height: 60 } },
    // A frame with trimmed edges: the atlas has only the lower right quarter of the ball.
    quarter: {
      rect: { x: 20, y: 20, width: 20, height: 20 },
      offset: { x: 20, y: 20 },
      originalSize: { width: 40, height: 40 },
    },
  })
}

/** Makes a board whose corners keep their size when it is stretched. */
function makeBoard(width: number, height: number, x: number, y: number) {
  const board = new ImageView('board')
  board.scale9 = true
  board.setCapInsets({ x: 12, y: 12, width: 36, height: 36 })
  board.setContentSize(width, height)
  board.setPosition(x, y)
  return board
}

/** A button that counts its clicks, and knows whether a finger holds it. */
export class Plate extends ImageView {
  clicks = 0
  isHeld = false

  /** A plate that does not swallow a touch lets it pass to the plates below. */
  constructor(name: string, x: number, y: number, swallow = true) {
    super('plate')
    this.name = name
    this.scale9 = true
    this.setCapInsets({ x: 8, y: 8, width: 44, height: 44 })
    this.setContentSize(90, 44)
    this.setPosition(x, y)
    const label = new Label(name, 18)
    label.setPosition(45, 22)
    this.addChild(label)
    engine.touches.listen(this, {
      swallow,
      began: ({ point }) => {
        this.isHeld = this.isVisibleAt(point)
        return this.isHeld
      },
      ended: ({ point }) => {
        if (this.isVisibleAt(point)) this.clicks++
      },
      finished: () => {
        this.isHeld = false
      },
    })
  }
}

/** Shows one of everything that the engine can draw and touch, without loading a file. */
export class TestScene extends Scene {
  readonly listRows = new Node()
  readonly textField = new TextField()
  readonly plates: Record<string, Plate> = {}
  /** The invisible parent of a plate. */
  readonly hidden = new Node()
  private readonly flow: ScrollingTexture
  private readonly timer = new ProgressTimer('board')
  private readonly balls = new Node()
  private readonly pulsingLabel = new Label('渐隐', 24)
  private readonly colorfulLabel = new Label('■', 60)
  private time = 0

  constructor() {
    drawAtlas()
    super()
    const stripes = makeStripes()
    const disc = makeDisc()
    this.flow = new ScrollingTexture(stripes, disc)
    this.addBackground()
    this.addBalls()
    this.addTexts()
    this.addList()
    this.addTextField()
    this.addPictures()
    this.addPlates()
    this.addStripes(stripes, disc, 960, 0)
    this.addStripes(stripes, disc, 1030, 0.25)
    this.schedule(seconds => this.animate(seconds))
  }

  /** Adds stripes behind a round mask, scrolled by this share of their width. */
  private addStripes(stripes: Frame, disc: Frame, x: number, offset: number) {
    const picture = new ScrollingTexture(stripes, disc)
    picture.setContentSize(60, 60)
    picture.setPosition(x, 500)
    picture.setOffset(offset, 0)
    this.addChild(picture)
  }

  private animate(seconds: number) {
    this.time += seconds
    // Swings between 1 and -1 every two seconds.
    const swing = Math.cos(this.time * Math.PI)
    this.flow.setOffset(this.time / 4, 0)
    this.timer.percentage = (this.time * 25) % 100
    this.pulsingLabel.opacity = 157 + 98 * swing
    this.colorfulLabel.color = { r: 255, g: 127 + 127 * swing, b: 0 }
    this.moveBalls()
  }

  /** The state that tests compare, in a browser and without one. */
  describe() {
    return {
      text: this.textField.text,
      isWriting: this.textField.isAttached,
      scrolled: Math.round(this.listRows.y),
      clicks: Object.fromEntries(Object.values(this.plates).map(({ name, clicks }) => [name, clicks])),
      held: Object.values(this.plates).flatMap(({ name, isHeld }) => (isHeld ? [name] : [])),
    }
  }

  private addBackground() {
    const ground = new DrawNode()
    ground.drawRect({ x: 0, y: 0, width: engine.windowSize.width, height: 640 }, INK)
    this.addChild(ground, -1)
  }

  private addBalls() {
    this.balls.enableRenderGroup()
    this.addChild(this.balls)
    for (let i = 0; i < BALL_COUNT; i++) {
      const ball = new Sprite('ball')
      ball.setScale(0.5)
      ball.color = { r: 255, g: 100 + ((i * 37) % 155), b: (i * 71) % 255 }
      ball.y = 120 + Math.floor(i / 20) * 18
      this.balls.addChild(ball)
    }
    this.moveBalls()
  }

  private moveBalls() {
    for (const [i, ball] of this.balls.children.entries()) {
      ball.x = 50 + (i % 20) * 22 - 20 * Math.cos((this.time * Math.PI) / (1 + (i % 7) / 7))
    }
  }

  private addTexts() {
    const title = new Label('青冥仙途 · Engine test 123', 30)
    title.color = GOLD
    title.setShadow({ r: 0, g: 0, b: 0 }, 2, -2)
    title.setAnchorPoint(0, 0.5)
    title.setPosition(30, 600)
    this.addChild(title)
    const text = new Label('固定宽度的文字会自动换行，words stay whole，标点也在。', 20)
    text.setDimensions(440, 0)
    text.setAnchorPoint(0, 1)
    text.setPosition(30, 560)
    this.addChild(text)
    this.pulsingLabel.setPosition(440, 600)
    this.addChild(this.pulsingLabel)
    this.colorfulLabel.setShadow({ r: 0, g: 0, b: 0 }, 1, -1)
    this.colorfulLabel.setPosition(700, 520)
    this.addChild(this.colorfulLabel)
  }

  private addList() {
    const view = new ClippingNode()
    view.name = 'list'
    view.setPosition(540, 60)
    view.setContentSize(240, 300)
    view.addChild(this.listRows)
    this.addChild(view)
    for (let i = 0; i < ROW_COUNT; i++) {
      const row = makeBoard(240, ROW_HEIGHT - 4, 0, 300 - i * ROW_HEIGHT)
      row.setAnchorPoint(0, 1)
      const label = new Label(`第${i + 1}行`, 20)
      label.setPosition(120, 20)
      row.addChild(label)
      this.listRows.addChild(row)
    }
    let last: Readonly<Point>
    engine.touches.listen(view, {
      swallow: true,
      began: ({ point }) => {
        last = point
        return view.isVisibleAt(point)
      },
      moved: ({ point }) => {
        const end = ROW_COUNT * ROW_HEIGHT - view.height
        this.listRows.y = Math.min(end, Math.max(0, this.listRows.y + point.y - last.y))
        last = point
      },
    })
  }

  private addTextField() {
    const board = makeBoard(260, 50, 660, 410)
    this.addChild(board)
    const { textField } = this
    textField.setAnchorPoint(0, 0.5)
    textField.setContentSize(230, 36)
    textField.setPosition(15, 25)
    textField.maxLength = 8
    textField.placeHolder = '请输入内容'
    board.addChild(textField)
  }

  private addPictures() {
    const board = makeBoard(280, 300, 960, 210)
    this.addChild(board)
    // This board is narrower than its two corners together.
    board.addChild(makeBoard(16, 100, 250, 150))
    const add = (picture: Sprite, x: number, y: number) => {
      picture.setPosition(x, y)
      board.addChild(picture)
    }
    add(new Sprite('ball'), 40, 250)
    const greyBall = new Sprite('ball')
    greyBall.setProgram(grey)
    add(greyBall, 100, 250)
    add(new Sprite('quarter'), 160, 250)
    const turned = new Sprite('board')
    turned.rotation = 30
    add(turned, 60, 160)
    const mirrored = new Sprite('board')
    mirrored.scaleX = -1
    add(mirrored, 150, 160)
    this.timer.setPosition(60, 60)
    board.addChild(this.timer)
    this.flow.setPosition(120, 20)
    board.addChild(this.flow)
  }

  private addPlates() {
    const add = (plate: Plate, parent: Node = this) => {
      this.plates[plate.name] = plate
      parent.addChild(plate)
    }
    add(new Plate('left', 70, 60))
    add(new Plate('right', 200, 60))
    // These two plates overlap, and the upper one lets touches pass.
    add(new Plate('below', 330, 60))
    add(new Plate('above', 350, 50, false))
    this.hidden.visible = false
    this.addChild(this.hidden)
    add(new Plate('hidden', 70, 60), this.hidden)
  }
}

function makeStripes() {
  const texture = draw(64, 64, pen => {
    pen.fillStyle = '#3060c0'
    pen.fillRect(0, 0, 64, 64)
    pen.fillStyle = '#ffffff'
    pen.fillRect(0, 0, 16, 64)
  })
  return engine.textures.add('stripes', texture.source)
}

function makeDisc() {
  const texture = draw(100, 100, pen => {
    pen.fillStyle = '#ffffff'
    pen.beginPath()
    pen.arc(50, 50, 48, 0, Math.PI * 2)
    pen.fill()
  })
  return engine.textures.add('disc', texture.source)
}
