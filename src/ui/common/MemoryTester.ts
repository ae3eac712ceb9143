import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { TopLayerOrder } from '../layers/TopLayerOrder'
import { FlowTextureNode } from '../widgets/FlowTextureNode'
import { QVImageView } from '../widgets/QVImageView'

const PICTURE_POSITION = 300
const PICTURE_SIZE = 128
/** In picture widths and heights per second. */
const FLOW_SPEED = 0.5

interface Disposable {
  dispose(): void
}

/**
 * A test bench of the desktop build, with two buttons. The first adds a picture with a flowing texture, which stays on
 * the screen. The second removes everything that test code has put into `characters` and `infos`.
 */
export class MemoryTester {
  // Filled by test code
  readonly characters: (Node & Partial<Disposable>)[] = []
  readonly infos: Disposable[] = []
  /** The position for test objects. */
  p: Readonly<Point> = { x: 0, y: 0 }

  constructor(readonly container: Node) {
    this.addButton(50, this.testUVSprite)
    this.addButton(100, this.clear)
  }

  setP(p: Readonly<Point>) {
    this.p = p
  }

  /** Adds a picture with a flowing texture. */
  testUVSprite() {
    const path = facade.resPath.getSkillIconPath(4111)
    const flow = new FlowTextureNode(path, path, PICTURE_SIZE, FLOW_SPEED, FLOW_SPEED)
    flow.setPosition(PICTURE_POSITION, PICTURE_POSITION)
    facade.layerManager.topLayer.addChild(flow)
  }

  clear() {
    for (const character of this.characters.splice(0)) {
      if (character.dispose) character.dispose()
      else character.removeFromParent()
    }
    for (const info of this.infos.splice(0)) info.dispose()
  }

  private addButton(x: number, action: () => void) {
    const button = new QVImageView()
    button.setFrame('btn/ui_closeBtn2.png')
    button.setPosition(x, 50)
    button.addListener(this, action)
    facade.layerManager.topLayer.addChild(button, TopLayerOrder.memoryTest)
  }
}
