// Writes no scripts while it runs, which the page forbids.
import 'pixi.js/unsafe-eval'
import { Container, type RenderGroup, Texture, type TextureSource, Ticker, WebGLRenderer } from 'pixi.js'
import './clipping'
import './drawingBatch'
import { engine } from './engine'
import { glyphs } from './GlyphAtlas'
import { InputOverlay } from './InputOverlay'
import { Pacer } from './Pacer'
import { UNUSED_TIME } from './PictureSource'
import type { Scene } from './Scene'
import { Stage } from './Stage'
import { WebFiles } from './WebFiles'
import { settleWritings } from './Writing'

/** How long a picture that was given back must not have been drawn before the graphics card lets go of it. */
const LEAVING_TIME = 1000
/** The graphics that a page has lost come back within so many seconds in which somebody sees it, or not at all. */
const RETURN_TIME = 3

/** The browser lacks what the game is drawn with. */
export class CannotDraw extends Error {}

/**
 * Draws the scene in an element of the page, runs its time and lets it hear the fingers. Tells when the graphics are
 * lost for good.
 */
export async function startCanvas(element: HTMLElement, scene: Scene, graphicsLost = () => {}) {
  const stage = new Stage(element)
  engine.windowSize = stage.windowSize
  // Our loop runs the renderer's own time, too.
  Ticker.system.autoStart = false
  const renderer = new WebGLRenderer()
  const [files] = await Promise.all([
    WebFiles.open(),
    renderer
      .init({
        ...stage.windowSize,
        // At once as it will be: another size later would cost a weak phone its first second.
        resolution: stage.resolution || 1,
        skipExtensionImports: true,
        gcMaxUnusedTime: UNUSED_TIME,
      })
      .catch(error => {
        throw new CannotDraw(String(error))
      }),
  ])
  if (renderer.context.webGLVersion < 2) throw new CannotDraw('WebGL 2 is missing')
  engine.files.device = files
  engine.scene = scene
  new Screen(stage, renderer, scene).start(graphicsLost)
}

/** The canvas in its page: as large as the page allows, at the device's own resolution. */
class Screen {
  private readonly canvas: HTMLCanvasElement
  /** The one place where y turns upwards. */
  private readonly root = new Container({ scale: { x: 1, y: -1 }, y: engine.windowSize.height })
  private readonly overlay: InputOverlay
  private readonly pacer = new Pacer()
  private lastFrame = performance.now()
  private letters = glyphs.generation
  /** Given back, but perhaps still shown. */
  private readonly leaving = new Set<TextureSource>()

  constructor(
    private readonly stage: Stage,
    private readonly renderer: WebGLRenderer,
    scene: Scene,
  ) {
    this.canvas = renderer.canvas as HTMLCanvasElement
    this.root.addChild(scene.view)
    this.overlay = new InputOverlay(stage)
    engine.keyboard = this.overlay
    Object.assign(this.canvas.style, { display: 'block', width: '100%', height: '100%' })
    stage.element.append(this.canvas)
  }

  start(graphicsLost: () => void) {
    this.fit()
    this.hearFingers()
    // A page that the browser had put aside tells only that it is shown.
    const wake = () => engine.audio.setAsleep(document.hidden)
    document.addEventListener('visibilitychange', wake)
    addEventListener('pageshow', wake)
    this.canvas.addEventListener('webglcontextlost', () => this.awaitGraphics(graphicsLost))
    this.canvas.addEventListener('webglcontextrestored', () => this.forgetPlaces())
    engine.textures.onRemove = source => this.leaving.add(source)
    setInterval(() => this.freePictures(), LEAVING_TIME)
    requestAnimationFrame(this.run)
  }

  /** Browsers give them back only to a page that is seen, and a little later. */
  private awaitGraphics(lost: () => void) {
    let seconds = 0
    const watch = setInterval(() => {
      const isBack = !this.renderer.context.isLost
      seconds = document.hidden ? 0 : seconds + 1
      if (!isBack && seconds <= RETURN_TIME) return
      clearInterval(watch)
      if (!isBack) lost()
    }, 1000)
  }

  /** The renderer empties sixteen of them itself, and takes what lay in the others before for ready. */
  private forgetPlaces() {
    const { texture, limits } = this.renderer
    for (let place = 0; place < limits.maxTextures; place++) texture.bind(Texture.EMPTY, place)
  }

  /** The next frame is asked for first, so that nothing that fails in this one ends the game. */
  private readonly run = (now: number) => {
    requestAnimationFrame(this.run)
    const steps = this.pacer.countSteps((now - this.lastFrame) / 1000)
    this.lastFrame = now
    if (this.stage.hasChanged(now)) this.fit()
    if (steps === 0) return
    try {
      for (let i = 0; i < steps; i++) engine.step()
    } finally {
      this.overlay.place()
      settleWritings()
      Ticker.system.update(now)
      this.draw()
    }
  }

  private fit() {
    const { stage, renderer, canvas } = this
    stage.measure()
    if (stage.resolution === 0) return
    renderer.resize(stage.windowSize.width, stage.windowSize.height, stage.resolution)
    glyphs.scale = stage.resolution
    stage.surround(canvas.width, canvas.height)
    this.draw()
  }

  /** When the texture of all letters started anew on the way, whatever has letters is drawn once more. */
  private draw() {
    for (let tries = 0; tries < 3; tries++) {
      if (this.letters !== glyphs.generation && this.root.renderGroup) drawAnew(this.root.renderGroup)
      this.letters = glyphs.generation
      this.renderer.render(this.root)
      if (this.letters === glyphs.generation) return
    }
  }

  private freePictures() {
    for (const source of this.leaving) {
      if (this.renderer.gc.now - source._gcLastUsed < LEAVING_TIME) continue
      source.unload()
      this.leaving.delete(source)
    }
  }

  private hearFingers() {
    const { canvas } = this
    const { touches, audio } = engine
    /** Where the player wrote when this finger went down: its end somewhere else closes the keyboard. */
    const writtenIn = new Map<number, unknown>()
    canvas.addEventListener('pointerdown', event => {
      if (event.pointerType === 'mouse' && event.button !== 0) return
      canvas.setPointerCapture(event.pointerId)
      writtenIn.set(event.pointerId, this.overlay.field)
      touches.began(event.pointerId, this.locate(event))
    })
    canvas.addEventListener('pointermove', event => touches.moved(event.pointerId, this.locate(event)))
    canvas.addEventListener('pointerup', event => {
      this.overlay.take()
      touches.ended(event.pointerId, this.locate(event))
      const { field } = this.overlay
      if (field === writtenIn.get(event.pointerId)) field?.detach()
      writtenIn.delete(event.pointerId)
      // Last, since the first time takes a moment.
      audio.wake()
    })
    canvas.addEventListener('pointercancel', event => {
      writtenIn.delete(event.pointerId)
      touches.cancelled(event.pointerId)
    })
    // Otherwise the browser takes the keyboard away, opens menus or looks for clicks.
    for (const type of ['mousedown', 'touchstart', 'touchend', 'contextmenu']) {
      canvas.addEventListener(type, event => event.cancelable && event.preventDefault(), { passive: false })
    }
  }

  private locate({ clientX, clientY }: PointerEvent) {
    return this.stage.locate(clientX, clientY)
  }
}

function drawAnew(group: RenderGroup) {
  group.structureDidChange = true
  for (const inner of group.renderGroupChildren) drawAnew(inner)
}
