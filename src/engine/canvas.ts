import './clipping'
import './drawingBatch'
import { WebGLRenderer } from 'pixi.js'
import { engine, STEP } from './engine'
import { glyphs } from './GlyphAtlas'
import type { Scene } from './Scene'

const HEIGHT = 640
const MIN_WIDTH = 960
const MAX_WIDTH = 1386
const MOST_STEPS = 4

/** The design window's width follows the shape of the screen. */
export function widthFor(screenWidth: number, screenHeight: number) {
  return Math.round(Math.min(MAX_WIDTH, Math.max(MIN_WIDTH, (HEIGHT * screenWidth) / screenHeight)))
}

/** Draws the scene in an element of the page, runs its time and lets it hear the fingers. */
export async function startCanvas(element: HTMLElement, scene: Scene) {
  const { width, height } = engine.windowSize
  const renderer = new WebGLRenderer()
  await renderer.init({ width, height, resolution: 1, backgroundColor: 0 })
  element.append(renderer.canvas as HTMLCanvasElement)
  scene.view.scale.y = -1
  scene.view.position.y = height
  engine.scene = scene
  let last = performance.now()
  let rest = 0
  const run = (now: number) => {
    requestAnimationFrame(run)
    rest = Math.min(rest + (now - last) / 1000, MOST_STEPS * STEP)
    last = now
    for (; rest >= STEP; rest -= STEP) engine.step()
    renderer.render(scene.view)
  }
  requestAnimationFrame(run)
}
