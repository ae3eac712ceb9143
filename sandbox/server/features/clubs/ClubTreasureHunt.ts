import { FamilyTreasuresBaseTemplateInfo } from '../../../../src/data/templates/FamilyTreasuresBaseTemplateList'
import { FamilyTreasuresBoxTemplateInfo } from '../../../../src/data/templates/FamilyTreasuresBoxTemplateList'
import { OfferedBox } from '../../../../src/features/club/FamilyTreasuresInfo'
import { EARLY_CLAIM_SECONDS, HELPED_OWNER_FACTOR } from '../../../../src/features/club/treasureRules'
import { filled } from '../../../../src/net/wire'
import type { Gift } from '../../Inventory'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'

const OFFERED_BOX_COUNT = 4
/** Positions are sent as a signed byte. */
const MAX_OFFER_POSITION = 127

/** A treasure box that is being dug up. */
export interface DugBox {
  readonly id: number
  readonly row: FamilyTreasuresBoxTemplateInfo
  readonly owner: Role
  readonly endTime: number
  /** When the owner of the box may ask for help again. */
  helpTime: number
  isHelpWanted: boolean
  helper: Role | null
}

/** What a role has dug up for its club, and whom it helps. Times are in seconds. */
export class ClubTreasureHunt {
  // How often the role has dug, bought new offers and helped today
  digCount = 0
  refreshCount = 0
  helpCount = 0
  /** After a free dig there is a cooldown until the next one. */
  lastFreeDigAt = 0
  nextFreeDigAt = 0
  offersExpireAt = 0
  offers: readonly OfferedBox[] = []
  private lastOfferPosition = 0
  readonly boxes: DugBox[] = []
  /** The box that this role helps to dig up, until the role has claimed its share. */
  helped: DugBox | null = null
  private lastId = 0

  constructor(private readonly role: Role) {}

  get now() {
    return this.role.world.clock.seconds
  }

  get digsLeft() {
    return findTreasureRules().wabao_times - this.digCount
  }

  get isNextDigFree() {
    return this.now >= this.nextFreeDigAt
  }

  get helpsLeft() {
    return findTreasureRules().help_times - this.helpCount
  }

  /** A role that has left its club can still claim these boxes. */
  get hasUnclaimedBox() {
    return this.boxes.length > 0 || this.helped !== null
  }

  beginDay() {
    this.digCount = this.refreshCount = this.helpCount = 0
  }

  /**
   * Offers four other boxes: every hour, or when the player pays for it. New offers have new positions, so that a late
   * request cannot dig for a box that is no longer on offer.
   */
  renewOffers() {
    const { random } = this.role.world
    const rows = rowsOf(FamilyTreasuresBoxTemplateInfo)
    this.offersExpireAt = this.now + findTreasureRules().fresh_cd
    this.offers = Array.from({ length: OFFERED_BOX_COUNT }, () =>
      filled(OfferedBox, {
        position: this.nextOfferPosition(),
        templateId: rows[Math.floor(random() * rows.length)].id,
      }),
    )
  }

  private nextOfferPosition() {
    this.lastOfferPosition = (this.lastOfferPosition % MAX_OFFER_POSITION) + 1
    return this.lastOfferPosition
  }

  /** A dig that costs nothing starts the cooldown until the next free one. */
  dig(row: FamilyTreasuresBoxTemplateInfo, startedAt = this.now): DugBox {
    const { now, role: owner } = this
    if (this.isNextDigFree) {
      this.lastFreeDigAt = now
      this.nextFreeDigAt = now + findTreasureRules().wabao_cd
    }
    this.digCount++
    const box: DugBox = {
      id: ++this.lastId,
      row,
      owner,
      endTime: startedAt + row.need_time,
      helpTime: now,
      isHelpWanted: false,
      helper: null,
    }
    this.boxes.push(box)
    return box
  }
}

export const treasureHuntOf = perOwner((role: Role) => new ClubTreasureHunt(role))

/** Seconds until the box can be claimed. That is when the client's countdown ends, a little before `endTime`. */
export function secondsLeft({ endTime, owner }: DugBox) {
  return Math.max(0, endTime - EARLY_CLAIM_SECONDS - owner.world.clock.seconds)
}

export function isDugUp(box: DugBox) {
  return secondsLeft(box) === 0
}

/** The owner's gifts, rounded down. With a helper he gets half as much more. */
export function listOwnerGifts({ row, helper }: DugBox): Gift[] {
  const factor = helper ? HELPED_OWNER_FACTOR : 1
  return row.common_award.map(([id, count]) => [id, Math.floor(count * factor)])
}

export function listHelperGifts({ row }: DugBox): readonly Gift[] {
  return row.common_award
}

function findTreasureRules() {
  return rowsOf(FamilyTreasuresBaseTemplateInfo)[0]
}
