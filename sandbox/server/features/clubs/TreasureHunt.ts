import { FamilyTreasuresBaseTemplateInfo } from '../../../../src/data/templates/FamilyTreasuresBaseTemplateList'
import { FamilyTreasuresBoxTemplateInfo } from '../../../../src/data/templates/FamilyTreasuresBoxTemplateList'
import { OfferedBox } from '../../../../src/features/club/FamilyTreasuresInfo'
import { EARLY, HELPED } from '../../../../src/features/club/treasureRules'
import { filled } from '../../../../src/net/wire'
import type { Gift } from '../../Inventory'
import { keep } from '../../keep'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'

const OFFERS = 4
const LAST_POSITION = 127

/** A box that somebody digs for. */
export interface DugBox {
  readonly id: number
  readonly row: FamilyTreasuresBoxTemplateInfo
  readonly owner: Role
  readonly endTime: number
  /** From when its owner may ask for help again. */
  helpTime: number
  isHelpWanted: boolean
  helper: Role | null
}

/** What a role does for treasures. Times are in seconds. */
export class TreasureHunt {
  // Of today
  digs = 0
  refreshes = 0
  helps = 0
  /** The wait for the next free dig. */
  waitFrom = 0
  waitTo = 0
  offersUntil = 0
  offers: readonly OfferedBox[] = []
  private lastPosition = 0
  readonly boxes: DugBox[] = []
  /** The one with which he helps; it is his until he has taken his part. */
  helped: DugBox | null = null
  private lastId = 0

  constructor(private readonly role: Role) {}

  get now() {
    return this.role.world.clock.seconds
  }

  get digsLeft() {
    return limits().wabao_times - this.digs
  }

  get helpsLeft() {
    return limits().help_times - this.helps
  }

  /** Whoever left his club takes what is his. */
  get hasTask() {
    return this.boxes.length > 0 || this.helped !== null
  }

  beginDay() {
    this.digs = this.refreshes = this.helps = 0
  }

  /** By the hour they are others, and whenever he asks for it. They go on counting, so that nobody digs for an old one. */
  renewOffers() {
    const { chance } = this.role.world
    const rows = rowsOf(FamilyTreasuresBoxTemplateInfo)
    this.offersUntil = this.now + limits().fresh_cd
    this.offers = Array.from({ length: OFFERS }, () =>
      filled(OfferedBox, {
        position: this.nextPosition(),
        templateId: rows[Math.floor(chance() * rows.length)]!.id,
      }),
    )
  }

  /** It travels as a signed byte. */
  private nextPosition() {
    this.lastPosition = (this.lastPosition % LAST_POSITION) + 1
    return this.lastPosition
  }

  dig(row: FamilyTreasuresBoxTemplateInfo, since = this.now): DugBox {
    const { now, role: owner } = this
    this.digs++
    if (now >= this.waitTo) {
      this.waitFrom = now
      this.waitTo = now + limits().wabao_cd
    }
    const box: DugBox = {
      id: ++this.lastId,
      row,
      owner,
      endTime: since + row.need_time,
      helpTime: now,
      isHelpWanted: false,
      helper: null,
    }
    this.boxes.push(box)
    return box
  }
}

export const huntOf = keep((role: Role) => new TreasureHunt(role))

/** As the client counts down. */
export function timeLeft({ endTime, owner }: DugBox) {
  return Math.max(0, endTime - EARLY - owner.world.clock.seconds)
}

/** Half as much more for the owner of a box with a helper; half things are rounded down. */
export function listGifts({ row, helper }: DugBox, isOwner: boolean): Gift[] {
  const factor = isOwner && helper ? HELPED : 1
  return row.common_award.map(([id, count]) => [id!, Math.floor(count! * factor)])
}

function limits() {
  return rowsOf(FamilyTreasuresBaseTemplateInfo)[0]!
}
