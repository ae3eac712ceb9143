import type { Playing } from '../../sandbox/server/Player'
import { findProduct, handOver } from '../../sandbox/server/payments'

const DIAMONDS = 1

/** The platform tells the server that somebody has paid for a pack of diamonds. */
export function recharge({ role }: Playing, yuan: number) {
  const pack = findProduct(DIAMONDS, yuan)
  if (!pack) throw new Error(`There is no pack for ${yuan} yuan`)
  handOver(role, pack)
}
