import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { FlowTextureNode } from '../widgets/FlowTextureNode'
import { QVImageView } from '../widgets/QVImageView'

const ORDER = 200
const PLACE = 300
const SIZE = 128
/** Widths and heights of the picture a second. */
const SPEED = 0.5

interface Disposable {
  dispose(): void
}

/**
 * Two buttons of the desktop build for trying out how things are drawn while the game runs: one adds something, the
 * other clears what the bench has recorded. They stay, like all that the first one adds.
 */
export class MemoryTester {
  /** What a test puts on the screen for a while, and the models behind it. */
  readonly characters: (Node & Partial<Disposable>)[] = []
  readonly infos: Disposable[] = []
  /** Where tests put their things. */
  p: Readonly<Point> = { x: 0, y: 0 }

  constructor(readonly container: Node) {
    this.addButton(50, this.testUVSprite)
    this.addButton(100, this.clear)
  }

  setP(p: Readonly<Point>) {
    this.p = p
  }

  testUVSprite() {
    const path = facade.resPath.getSkillIconPath(4111)
    const flow = new FlowTextureNode(path, path, SIZE, SPEED, SPEED)
    flow.setPosition(PLACE, PLACE)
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
    facade.layerManager.topLayer.addChild(button, ORDER)
  }
}
