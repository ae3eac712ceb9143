import { startCanvas } from '../../src/engine/canvas'
import type { GameScene } from '../../src/host/GameScene'
import type { Screen } from '../support/Game'

const FRAME = 1000 / 60
/** The second one has what the first one only asked for. */
const DRAWN = 2

/** Draws the scene only where a picture is taken, since the play itself runs the game's time. */
export class Canvas implements Screen {
  private now = performance.now()
  private run: FrameRequestCallback = () => {}

  constructor(private readonly take: (name: string) => Promise<void>) {
    window.requestAnimationFrame = run => {
      this.run = run
      return 0
    }
  }

  async open(scene: GameScene) {
    await startCanvas(document.getElementById('game')!, scene)
    this.now = performance.now()
  }

  /** One frame of the game, with its picture. */
  draw() {
    this.now += FRAME
    this.run(this.now)
  }

  async photograph(name: string) {
    for (let i = 0; i < DRAWN; i++) this.draw()
    await this.take(name)
  }
}
