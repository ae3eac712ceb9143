import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import { sendMail } from '../../mails'
import { withHonourBonus } from '../../privileges'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import { grantTitle } from '../../titles'

interface PlaceAward {
  /** One of `RankAwardType`. */
  awardType: number
  /** The best place is 1. */
  place: number
  eventName: string
  /** Who has won the place: the reader of the mail, unless it was his club. */
  winner?: string
}

/** Mails the award for a place in a ranking, and grants its title. The award depends on the role's immortal rank. */
export function sendPlaceAward(role: Role, { awardType, place, eventName, winner = '你' }: PlaceAward) {
  const rank = Math.max(1, role.self.xianwei)
  const rows = rowsOf(RankAwardTemplateInfo).filter(
    row => row.type === awardType && place >= row.minLevel && place <= row.maxLevel,
  )
  // Some events have the same awards for all ranks.
  const row = rows.find(({ stage }) => stage === rank) ?? rows[0]
  if (!row) return
  if (row.tittleId > 0) grantTitle(role, row.tittleId)
  sendMail(role, {
    title: `${eventName}排名奖励`,
    text: `${winner}在${eventName}中获得第${place}名，奖励随信附上。`,
    gifts: withHonourBonus(role, row.awardList),
  })
}
