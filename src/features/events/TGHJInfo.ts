import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type {
  illusionBoxReply,
  illusionDrawReply,
  illusionReply,
  MessageContent,
  TGHJItemInfo,
} from './eventMessages'

/** The palace of illusions (天宫幻境): floors to climb, and reward boxes that are opened with keys. */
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

  /** Place 0 means that the draw was refused. */
  initTrans({ type, place }: MessageContent<typeof illusionDrawReply>) {
    const reward = this.boxItems.get(type)?.find(each => each.place === place)
    if (reward) reward.state = 1
    this.tell(EventNames.war_tghj_boxTrans, reward ? place : 0)
  }

  nextFloor() {
    this.tell(EventNames.war_tghj_nextFloor)
  }

  getItemLeftCount(type: number) {
    return (this.boxItems.get(type) ?? []).filter(({ state }) => state === 0).length
  }

  clear() {
    this.floor = this.score = this.nextScore = 0
    this.boxItems.clear()
  }
}
