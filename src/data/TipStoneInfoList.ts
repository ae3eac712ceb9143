import type { BaoShiTemplateInfo } from './templates/BaoShiTemplateList'

/** A gem slot in an equipment's tip. */
export class TipStoneInfo {
  stoneType = -1
  /** The player's level that opens the slot. */
  openLevel = 0
  stoneLevel = 1
  template?: BaoShiTemplateInfo
}

/** The gem slots of a piece of equipment, for its tip. */
export class TipStoneInfoList {
  readonly stoneList: TipStoneInfo[] = []

  /** The level of whoever wears it. */
  constructor(readonly playerLevel: number) {}
}
