import type { ActivePlayer } from '../../sandbox/server/Player'
import { deliverProduct, findProduct } from '../../sandbox/server/payments'
import { PayType } from '../../src/data/templates/PayTemplateList'

/** Delivers a pack of diamonds, as if the player had paid for it on the platform. */
export function recharge({ role }: ActivePlayer, yuan: number) {
  const pack = findProduct(PayType.diamonds, yuan)
  if (!pack) throw new Error(`There is no pack for ${yuan} yuan`)
  deliverProduct(role, pack)
}
