import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { QVNode } from '../widgets/QVNode'

const { playerInfo_levelUpdate, playerInfo_xianweiUpdate, playerInfo_combatUpdate } = EventNames

/** Calls back whenever the player's level, immortal rank or combat power changes. */
export function followGrowth(owner: QVNode, update: () => unknown) {
  for (const event of [playerInfo_levelUpdate, playerInfo_xianweiUpdate, playerInfo_combatUpdate]) {
    owner.follow(gameData.selfPlayerInfo!, event, update)
  }
}
