import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { Money } from './pay'

const { diamonds, boundDiamonds, copper, honour } = Money
const SLOTS = [1, 2, 3]

/** The kinds of money in each type of bar, and whether it has a button to buy diamonds. */
const BARS: Readonly<Record<number, readonly [moneys: readonly number[], canBuy: boolean]>> = {
  0: [[diamonds, boundDiamonds, copper], true],
  1: [[diamonds, boundDiamonds, honour], true],
  2: [[honour], false],
  3: [[diamonds, boundDiamonds], true],
}
/** These are never abbreviated, since single diamonds matter. */
const SHOWN_IN_FULL: readonly number[] = [diamonds, boundDiamonds]

/** A bar with the player's money, at the edge of a window. */
export class MoneyView extends QVNode {
  private type = -1

  constructor(type = 0) {
    super('moneyView.ExportJson')
    this.setType(type)
    this.onPress({ plusBtn: this.openPay })
    const { moneyInfo } = gameData.selfPlayerInfo!
    this.follow(moneyInfo, EventNames.playerInfo_moneyUpdate, this.moneyUpdateHandler)
  }

  setType(type: number) {
    const bar = BARS[type]
    if (type === this.type || !bar) return
    this.type = type
    const [moneys, canBuy] = bar
    for (const slot of SLOTS) {
      const money = moneys[slot - 1]
      const icon = money && facade.resPath.getMoneyPathByType(money)
      this.reveal(money !== undefined, `moneyIcon${slot}`, `money${slot}Label`, `bg${slot}__1`)
      if (icon) this.find(`moneyIcon${slot}`, QVSprite).setFrame(icon)
    }
    this.reveal(canBuy, 'plusBtn')
    this.moneyUpdateHandler()
  }

  private moneyUpdateHandler() {
    const { moneyInfo } = gameData.selfPlayerInfo!
    BARS[this.type]?.[0].forEach((money, i) => {
      const count = moneyInfo.getMoneyCountByType(money) ?? 0
      const text = SHOWN_IN_FULL.includes(money) ? count : facade.stringUtils.getWanCount(count)
      this.setTexts({ [`money${i + 1}Label`]: text })
    })
  }

  private openPay() {
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
  }
}
