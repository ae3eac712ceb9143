import type { AdvanceItem } from './AdvanceItem'

declare module '../../data/EventData' {
  interface EventData {
    /** The companion's number of stars has changed. */
    advance_infoUpdate: AdvanceItem
    /** The companion has eaten pills (丹). */
    advance_danUpdate: AdvanceItem
    /** The companion's properties may have changed, but neither its stars nor the pills that it has eaten. */
    adavnce_propertyUpdate: AdvanceItem
    /** The player has chosen the shape of another stage: the new `AdvanceItem.currentUseStar`. */
    advance_useStarUpdate: number
    /** The type of the companion and the slot; null for an item that cannot be worn. */
    advance_equipUpdate: readonly [type: number, place: number] | null
    /** The type of the companion whose soul was upgraded. */
    advance_soulUpdate: number
    /** The outfit that is new, or whose number of stars has changed. */
    fashion_infoUpdate: readonly [type: number, templateId: number]
    /** The outfit that is worn from now on; template id 0 for none. */
    fashion_hauxingUpdate: readonly [type: number, templateId: number]
  }
}
