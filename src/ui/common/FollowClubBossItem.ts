import { facade } from '../../core/roots'
import { RankRow } from './RankRow'

/** An entry of a ranking by damage. */
export interface Fighter {
  nick: string
  damage: number
}

/** A row in the ranking by damage to a boss: rank, name and damage. */
export class FollowClubBossItem extends RankRow {
  constructor() {
    super('followClubBossItem.ExportJson', ['rank_label', 'name_label', 'attack_label'])
  }

  /** Without a fighter the row is empty. */
  setData(rank: number | string, fighter?: Fighter | null) {
    if (fighter) this.show(rank, fighter.nick, facade.stringUtils.getWanCount(fighter.damage))
    else this.clear()
  }
}
