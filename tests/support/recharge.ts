import { changeMoney } from '../../sandbox/server/money'
import type { Playing } from '../../sandbox/server/Player'
import { rowsOf } from '../../sandbox/server/rows'
import { PayTemplateInfo } from '../../src/data/templates/PayTemplateList'

const POINTS_PER_YUAN = 10

/** The platform tells the server that somebody has paid. */
export function recharge({ role }: Playing, yuan: number) {
  const player = role.world.findPlayer(role.id)!
  changeMoney(player, 'recharged', yuan * POINTS_PER_YUAN)
  changeMoney(player, 'diamonds', yuan * POINTS_PER_YUAN)
  role.world.paid.tell(role, rowsOf(PayTemplateInfo)[0]!)
}
