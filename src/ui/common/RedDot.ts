import type { Node } from '../../engine/Node'
import { QVSprite } from '../widgets/QVSprite'

const ORDER = 9

/** The mark of something that waits for the player, made when it is first shown. */
export class RedDot {
  private icon: QVSprite | null = null

  constructor(
    private readonly owner: Node,
    private readonly x: number,
    private readonly y: number,
  ) {}

  show(value: boolean) {
    if (value === (this.icon !== null)) return
    this.icon?.dispose()
    this.icon = value ? this.make() : null
  }

  private make() {
    const icon = new QVSprite()
    icon.setFrame('icon/ui_numTipIcon.png')
    icon.setPosition(this.x, this.y)
    this.owner.addChild(icon, ORDER)
    return icon
  }
}
