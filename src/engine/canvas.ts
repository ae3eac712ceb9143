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
import { PointerInput } from './PointerInput'
import type { Scene } from './Scene'
import { Stage } from './Stage'
import { redrawRescaledTexts } from './TextDrawing'
import { WebFiles } from './WebFiles'

/** A removed picture stays on the GPU until it has not been drawn for this long. */
const UNLOAD_DELAY_MS = 1000
/** If a lost WebGL context has not come back after the page was visible for this long, it is lost for good. */
const MAX_CONTEXT_LOSS_SECONDS = 3
/** A frame is drawn up to this many times until all its letters fit into the glyph atlas. */
const MAX_DRAW_TRIES = 3

/** The browser does not offer WebGL 2. */
export class MissingWebGlError extends Error {}

/**
 * Starts the game loop, which draws the scene in an element of the page and passes touches on. Calls `onGraphicsLost` if
 * the WebGL context is lost for good.
 */
export async function startCanvas(element: HTMLElement, scene: Scene, onGraphicsLost = () => {}) {
  const stage = new Stage(element)
  engine.windowSize = stage.windowSize
  // The renderer's clock does not run by itself: the game loop updates it.
  Ticker.system.autoStart = false
  const [files, renderer] = await Promise.all([WebFiles.open(), makeRenderer(stage)])
  engine.files.device = files
  engine.scene = scene
  new GameCanvas(stage, renderer, scene).start(onGraphicsLost)
}

async function makeRenderer({ windowSize, resolution }: Stage) {
  const renderer = new WebGLRenderer()
  const options = {
    ...windowSize,
    // Starts in the final resolution, because changing it later takes a second on a slow phone.
    resolution: resolution || 1,
    skipExtensionImports: true,
    gcMaxUnusedTime: MAX_UNUSED_MS,
  }
  await renderer.init(options).catch(error => {
    throw new MissingWebGlError(String(error))
  })
  if (renderer.context.webGLVersion < 2) throw new MissingWebGlError('WebGL 2 is missing')
  return renderer
}

/** Runs the game loop on a canvas that is as large as the page allows, in the resolution of the device. */
class GameCanvas {
  private readonly canvas: HTMLCanvasElement
  /** Flips the whole scene, since the renderer counts y downwards, but the game upwards. */
  private readonly root = new Container({ scale: { x: 1, y: -1 }, y: engine.windowSize.height })
  private readonly overlay: InputOverlay
  private readonly timestep = new FixedTimestep()
  private lastFrameTime = performance.now()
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

  start(onGraphicsLost: () => void) {
    this.resize()
    new PointerInput(this.canvas, this.stage, this.overlay)
    const updateSound = () => engine.audio.setSuspended(document.hidden)
    document.addEventListener('visibilitychange', updateSound)
    // The only event of a page that returns from the browser's back/forward cache
    addEventListener('pageshow', updateSound)
    this.canvas.addEventListener('webglcontextlost', () => this.waitForContext(onGraphicsLost))
    this.canvas.addEventListener('webglcontextrestored', () => this.resetTextureUnits())
    engine.textures.onRemove = source => this.removedSources.add(source)
    setInterval(() => this.unloadRemovedPictures(), UNLOAD_DELAY_MS)
    requestAnimationFrame(this.runFrame)
  }

  /** Browsers restore a lost context only while the page is visible, and not at once. */
  private waitForContext(onGraphicsLost: () => void) {
    let visibleSeconds = 0
    const timer = setInterval(() => {
      const { isLost } = this.renderer.context
      visibleSeconds = document.hidden ? 0 : visibleSeconds + 1
      const mayComeBack = isLost && visibleSeconds <= MAX_CONTEXT_LOSS_SECONDS
      if (mayComeBack) return
      clearInterval(timer)
      if (isLost) onGraphicsLost()
    }, 1000)
  }

  /** After a lost context the renderer resets only 16 texture units, and believes that the others are still bound. */
  private resetTextureUnits() {
    const { texture, limits } = this.renderer
    for (let unit = 0; unit < limits.maxTextures; unit++) texture.bind(Texture.EMPTY, unit)
  }

  private readonly runFrame = (now: number) => {
    // The next frame is requested first, so that the game goes on even if this one fails.
    requestAnimationFrame(this.runFrame)
    const steps = this.timestep.countSteps((now - this.lastFrameTime) / 1000)
    this.lastFrameTime = now
    if (this.stage.hasChanged(now)) this.resize()
    if (steps === 0) return
    try {
      for (let i = 0; i < steps; i++) engine.step()
    } finally {
      // The frame is drawn even after an error in a step, so that the player sees the game go on.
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
    for (let tries = 0; tries < MAX_DRAW_TRIES; tries++) {
      const { generation } = glyphs
      const { renderGroup } = this.root
      if (generation !== this.drawnGeneration && renderGroup) invalidateRenderGroup(renderGroup)
      this.drawnGeneration = generation
      this.renderer.render(this.root)
      if (glyphs.generation === generation) return
    }
  }

  private unloadRemovedPictures() {
    for (const source of this.removedSources) {
      if (this.renderer.gc.now - source._gcLastUsed < UNLOAD_DELAY_MS) continue
      source.unload()
      this.removedSources.delete(source)
    }
  }
}

/** Makes the renderer collect everything in this group anew. */
function invalidateRenderGroup(group: RenderGroup) {
  group.structureDidChange = true
  for (const inner of group.renderGroupChildren) invalidateRenderGroup(inner)
}
