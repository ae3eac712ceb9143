import { sendStrength, sendTitles } from './growth'
import type { Role } from './Role'
import { findTitleRow } from './rows'
import { updateStrength } from './strength'

/** For as long as its row says. Who has it already has it anew, unless it is his for good. */
export function grantTitle(role: Role, titleId: number) {
  const row = findTitleRow(titleId)
  const { world, titles } = role
  if (!row || titles.get(titleId) === 0) return
  titles.set(titleId, row.time > 0 ? world.clock.seconds + row.time : 0)
  const player = world.findPlayer(role.id)
  if (!player) return updateStrength(role)
  sendTitles(player)
  sendStrength(player)
}
