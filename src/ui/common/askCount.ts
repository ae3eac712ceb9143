import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { QVNode } from '../widgets/QVNode'
import { NumberUse } from './NumberPanel'

export interface CountQuestion {
  item: ItemTemplateInfo
  /** The price of one item. */
  price: number
  /** One of `Money`. */
  money: number
  /** One of `NumberUse`, by default `buy`. */
  use?: number
  /** The initial number. */
  count?: number
  /** The highest number; 0 for a purchase without a limit. */
  max?: number
  /** The number of items in one purchase. */
  perGroup?: number
  confirm: (count: number) => unknown
}

/** Opens a keypad to enter a number. If the owner closes first, `confirm` is not called. */
export function askCount(
  owner: QVNode,
  { item, price, money, use = NumberUse.buy, count = 1, max = 0, perGroup = 1, confirm }: CountQuestion,
) {
  const confirmIfOpen = (number: number) => {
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
    confirmIfOpen,
    perGroup,
  ])
}
