import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { DropRecord } from '../../../src/scene/messages/sceneRecords'
import type { Gift } from '../Inventory'

/** An item on the ground. For a while only its owner may pick it up. */
export class Drop {
  constructor(
    readonly id: number,
    readonly gift: Gift,
    readonly pos: Readonly<Point>,
    public ownerId: number,
  ) {}

  get record() {
    const [templateId] = this.gift
    return filled(DropRecord, { ...this.pos, id: this.id, templateId, ownerId: this.ownerId })
  }
}
