import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import {
  type illusionBoxReply,
  type illusionDrawReply,
  type illusionReply,
  type MessageContent,
  RewardState,
  type TGHJItemInfo,
} from './eventMessages'

/** The palace of illusions (天宫幻境): floors to climb, and two reward boxes that are opened with keys. */
export class TGHJInfo extends EventDispatcher {
  readonly totalFloor = 5
  floor = 0
  score = 0
  /** The score that opens the next floor. */
  nextScore = 0
  /** The rewards by type of the box. A box is missing until the server has sent its rewards. */
  readonly boxItems = new Map<number, readonly TGHJItemInfo[]>()
  /** The price of a missing key in diamonds, for each of the two boxes. */
  readonly keySellMoney = [10, 20]

  initInfo({ floor, score, nextScore }: MessageContent<typeof illusionReply>) {
    Object.assign(this, { floor, score, nextScore })
    this.tell(EventNames.war_tghj_info)
  }

  initBox({ type, items }: MessageContent<typeof illusionBoxReply>) {
    this.boxItems.set(
      type,
      [...items].sort((one, other) => one.place - other.place),
    )
    this.tell(EventNames.war_tghj_boxComplete)
  }

  /** Marks the reward that was drawn from a box. Place 0 means that the draw was refused. */
  initTrans({ type, place }: MessageContent<typeof illusionDrawReply>) {
    const reward = this.boxItems.get(type)?.find(each => each.place === place)
    if (reward) reward.state = RewardState.drawn
    this.tell(EventNames.war_tghj_boxTrans, reward ? place : 0)
  }

  /** Called when the player has enough score for the next floor. */
  nextFloor() {
    this.tell(EventNames.war_tghj_nextFloor)
  }

  /** How many rewards are still in a box. */
  getItemLeftCount(type: number) {
    const rewards = this.boxItems.get(type) ?? []
    return rewards.filter(({ state }) => state === RewardState.inBox).length
  }

  clear() {
    this.floor = this.score = this.nextScore = 0
    this.boxItems.clear()
  }
}
