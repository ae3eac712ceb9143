import type { Clock } from './Clock'
import { findProduct, handOver, refuseProduct } from './payments'
import { remember } from './remember'
import type { World } from './World'

/** In yuan, on each account of the platform. */
const BALANCE = 2000
/** The game reports a bill beside the payment, which may be faster. */
const PATIENCE = 3000
const MOST_BILLS = 1000

interface Bill {
  payType: number
  price: number
}

/** The platform takes the money, and the world hands over what was bought. */
export class PayService {
  private readonly bills = new Map<string, Bill>()
  private readonly spent = new Map<string, number>()
  private readonly done = new Set<string>()
  /** Payments that came before their bills. */
  private readonly waiting = new Map<string, () => void>()

  constructor(
    private readonly clock: Clock,
    private readonly world: World,
  ) {}

  /** What a payment is for stands in the game's report alone. */
  note(query: URLSearchParams) {
    const number = query.get('o') ?? ''
    const bill = { payType: Number(query.get('tp')), price: Number(query.get('m')) }
    remember(this.bills, number, bill, MOST_BILLS)
    this.waiting.get(number)?.()
  }

  /** A refusal is a few words for the player. However often a bill is sent, it is paid once. */
  async pay(query: URLSearchParams): Promise<string | undefined> {
    const [number, account, price] = [
      query.get('bill') ?? '',
      query.get('account') ?? '',
      Number(query.get('price')),
    ]
    const bill = this.bills.get(number) ?? (await this.waitFor(number))
    if (this.done.has(number)) return
    const role = this.world.roles.get(Number(query.get('role')))
    const product = bill && findProduct(bill.payType, bill.price)
    if (!role || !product || bill.price !== price) return '订单无效'
    const refusal = refuseProduct(role, product)
    if (refusal) return refusal
    const spent = (this.spent.get(account) ?? 0) + price
    if (spent > BALANCE) return '平台账户余额不足'
    this.spent.set(account, spent)
    this.done.add(number)
    handOver(role, product)
  }

  private async waitFor(number: string) {
    await new Promise<void>(resolve => {
      const cancel = this.clock.after(PATIENCE, resolve)
      this.waiting.set(number, () => {
        cancel()
        resolve()
      })
    })
    this.waiting.delete(number)
    return this.bills.get(number)
  }
}
