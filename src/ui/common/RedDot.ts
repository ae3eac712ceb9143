import type { Node } from '../../engine/Node'
import { QVSprite } from '../widgets/QVSprite'

const RED_DOT_Z_ORDER = 9

/** The red dot on a button behind which something waits for the player. The sprite exists only while it is shown. */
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
    this.icon = value ? this.addIcon() : null
  }

  private addIcon() {
    const icon = new QVSprite()
    icon.setFrame('icon/ui_numTipIcon.png')
    icon.setPosition(this.x, this.y)
    this.owner.addChild(icon, RED_DOT_Z_ORDER)
    return icon
  }
}
