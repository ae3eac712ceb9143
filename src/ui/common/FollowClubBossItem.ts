import { facade } from '../../core/roots'
import { RankRow } from './RankRow'

/** Who hurt a boss, and how much. */
export interface Fighter {
  nick: string
  damage: number
}

/** A row of the list of who hurt a boss most. */
export class FollowClubBossItem extends RankRow {
  constructor() {
    super('followClubBossItem.ExportJson', ['rank_label', 'name_label', 'attack_label'])
  }

  /** Nobody empties the row. */
  setData(rank: number | string, fighter?: Fighter | null) {
    if (fighter) this.show(rank, fighter.nick, facade.stringUtils.getWanCount(fighter.damage))
    else this.clear()
  }
}
