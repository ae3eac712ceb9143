import { EventDispatcher } from '../../core/EventDispatcher'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { AdvanceEquipInfo } from './AdvanceEquipInfo'
import { AdvanceItem } from './AdvanceItem'
import { companionEquipment, soulLevels } from './advanceMessages'

/** A player's companions: mount, pet, wings, footprints, magic treasure, spirit and divine sword. */
export class AdvanceItemList extends EventDispatcher {
  /** By companion type, one of `CommonStaticType.style_…`. */
  readonly list = new Map<number, AdvanceItem>()
  private isFirstUpdate = true

  /** Reads companions of all types except the pet, which has its own message. */
  init(bytes: ByteArray) {
    for (let count = bytes.readUByte(); count > 0; count--) this.readItem(bytes.readUByte(), bytes)
  }

  petInit(bytes: ByteArray) {
    this.readItem(CommonStaticType.style_Pet, bytes)
  }

  /** Sets the shape that the player has chosen for a companion, see `AdvanceItem.currentUseStar`. */
  setUseStar(type: number, starCount: number) {
    this.getItemByType(type)?.setCurrentUseStar(starCount)
  }

  getItemByType(type: number) {
    return this.list.get(type)
  }

  /**
   * At login the server sends all equipment of the companions, later each piece that changes. Only a message with a
   * single piece fires an event.
   */
  addEquipList(bytes: ByteArray) {
    const slots = companionEquipment
      .read(bytes)
      .map(piece => this.wearEquip(new AdvanceEquipInfo().init(piece)))
    if (slots.length === 1) this.tell(EventNames.advance_equipUpdate, slots[0]!)
  }

  /** The first message with soul levels after a login fires no event. */
  soulLevelUpdate(bytes: ByteArray) {
    const souls = soulLevels.read(bytes)
    for (const { type, level } of souls) this.getItemByType(type)?.setSoulLevel(level)
    if (!this.isFirstUpdate) this.tell(EventNames.advance_soulUpdate, souls.at(-1)?.type ?? 0)
    this.isFirstUpdate = false
  }

  getSoulLevelByType(type: number) {
    return this.getItemByType(type)?.soulLevel ?? 0
  }

  getStarByType(type: number) {
    return this.getItemByType(type)?.starCount ?? 0
  }

  clearData() {
    for (const item of this.list.values()) item.dispose()
    this.list.clear()
    this.isFirstUpdate = true
  }

  private readItem(type: number, bytes: ByteArray) {
    let item = this.list.get(type)
    if (!item) {
      item = new AdvanceItem()
      this.list.set(type, item)
    }
    item.init(type, bytes)
  }

  /** Returns the companion type and the slot, or null for an item that cannot be worn. */
  private wearEquip(equip: AdvanceEquipInfo) {
    const slot = CategoryType.getAdvanceEquipPlace(equip.template?.categoryId ?? 0)
    if (!slot) return null
    const [type, place] = slot
    this.getItemByType(type)?.setEquip(place, equip)
    return slot
  }
}
