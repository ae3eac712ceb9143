import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { TGHJItemInfo, Told, tghjBoxReply, tghjDrawReply, tghjReply } from './eventMessages'

/** The floors of illusion, and the boxes that keys open there. */
export class TGHJInfo extends EventDispatcher {
  readonly totalFloor = 5
  floor = 0
  score = 0
  /** What the next floor asks for. */
  nextScore = 0
  /** By the type of the box; nothing before the server has named its rewards. */
  readonly boxItems = new Map<number, readonly TGHJItemInfo[]>()
  /** Of a key that is missing, in diamonds, box by box. */
  readonly keySellMoney = [10, 20]

  initInfo({ floor, score, nextScore }: Told<typeof tghjReply>) {
    Object.assign(this, { floor, score, nextScore })
    this.tell(EventNames.war_tghj_info)
  }

  initBox({ type, items }: Told<typeof tghjBoxReply>) {
    this.boxItems.set(
      type,
      [...items].sort((one, other) => one.place - other.place),
    )
    this.tell(EventNames.war_tghj_boxComplete)
  }

  /** Place 0 tells that nothing was drawn. */
  initTrans({ type, place }: Told<typeof tghjDrawReply>) {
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
