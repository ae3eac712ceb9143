import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { Money } from './pay'

const { diamonds, boundDiamonds, copper, honour } = Money
const SLOT_NUMBERS = [1, 2, 3]

/** The types of money bars. All but `onlyHonour` show diamonds, and have a button to buy more. */
export const MoneyBar = { withCopper: 0, withHonour: 1, onlyHonour: 2, onlyDiamonds: 3 } as const

const MONEY_IN_BAR: Readonly<Record<number, readonly number[]>> = {
  [MoneyBar.withCopper]: [diamonds, boundDiamonds, copper],
  [MoneyBar.withHonour]: [diamonds, boundDiamonds, honour],
  [MoneyBar.onlyHonour]: [honour],
  [MoneyBar.onlyDiamonds]: [diamonds, boundDiamonds],
}
/** Diamonds are never abbreviated, since every single one matters. */
const SHOWN_IN_FULL: readonly number[] = [diamonds, boundDiamonds]

/** A bar with the player's money, at the edge of a window. */
export class MoneyView extends QVNode {
  private type = -1

  /** The type is one of `MoneyBar`. */
  constructor(type: number = MoneyBar.withCopper) {
    super('moneyView.ExportJson')
    this.setType(type)
    this.onPress({ plusBtn: this.openPay })
    const { moneyInfo } = gameData.selfPlayerInfo!
    this.follow(moneyInfo, EventNames.playerInfo_moneyUpdate, this.moneyUpdateHandler)
  }

  setType(type: number) {
    const kinds = MONEY_IN_BAR[type]
    if (type === this.type || !kinds) return
    this.type = type
    for (const slot of SLOT_NUMBERS) {
      const money = kinds[slot - 1]
      const icon = money && facade.resPath.getMoneyPathByType(money)
      this.reveal(money !== undefined, `moneyIcon${slot}`, `money${slot}Label`, `bg${slot}__1`)
      if (icon) this.find(`moneyIcon${slot}`, QVSprite).setFrame(icon)
    }
    this.reveal(kinds.includes(diamonds), 'plusBtn')
    this.moneyUpdateHandler()
  }

  private moneyUpdateHandler() {
    const { moneyInfo } = gameData.selfPlayerInfo!
    MONEY_IN_BAR[this.type]?.forEach((money, i) => {
      const count = moneyInfo.getMoneyCountByType(money) ?? 0
      const text = SHOWN_IN_FULL.includes(money) ? count : facade.stringUtils.getWanCount(count)
      this.setTexts({ [`money${i + 1}Label`]: text })
    })
  }

  private openPay() {
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
  }
}
