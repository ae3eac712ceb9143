import { startCanvas } from '../../src/engine/canvas'
import type { GameScene } from '../../src/host/GameScene'
import type { Screen } from '../support/Game'

const FRAME_TIME = 1000 / 60
/** Frames that are drawn for a picture. The second one shows what the first one has only requested. */
const FRAMES_PER_PICTURE = 2

/** Draws the scene only when a picture is taken, because the play itself runs the game's frames. */
export class Canvas implements Screen {
  private now = performance.now()
  private drawFrame: FrameRequestCallback = () => {}

  constructor(private readonly take: (name: string) => Promise<void>) {
    window.requestAnimationFrame = drawFrame => {
      this.drawFrame = drawFrame
      return 0
    }
  }

  async open(scene: GameScene) {
    await startCanvas(document.getElementById('game')!, scene)
    this.now = performance.now()
  }

  /** Draws a single frame. */
  draw() {
    this.now += FRAME_TIME
    this.drawFrame(this.now)
  }

  async photograph(name: string) {
    for (let i = 0; i < FRAMES_PER_PICTURE; i++) this.draw()
    await this.take(name)
  }
}
