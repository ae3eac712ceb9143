import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import { sendMail } from '../../mails'
import { withHonourBonus } from '../../privileges'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import { grantTitle } from '../../titles'

interface RankAward {
  /** One of `RankAwardType`. */
  awardType: number
  /** The rank in the event's ranking. The best is 1. */
  rank: number
  eventName: string
  /** The subject of the mail's text, such as "你的家族". The default is the reader of the mail (你). */
  winner?: string
}

/** Mails the award for a rank in an event, and grants its title. The award depends on the role's immortal rank, too. */
export function sendRankAward(role: Role, { awardType, rank, eventName, winner = '你' }: RankAward) {
  const immortalRank = Math.max(1, role.self.xianwei)
  const rows = rowsOf(RankAwardTemplateInfo).filter(
    row => row.type === awardType && rank >= row.minLevel && rank <= row.maxLevel,
  )
  // Some events have the same awards for all immortal ranks.
  const row = rows.find(({ stage }) => stage === immortalRank) ?? rows[0]
  if (!row) return
  if (row.tittleId > 0) grantTitle(role, row.tittleId)
  sendMail(role, {
    title: `${eventName}排名奖励`,
    text: `${winner}在${eventName}中获得第${rank}名，奖励随信附上。`,
    gifts: withHonourBonus(role, row.awardList),
  })
}
