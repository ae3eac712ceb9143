import { sendStrength, sendTitles } from './growth'
import type { Role } from './Role'
import { findTitleRow } from './rows'
import { updateStrength } from './strength'

/** For as long as its row says. Who has it already has it anew. */
export function grantTitle(role: Role, titleId: number) {
  const row = findTitleRow(titleId)
  if (!row) return
  const { world, titles } = role
  titles.set(titleId, row.time > 0 ? world.clock.seconds + row.time : 0)
  const player = world.findPlayer(role.id)
  if (!player) return updateStrength(role)
  sendTitles(player)
  sendStrength(player)
}
