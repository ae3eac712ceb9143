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

/** Length of a step of game time in seconds, whatever the frame rate of the display is. */
export const STEP = 1 / 60
/** After the page returns from the background, the messages that waited meanwhile arrive within this many steps. */
const CATCH_UP_STEPS = 30

/** The state that the whole client shares: the scene, the game time, the caches and the input. */
class Engine {
  scene: Scene | null = null
  /** Size of the design window in points. The width depends on the shape of the screen. */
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

  /** Whether the page is in the background. No steps run then. */
  isAsleep = false
  private catchUpStepsLeft = 0
  private readonly clock = new SteadyClock()

  /** The time in milliseconds, see `SteadyClock`. Tests replace it. */
  now: () => number = () => this.clock.now()

  /** The page goes to the background. */
  fallAsleep() {
    this.isAsleep = true
    this.clock.fallAsleep()
  }

  /** The page returns from the background. */
  wakeUp() {
    this.isAsleep = false
    this.catchUpStepsLeft = CATCH_UP_STEPS
    this.clock.wakeUp()
  }

  /** True in the background and shortly after. Messages that arrive now take effect, but without animations. */
  get skipsAnimations() {
    return this.isAsleep || this.catchUpStepsLeft > 0
  }

  /** Advances the game by one step. */
  step() {
    if (!this.scene) return
    if (this.catchUpStepsLeft > 0) this.catchUpStepsLeft--
    this.scene.runCallbacks(STEP)
    stepActions(this.scene, STEP)
    this.touches.step()
  }
}

export const engine = new Engine()
