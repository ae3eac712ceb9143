import type { CollectTemplateInfo } from '../../../src/data/templates/CollectTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { CollectPlaceRecord, CollectRecord } from '../../../src/scene/messages/sceneRecords'
import type { Role } from '../Role'

/** The values of `CollectRecord.state`. */
const PlantState = { gone: 0, ripe: 1 }

/** Something to gather, such as a herb, ore or a chest. It grows again after a while. */
export class Plant {
  isRipe = true
  /** On shared maps the plant is gone only for these players, until it has grown again. */
  private readonly gatheredBy = new Set<Role>()

  constructor(
    readonly id: number,
    readonly row: CollectTemplateInfo,
    readonly pos: Readonly<Point>,
  ) {}

  isRipeFor(role: Role) {
    return this.isRipe && !this.gatheredBy.has(role)
  }

  /** Lets the plant disappear or grow again, for all players or for one. */
  setRipe(isRipe: boolean, onlyFor?: Role) {
    if (!onlyFor) this.isRipe = isRipe
    else if (isRipe) this.gatheredBy.delete(onlyFor)
    else this.gatheredBy.add(onlyFor)
  }

  /** The plant as this player sees it. */
  recordFor(role: Role) {
    const isRipe = this.isRipeFor(role)
    const record = filled(CollectRecord, { id: this.id, state: isRipe ? PlantState.ripe : PlantState.gone })
    if (isRipe) record.place = filled(CollectPlaceRecord, { ...this.pos, templateId: this.row.id })
    return record
  }
}
