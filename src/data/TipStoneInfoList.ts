import type { BaoShiTemplateInfo } from './templates/BaoShiTemplateList'

/** A gem slot in the tooltip of a piece of equipment. */
export class TipStoneInfo {
  stoneType = -1
  /** The player level that unlocks the slot. */
  openLevel = 0
  stoneLevel = 1
  template?: BaoShiTemplateInfo
}

/** The gem slots of a piece of equipment, for its tooltip. */
export class TipStoneInfoList {
  readonly stoneList: TipStoneInfo[] = []

  /** `playerLevel` is the level of the player who wears the equipment. */
  constructor(readonly playerLevel: number) {}
}
