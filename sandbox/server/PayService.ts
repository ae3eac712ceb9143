import type { Clock } from './Clock'
import { deliverProduct, findProduct, findProductRefusal } from './payments'
import { storeLimited } from './storeLimited'
import type { World } from './World'

/** The play money on each platform account at the server's start, in yuan. */
const STARTING_BALANCE = 2000
/** How long a payment waits for its bill, in milliseconds. The client sends the two separately, in any order. */
const BILL_TIMEOUT_MS = 3000
const MAX_BILLS = 1000

interface Bill {
  payType: number
  price: number
}

/** Imitates the platform's payment service: charges the account and has the product delivered. */
export class PayService {
  private readonly bills = new Map<string, Bill>()
  private readonly spentByAccount = new Map<string, number>()
  private readonly paidBills = new Set<string>()
  /** Payments that arrived before their bills, by bill number. */
  private readonly waitingPayments = new Map<string, () => void>()

  constructor(
    private readonly clock: Clock,
    private readonly world: World,
  ) {}

  /** Stores a bill. Only the bill says what a payment is for. */
  addBill(query: URLSearchParams) {
    const number = query.get('o') ?? ''
    const bill = { payType: Number(query.get('tp')), price: Number(query.get('m')) }
    storeLimited(this.bills, number, bill, MAX_BILLS)
    this.waitingPayments.get(number)?.()
  }

  /** Returns the reason if the payment is refused. A bill is charged only once, however often it is sent. */
  async pay(query: URLSearchParams): Promise<string | undefined> {
    const number = query.get('bill') ?? ''
    const account = query.get('account') ?? ''
    const price = Number(query.get('price'))
    const bill = this.bills.get(number) ?? (await this.waitForBill(number))
    if (this.paidBills.has(number)) return
    const role = this.world.roles.get(Number(query.get('role')))
    const product = bill && findProduct(bill.payType, bill.price)
    if (!role || !product || bill.price !== price) return '订单无效'
    const refusal = findProductRefusal(role, product)
    if (refusal) return refusal
    const totalSpent = (this.spentByAccount.get(account) ?? 0) + price
    if (totalSpent > STARTING_BALANCE) return '平台账户余额不足'
    this.spentByAccount.set(account, totalSpent)
    this.paidBills.add(number)
    deliverProduct(role, product)
  }

  private async waitForBill(number: string) {
    await new Promise<void>(resolve => {
      const cancel = this.clock.after(BILL_TIMEOUT_MS, resolve)
      this.waitingPayments.set(number, () => {
        cancel()
        resolve()
      })
    })
    this.waitingPayments.delete(number)
    return this.bills.get(number)
  }
}
