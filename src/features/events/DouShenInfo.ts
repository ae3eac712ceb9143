import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { StyleList } from '../../render/CharacterInfo'
import type { FigurePlayerInfo } from '../player/FigurePlayerInfo'
import type { RankDouShenItemInfo } from '../rank/RankDouShenItemInfo'
import { DuelOutcome, type duelReply, type Told } from './eventMessages'

/** One of the two who fought, as he looked by then. */
export interface DouShenPlayerInfo {
  readonly nick: string
  readonly level: number
  readonly career: number
  readonly styles: StyleList
  /** His whole life. */
  readonly hp: number
  readonly isWin: boolean
}

/** A duel that the server has decided. It stays what it is, whatever the model forgets. */
export interface DouShenDuel {
  readonly selfPlayer: DouShenPlayerInfo
  readonly otherPlayer: DouShenPlayerInfo
  readonly awardExp: number
  readonly awardHonor: number
  readonly itemList: readonly (readonly [id: number, count: number])[]
}

/** The duels at the altar. */
export class DouShenInfo extends EventDispatcher {
  /** The last one. */
  duel: DouShenDuel | null = null
  /** Whom the player has challenged, by their places: they may have left the ladder when the answer comes. */
  private readonly challenged = new Map<number, RankDouShenItemInfo>()

  challenge(opponent: RankDouShenItemInfo) {
    this.challenged.set(opponent.rank, opponent)
  }

  initFightResult({ outcome, rank, exp, honour, items }: Told<typeof duelReply>) {
    const challenged = this.challenged.get(rank)
    this.challenged.delete(rank)
    const { rankInfo, selfPlayerInfo } = gameData
    if (outcome > DuelOutcome.lost || !selfPlayerInfo) return
    const isWon = outcome === DuelOutcome.won
    rankInfo.reduceDoushenCount()
    const hasPlace = rankInfo.doushenSelfRank > 0
    if (isWon && (!hasPlace || rank < rankInfo.doushenSelfRank)) rankInfo.doushenSelfRank = rank
    const opponent = challenged ?? rankInfo.getDoushenItemByRank(rank)
    if (!opponent) return
    this.duel = {
      selfPlayer: describe(selfPlayerInfo, selfPlayerInfo.maxHP, isWon),
      otherPlayer: describe(opponent.playerInfo, opponent.totalHp, !isWon),
      awardExp: exp,
      awardHonor: honour,
      itemList: items,
    }
    this.tell(EventNames.war_doushen_result)
  }

  clear() {
    this.duel = null
  }
}

/** Nobody rides in a duel. */
function describe(player: FigurePlayerInfo, hp: number, isWin: boolean): DouShenPlayerInfo {
  const { nick, level, career, characterInfo } = player
  const styles = { ...characterInfo.getStyleList(), [CommonStaticType.style_isHorse]: false }
  return { nick, level, career, styles, hp, isWin }
}
