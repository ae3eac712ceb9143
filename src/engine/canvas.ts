// Keeps the renderer from generating code at run time, which the page's security policy forbids
import 'pixi.js/unsafe-eval'
import { Container, type RenderGroup, Texture, type TextureSource, Ticker, WebGLRenderer } from 'pixi.js'
import './clipping'
import './drawingBatch'
import { engine } from './engine'
import { FixedTimestep } from './FixedTimestep'
import { glyphs } from './GlyphAtlas'
import { InputOverlay } from './InputOverlay'
import { MAX_UNUSED_MS } from './PictureSource'
import type { Scene } from './Scene'
import { Stage } from './Stage'
import { redrawRescaledTexts } from './TextDrawing'
import type { TextField } from './TextField'
import { WebFiles } from './WebFiles'

/** A removed picture stays on the GPU until it has not been drawn for this long. */
const UNLOAD_DELAY_MS = 1000
/** A lost WebGL context comes back within this time, during which the page must be visible, or not at all. */
const MAX_CONTEXT_LOSS_SECONDS = 3

/** The browser does not offer WebGL 2. */
export class MissingWebGlError extends Error {}

/**
 * Starts the game loop, which draws the scene in an element of the page and passes touches on. Calls `graphicsLost` if
 * the WebGL context is lost for good.
 */
export async function startCanvas(element: HTMLElement, scene: Scene, graphicsLost = () => {}) {
  const stage = new Stage(element)
  engine.windowSize = stage.windowSize
  // The game loop updates the renderer's clock, too.
  Ticker.system.autoStart = false
  const renderer = new WebGLRenderer()
  const [files] = await Promise.all([
    WebFiles.open(),
    renderer
      .init({
        ...stage.windowSize,
        // The final resolution from the start: a change would cost a slow phone its first second.
        resolution: stage.resolution || 1,
        skipExtensionImports: true,
        gcMaxUnusedTime: MAX_UNUSED_MS,
      })
      .catch(error => {
        throw new MissingWebGlError(String(error))
      }),
  ])
  if (renderer.context.webGLVersion < 2) throw new MissingWebGlError('WebGL 2 is missing')
  engine.files.device = files
  engine.scene = scene
  new GameCanvas(stage, renderer, scene).start(graphicsLost)
}

