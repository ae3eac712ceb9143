import type { AdvanceItem } from './AdvanceItem'

declare module '../../data/EventData' {
  interface EventData {
    advance_infoUpdate: AdvanceItem
    advance_danUpdate: AdvanceItem
    adavnce_propertyUpdate: AdvanceItem
    advance_useStarUpdate: number
    /** Nothing where the piece has no row. */
    advance_equipUpdate: readonly [type: number, place: number] | null
    /** The type whose soul has grown. */
    advance_soulUpdate: number
    fashion_infoUpdate: readonly [type: number, templateId: number]
    /** The one in use from now on, 0 for none. */
    fashion_hauxingUpdate: readonly [type: number, templateId: number]
  }
}
