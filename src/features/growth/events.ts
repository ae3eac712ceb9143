import type { AdvanceItem } from './AdvanceItem'

declare module '../../data/EventData' {
  interface EventData {
    advance_infoUpdate: AdvanceItem
    advance_danUpdate: AdvanceItem
    adavnce_propertyUpdate: AdvanceItem
    advance_useStarUpdate: number
    /** Null for an item that cannot be worn. */
    advance_equipUpdate: readonly [type: number, place: number] | null
    /** The type of the companion whose soul was upgraded. */
    advance_soulUpdate: number
    fashion_infoUpdate: readonly [type: number, templateId: number]
    /** The fashion that is worn from now on; template id 0 for none. */
    fashion_hauxingUpdate: readonly [type: number, templateId: number]
  }
}
