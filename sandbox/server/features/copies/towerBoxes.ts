import { type AwardTemplateInfo, AwardType } from '../../../../src/data/templates/AwardTemplateList'
import { copies } from '../../../content/copies'
import { mailUnclaimed } from '../../claims'
import type { Role } from '../../Role'
import { listAwards } from './awards'
import { copyBookOf } from './CopyBook'

// The boxes of the demon tower (妖塔) can be opened until midnight. Those of the day that is over come by mail.

/** Mails the boxes that the role has reached today and not opened. */
export function mailUnopenedTowerBoxes(role: Role) {
  const book = copyBookOf(role)
  const opened = book.openedBoxes.get(copies.YAOTA_COPYID)
  const reached = listBoxes(0, book.countDoneToday(copies.YAOTA_COPYID))
  mailBoxes(
    role,
    reached.filter(({ id }) => !opened?.has(id)),
  )
}

/** Mails the boxes that a climb has reached after midnight, when it had won `from` levels and then `to`. */
export function mailTowerBoxesBetween(role: Role, from: number, to: number) {
  mailBoxes(role, listBoxes(from, to))
}

const listBoxes = (from: number, to: number) =>
  listAwards(AwardType.demonTower).filter(
    ({ condition }) => Number(condition) > from && Number(condition) <= to,
  )

function mailBoxes(role: Role, boxes: readonly AwardTemplateInfo[]) {
  const gifts = boxes.flatMap(({ awardList }) => awardList)
  mailUnclaimed(role, { title: '妖塔宝箱', rewards: '妖塔宝箱', gifts })
}
