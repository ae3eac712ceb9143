import { CategoryType } from '../../src/data/CategoryType'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { PropertyType } from '../../src/data/PropertyType'
import type { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { ItemRecord, type RolledSlotRecord } from '../../src/features/player/PlayerRecords'
import type { ByteArray } from '../../src/net/ByteArray'
import { rollProperties } from './rolls'
import { findItemRow } from './rows'

const { bagType_equip: WORN } = CommonStaticType

/**
 * An item and its number as table rows write them: `[templateId, count]`. Equipment may add its strengthening level and
 * quality.
 */
export type Gift = readonly number[]

/**
 * Whether the client shows a gain at once, as an icon that flies to the bag, or leaves it to the panel that has given
 * it.
 */
export const Gain = { shownLater: 0, flies: 1 } as const

/** A stack of items or a piece of equipment that a role owns. */
export class HeldItem extends ItemRecord {
  id = 0
}

/** The items that a role carries and wears. Changes are collected until they are sent to the player. */
export class Inventory {
  private readonly items = new Map<number, HeldItem>()
  /** The way in which the client shows the gain (`Gain`), by the id of the changed item. */
  private readonly changes = new Map<number, number>()
  private lastId = 0

  constructor(private readonly slots: number) {}

  find(id: number) {
    return this.items.get(id)
  }

  findWorn(categoryId: number) {
    return this.listBag(WORN).find(item => findItemRow(item.templateId)?.categoryId === categoryId)
  }

  listAll() {
    return [...this.items.values()]
  }

  listBag(bagType: number) {
    return this.listAll().filter(item => item.bagType === bagType)
  }

  /** How many items of a kind are in the bags. Worn equipment does not count. */
  count(templateId: number) {
    return this.listUnworn(templateId).reduce((sum, item) => sum + item.count, 0)
  }

  /** The caller checks with `hasRoomFor` first. */
  add(gifts: readonly Gift[], gain: number = Gain.shownLater) {
    for (const gift of gifts) this.addGift(gift, gain)
  }

  hasRoomFor(gifts: readonly Gift[]) {
    return this.findFullBag(gifts) === undefined
  }

  /** The type of the first bag that has no room for its part of the gifts. */
  findFullBag(gifts: readonly Gift[]) {
    // Gifts of one kind share a stack, also if the list contains them one by one.
    const countByItem = new Map<number, number>()
    for (const [templateId, count] of gifts) {
      countByItem.set(templateId, (countByItem.get(templateId) ?? 0) + count)
    }
    const newStacksByBag = new Map<number, number>()
    for (const [templateId, count] of countByItem) {
      const row = findItemRow(templateId)
      if (!row) throw new Error(`There is no item ${templateId}`)
      const bag = bagOf(row)
      newStacksByBag.set(bag, (newStacksByBag.get(bag) ?? 0) + this.countNewStacks(row, count))
    }
    return [...newStacksByBag.keys()].find(bag => !this.hasRoom(bag, newStacksByBag.get(bag)))
  }

  hasRoom(bagType: number, stacks = 1) {
    return stacks === 0 || this.listBag(bagType).length + stacks <= this.slots
  }

  remove(item: HeldItem, count: number) {
    item.count -= count
    if (item.count <= 0) this.items.delete(item.id)
    this.markChanged(item)
  }

  /** Uses up the smallest stacks first. */
  removeByTemplate(templateId: number, count: number) {
    let left = count
    for (const item of this.listUnworn(templateId).sort((one, other) => one.count - other.count)) {
      if (left === 0) return
      const taken = Math.min(left, item.count)
      this.remove(item, taken)
      left -= taken
    }
  }

  move(item: HeldItem, bagType: number) {
    item.bagType = bagType
    this.markChanged(item)
  }

  markChanged(item: HeldItem) {
    this.changes.set(item.id, Gain.shownLater)
  }

  /**
   * Turns the worn piece into the better one, which is used up. Strengthening and rolled properties keep the better
   * value of the two pieces.
   */
  mergeBetterPiece(worn: HeldItem, better: HeldItem) {
    worn.templateId = better.templateId
    worn.quality = better.quality
    worn.qhLevel = Math.max(worn.qhLevel, better.qhLevel)
    for (const rolled of better.rollPropertys) {
      const former = worn.rollPropertys.find(({ slot }) => slot === rolled.slot)
      if (!former || combatPowerOf(former) < combatPowerOf(rolled)) setRoll(worn, rolled)
    }
    this.markChanged(worn)
    this.remove(better, better.count)
  }

  get hasChanges() {
    return this.changes.size > 0
  }

  /** Writes the changed items as the client reads them. */
  writeChanges(out: ByteArray) {
    this.write(out, this.changes)
    this.changes.clear()
  }

  /** Writes all items, for a player who has just logged in. */
  writeAll(out: ByteArray) {
    this.changes.clear()
    this.write(out, new Map([...this.items.keys()].map(id => [id, Gain.shownLater])))
  }

  /** Items that no longer exist are sent as an id alone. */
  private write(out: ByteArray, gains: ReadonlyMap<number, number>) {
    out.writeInt(gains.size)
    for (const [id, gain] of gains) {
      const item = this.items.get(id)
      out.writeNumber(id)
      const exists = item !== undefined
      out.writeBoolean(exists)
      if (!item) continue
      out.writeByte(gain)
      item.writeTo(out)
    }
  }

  /** Fills up existing stacks before it begins new ones. */
  private addGift([templateId, count, level, quality]: Gift, gain: number) {
    const row = findItemRow(templateId)!
    const unfilledStacks = this.listUnfilledStacks(row)
    let left = count
    while (left > 0) {
      const item = unfilledStacks.shift() ?? this.makeItem(row, level, quality)
      const added = Math.min(left, stackSize(row) - item.count)
      item.count += added
      left -= added
      this.changes.set(item.id, gain)
    }
  }

  private countNewStacks(row: ItemTemplateInfo, count: number) {
    const room = this.listUnfilledStacks(row).reduce((sum, item) => sum + stackSize(row) - item.count, 0)
    return Math.max(0, Math.ceil((count - room) / stackSize(row)))
  }

  private listUnworn(templateId: number) {
    return this.listAll().filter(item => item.templateId === templateId && item.bagType !== WORN)
  }

  private listUnfilledStacks(row: ItemTemplateInfo) {
    return this.listBag(bagOf(row)).filter(
      item => item.templateId === row.templateId && item.count < stackSize(row),
    )
  }

  /** Only pieces that do not stack have a level and a quality of their own. */
  private makeItem(row: ItemTemplateInfo, level = 0, quality = row.quality) {
    const item = new HeldItem()
    item.id = ++this.lastId
    item.templateId = row.templateId
    item.bagType = bagOf(row)
    const isSinglePiece = stackSize(row) === 1
    item.quality = isSinglePiece ? quality : row.quality
    if (isSinglePiece) item.qhLevel = level
    item.rollPropertys = rollProperties(row, item.id)
    this.items.set(item.id, item)
    return item
  }
}

const combatPowerOf = ({ property: { id, value } }: RolledSlotRecord) => PropertyType.getFight(id, value)

/** Replaces the property that the slot had before. */
export function setRoll(item: HeldItem, rolled: RolledSlotRecord) {
  item.rollPropertys = [...item.rollPropertys.filter(({ slot }) => slot !== rolled.slot), rolled].sort(
    (one, other) => one.slot - other.slot,
  )
}

const stackSize = ({ categoryId }: ItemTemplateInfo) => CategoryType.getStackSize(categoryId)

const bagOf = ({ categoryId }: ItemTemplateInfo) => CategoryType.getBagType(categoryId)