/** Runs the game loop on a canvas that is as large as the page allows, in the resolution of the device. */
class GameCanvas {
  private readonly canvas: HTMLCanvasElement
  /** The renderer counts y downwards, but the game upwards: it is flipped only here. */
  private readonly root = new Container({ scale: { x: 1, y: -1 }, y: engine.windowSize.height })
  private readonly overlay: InputOverlay
  private readonly timestep = new FixedTimestep()
  private lastFrame = performance.now()
  /** Generation of the glyph atlas with which the scene was drawn last. */
  private drawnGeneration = glyphs.generation
  /** Pictures that were removed from the cache, but may still be shown. */
  private readonly removedSources = new Set<TextureSource>()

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
    this.resize()
    this.listenToPointers()
    const updateSound = () => engine.audio.setSuspended(document.hidden)
    document.addEventListener('visibilitychange', updateSound)
    // The only event of a page that returns from the browser's back/forward cache
    addEventListener('pageshow', updateSound)
    this.canvas.addEventListener('webglcontextlost', () => this.waitForContext(graphicsLost))
    this.canvas.addEventListener('webglcontextrestored', () => this.resetTextureUnits())
    engine.textures.onRemove = source => this.removedSources.add(source)
    setInterval(() => this.unloadRemovedPictures(), UNLOAD_DELAY_MS)
    requestAnimationFrame(this.run)
  }

  /** Browsers restore a lost context only while the page is visible, and not at once. */
  private waitForContext(graphicsLost: () => void) {
    let visibleSeconds = 0
    const timer = setInterval(() => {
      const isBack = !this.renderer.context.isLost
      visibleSeconds = document.hidden ? 0 : visibleSeconds + 1
      if (!isBack && visibleSeconds <= MAX_CONTEXT_LOSS_SECONDS) return
      clearInterval(timer)
      if (!isBack) graphicsLost()
    }, 1000)
  }

  /** After a lost context the renderer resets only 16 texture units, and believes that the others are still bound. */
  private resetTextureUnits() {
    const { texture, limits } = this.renderer
    for (let unit = 0; unit < limits.maxTextures; unit++) texture.bind(Texture.EMPTY, unit)
  }

  private readonly run = (now: number) => {
    // Requested first, so that the game goes on even if this frame fails.
    requestAnimationFrame(this.run)
    const steps = this.timestep.countSteps((now - this.lastFrame) / 1000)
    this.lastFrame = now
    if (this.stage.hasChanged(now)) this.resize()
    if (steps === 0) return
    try {
      for (let i = 0; i < steps; i++) engine.step()
    } finally {
      this.overlay.followField()
      redrawRescaledTexts()
      Ticker.system.update(now)
      this.draw()
    }
  }

  private resize() {
    const { stage, renderer, canvas } = this
    stage.measure()
    if (stage.resolution === 0) return
    renderer.resize(stage.windowSize.width, stage.windowSize.height, stage.resolution)
    glyphs.scale = stage.resolution
    stage.fitToCanvas(canvas.width, canvas.height)
    this.draw()
  }

  /** Draws once more if the glyph atlas was emptied while drawing, because all texts need new letters then. */
  private draw() {
    for (let tries = 0; tries < 3; tries++) {
      if (this.drawnGeneration !== glyphs.generation && this.root.renderGroup)
        invalidateRenderGroup(this.root.renderGroup)
      this.drawnGeneration = glyphs.generation
      this.renderer.render(this.root)
      if (this.drawnGeneration === glyphs.generation) return
    }
  }

  private unloadRemovedPictures() {
    for (const source of this.removedSources) {
      if (this.renderer.gc.now - source._gcLastUsed < UNLOAD_DELAY_MS) continue
      source.unload()
      this.removedSources.delete(source)
    }
  }

  private listenToPointers() {
    const { canvas } = this
    const { touches, audio } = engine
    /** The text field that was being edited when a finger went down. */
    const fieldByFinger = new Map<number, TextField | null>()
    canvas.addEventListener('pointerdown', event => {
      if (event.pointerType === 'mouse' && event.button !== 0) return
      canvas.setPointerCapture(event.pointerId)
      fieldByFinger.set(event.pointerId, this.overlay.field)
      touches.began(event.pointerId, this.toDesignPoint(event))
    })
    canvas.addEventListener('pointermove', event => touches.moved(event.pointerId, this.toDesignPoint(event)))
    canvas.addEventListener('pointerup', event => {
      this.overlay.applyText()
      touches.ended(event.pointerId, this.toDesignPoint(event))
      // A touch beside the edited field closes the keyboard, unless it has just opened another field.
      const { field } = this.overlay
      if (field === fieldByFinger.get(event.pointerId)) field?.detach()
      fieldByFinger.delete(event.pointerId)
      // Last, because opening the audio output takes a moment.
      audio.unlock()
    })
    canvas.addEventListener('pointercancel', event => {
      fieldByFinger.delete(event.pointerId)
      touches.cancelled(event.pointerId)
    })
    // Otherwise the browser would close the keyboard, open its context menu or wait for double clicks.
    for (const type of ['mousedown', 'touchstart', 'touchend', 'contextmenu']) {
      canvas.addEventListener(type, event => event.cancelable && event.preventDefault(), { passive: false })
    }
  }

  private toDesignPoint({ clientX, clientY }: PointerEvent) {
    return this.stage.toDesignPoint(clientX, clientY)
  }
}

/** Makes the renderer collect everything in this group anew. */
function invalidateRenderGroup(group: RenderGroup) {
  group.structureDidChange = true
  for (const inner of group.renderGroupChildren) invalidateRenderGroup(inner)
}
