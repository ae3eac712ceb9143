import { stepActions } from './actions'
import { Files } from './Files'
import { FrameCache } from './FrameCache'
import type { Size } from './geometry'
import { type Keyboard, noKeyboard } from './Keyboard'
import type { Scene } from './Scene'
import { Sounds } from './Sounds'
import { SteadyClock } from './SteadyClock'
import { TextureCache } from './TextureCache'
import { TouchDispatcher } from './touch'

/** The game counts in frames of this many seconds, whatever the display does. */
export const STEP = 1 / 60
/** What waited outside while the page slept comes in within its first steps. */
const WAKING_STEPS = 30

/** What the whole client shares of the engine: one picture, one loop, one set of caches. */
class Engine {
  scene: Scene | null = null
  /** The design window; the width follows the screen's shape. */
  windowSize: Size = { width: 1136, height: 640 }

  readonly frames = new FrameCache()
  readonly textures = new TextureCache()
  readonly files = new Files(this.textures, this.frames)
  readonly audio = new Sounds(this.files)
  keyboard: Keyboard = noKeyboard
  readonly touches = new TouchDispatcher(
    () => this.scene,
    () => this.now(),
  )

  /** Nobody looks at the page, and its steps stand still. */
  isAsleep = false
  private wakingSteps = 0
  private readonly clock = new SteadyClock()

  /** Milliseconds that only run forward; a test sets its own. */
  now: () => number = () => this.clock.now()

  fallAsleep() {
    this.isAsleep = true
    this.clock.fallAsleep()
  }

  wakeUp() {
    this.isAsleep = false
    this.wakingSteps = WAKING_STEPS
    this.clock.wakeUp()
  }

  /** What is told now happened while nobody looked: it counts, but there is nothing to see of it. */
  get isUnseen() {
    return this.isAsleep || this.wakingSteps > 0
  }

  /** One step of the game's time. */
  step() {
    if (!this.scene) return
    if (this.wakingSteps > 0) this.wakingSteps--
    this.scene.runSteps(STEP)
    stepActions(this.scene, STEP)
    this.touches.step()
  }
}

export const engine = new Engine()
