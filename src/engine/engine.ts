import { stepActions } from './actions'
import { Files } from './Files'
import { FrameCache } from './FrameCache'
import type { Size } from './geometry'
import { type Keyboard, noKeyboard } from './Keyboard'
import type { Scene } from './Scene'
import { Sounds } from './Sounds'
import { TextureCache } from './TextureCache'
import { TouchDispatcher } from './touch'

/** The game counts in frames of this many seconds, whatever the display does. */
export const STEP = 1 / 60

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
  readonly touches = new TouchDispatcher(() => this.scene)

  /** The device's clock in milliseconds; a test sets its own. */
  now: () => number = () => Date.now()

  /** One step of the game's time. */
  step() {
    if (!this.scene) return
    this.scene.runSteps(STEP)
    stepActions(this.scene, STEP)
    this.touches.step()
  }
}

export const engine = new Engine()
