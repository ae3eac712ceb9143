import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { StyleList } from '../../render/CharacterInfo'
import type { FigurePlayerInfo } from '../player/FigurePlayerInfo'
import type { SelfPlayerInfo } from '../player/SelfPlayerInfo'
import type { RankDouShenItemInfo } from '../rank/RankDouShenItemInfo'
import { DuelOutcome, type duelReply, type MessageContent, wasFought } from './eventMessages'

type DuelReply = MessageContent<typeof duelReply>

/** One of the two fighters, as he looked at the time of the duel. */
export interface DouShenPlayerInfo {
  readonly nick: string
  readonly level: number
  readonly career: number
  readonly styles: StyleList
  /** The maximum health. */
  readonly hp: number
  readonly isWin: boolean
}

/** A duel that the server has decided. It is never changed, so a panel can keep it when the model is cleared. */
export interface DouShenDuel {
  readonly selfPlayer: DouShenPlayerInfo
  readonly otherPlayer: DouShenPlayerInfo
  readonly awardExp: number
  readonly awardHonor: number
  readonly itemList: readonly (readonly [id: number, count: number])[]
}

/** The duels (斗神), in which players fight for the places of a ladder. */
export class DouShenInfo extends EventDispatcher {
  /** The latest duel. */
  duel: DouShenDuel | null = null
  /** The challenged opponents by place. Their data may be gone from the ranking when the result arrives. */
  private readonly challengedByPlace = new Map<number, RankDouShenItemInfo>()

  challenge(opponent: RankDouShenItemInfo) {
    this.challengedByPlace.set(opponent.rank, opponent)
  }

  initFightResult(reply: DuelReply) {
    const { outcome, rank } = reply
    const opponent = this.takeChallenged(rank)
    const { rankInfo, selfPlayerInfo } = gameData
    if (!wasFought(outcome) || !selfPlayerInfo) return
    rankInfo.reduceDoushenCount()
    if (outcome === DuelOutcome.won) takePlace(rank)
    if (!opponent) return
    this.duel = describeDuel(selfPlayerInfo, opponent, reply)
    this.tell(EventNames.war_doushen_result)
  }

  /** Returns the opponent whom the player has challenged for the place `rank`, and forgets the challenge. */
  private takeChallenged(rank: number) {
    const challenged = this.challengedByPlace.get(rank)
    this.challengedByPlace.delete(rank)
    return challenged ?? gameData.rankInfo.getDoushenItemByRank(rank)
  }

  clear() {
    this.duel = null
  }
}

/** The winner gets the place that was fought for, unless he has a better one. */
function takePlace(rank: number) {
  const { rankInfo } = gameData
  const hasPlace = rankInfo.doushenSelfRank > 0
  if (!hasPlace || rank < rankInfo.doushenSelfRank) rankInfo.doushenSelfRank = rank
}

function describeDuel(
  self: SelfPlayerInfo,
  opponent: RankDouShenItemInfo,
  { outcome, exp, honour, items }: DuelReply,
): DouShenDuel {
  const isWon = outcome === DuelOutcome.won
  return {
    selfPlayer: describeFighter(self, self.maxHP, isWon),
    otherPlayer: describeFighter(opponent.playerInfo, opponent.totalHp, !isWon),
    awardExp: exp,
    awardHonor: honour,
    itemList: items,
  }
}

/** Copies a fighter's look, without his mount: duels are fought on foot. */
function describeFighter(player: FigurePlayerInfo, hp: number, isWin: boolean): DouShenPlayerInfo {
  const { nick, level, career, characterInfo } = player
  const styles = { ...characterInfo.getStyleList(), [CommonStaticType.style_isHorse]: false }
  return { nick, level, career, styles, hp, isWin }
}
