import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { QVNode } from '../widgets/QVNode'
import { NumberUse } from './NumberPanel'

export interface CountQuestion {
  item: ItemTemplateInfo
  /** Of one. */
  price: number
  /** One of `Money`. */
  money: number
  /** `NumberUse.buy` where nothing else is said. */
  use?: number
  /** The number to begin with. */
  count?: number
  /** 0 for a purchase without a limit. */
  max?: number
  /** How many things one of them is. */
  perGroup?: number
  confirm: (count: number) => unknown
}

/** Opens the keypad. Who has closed meanwhile hears no number. */
export function askCount(
  owner: QVNode,
  { item, price, money, use = NumberUse.buy, count = 1, max = 0, perGroup = 1, confirm }: CountQuestion,
) {
  const done = (number: number) => {
    if (!owner.isDisposed) confirm(number)
  }
  facade.dispatcher.tell(EventNames.common_showNumberPanel, [
    use,
    item,
    price,
    money,
    count,
    max,
    owner,
    done,
    perGroup,
  ])
}
