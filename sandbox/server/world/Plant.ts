import type { CollectTemplateInfo } from '../../../src/data/templates/CollectTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { CollectPlaceRecord, CollectRecord } from '../../../src/scene/messages/sceneRecords'

const Growth = { gone: 0, ripe: 1 }

/** Something to gather. It is gone for a while after that. */
export class Plant {
  isRipe = true

  constructor(
    readonly id: number,
    readonly row: CollectTemplateInfo,
    readonly pos: Readonly<Point>,
  ) {}

  get record() {
    const record = filled(CollectRecord, { id: this.id, state: this.isRipe ? Growth.ripe : Growth.gone })
    if (this.isRipe) record.place = filled(CollectPlaceRecord, { ...this.pos, templateId: this.row.id })
    return record
  }
}
