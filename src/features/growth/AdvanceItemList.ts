import { EventDispatcher } from '../../core/EventDispatcher'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { AdvanceEquipInfo } from './AdvanceEquipInfo'
import { AdvanceItem } from './AdvanceItem'
import { advanceEquips, soulLevels } from './advanceMessages'

/** A player's mount, wing, foot print, magic treasure, spirit, divine sword and pet. */
export class AdvanceItemList extends EventDispatcher {
  /** By the advance type. */
  readonly list = new Map<number, AdvanceItem>()
  private isFirstUpdate = true

  init(bytes: ByteArray) {
    for (let count = bytes.readUByte(); count > 0; count--) this.readItem(bytes.readUByte(), bytes)
  }

  petInit(bytes: ByteArray) {
    this.readItem(CommonStaticType.style_Pet, bytes)
  }

  setUseStar(type: number, starCount: number) {
    this.getItemByType(type)?.setCurrentUseStar(starCount)
  }

  getItemByType(type: number) {
    return this.list.get(type)
  }

  /** Only a single piece is news; the whole list comes at login. */
  addEquipList(bytes: ByteArray) {
    const places = advanceEquips.read(bytes).map(piece => this.putOn(new AdvanceEquipInfo().init(piece)))
    if (places.length === 1) this.tell(EventNames.advance_equipUpdate, places[0]!)
  }

  /** The first levels after a login are no news. */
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

  /** Its place, or nothing for what cannot be worn. */
  private putOn(equip: AdvanceEquipInfo) {
    const found = CategoryType.getAdvanceEquipPlace(equip.template?.categoryId ?? 0)
    if (found) this.getItemByType(found[0])?.setEquip(found[1], equip)
    return found
  }
}
