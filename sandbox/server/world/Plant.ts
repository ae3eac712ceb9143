import type { CollectTemplateInfo } from '../../../src/data/templates/CollectTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { CollectPlaceRecord, CollectRecord } from '../../../src/scene/messages/sceneRecords'
import type { Role } from '../Role'

const Growth = { gone: 0, ripe: 1 }

/** Something to gather. It is gone for a while after that. */
export class Plant {
  isRipe = true
  /** On the maps that all share it is gone only for them: newcomers would wait for one another. */
  readonly takers = new Set<Role>()

  constructor(
    readonly id: number,
    readonly row: CollectTemplateInfo,
    readonly pos: Readonly<Point>,
  ) {}

  isRipeFor(role: Role) {
    return this.isRipe && !this.takers.has(role)
  }

  /** As he sees it. */
  recordFor(role: Role) {
    const isRipe = this.isRipeFor(role)
    const record = filled(CollectRecord, { id: this.id, state: isRipe ? Growth.ripe : Growth.gone })
    if (isRipe) record.place = filled(CollectPlaceRecord, { ...this.pos, templateId: this.row.id })
    return record
  }
}
