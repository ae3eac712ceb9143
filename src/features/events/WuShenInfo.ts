import { EventDispatcher } from '../../core/EventDispatcher'

/** The war of gods. Tells `war_wushen_info`. */
export class WuShenInfo extends EventDispatcher {
  readonly itemList = new Map<number, { readonly score: number }>()
}
