import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { nameStr } from '../../net/nameStr'
import { i8, i16, i32, list, num64, record, wireRecord } from '../../net/wire'
import { MAX_MEMBERS } from './clubRules'

/** A club in the list of clubs. */
export class ClubListItem extends wireRecord({
  serverId: i16,
  clubId: num64,
  clubName: nameStr,
  clubLevel: i16,
  rank: i16,
  /** The combat power of all members. */
  totalFight: i32,
  memberCount: i8,
  masterId: num64,
  masterName: nameStr,
  /** The players that may join without an application, one of `ClubAdmission`. */
  autoInFightLevel: i8,
}) {}

export class ClubPageRecord extends wireRecord({
  totalClubCount: i32,
  /** The number of the page, from 1. */
  page: i16,
  clubs: list(i8, record(ClubListItem)),
}) {}

/** The clubs of the server, loaded page by page. */
export class ClubList extends EventDispatcher {
  /** Clubs per page. */
  readonly pageCount = 6
  /** Members of a full club. */
  readonly clubMemberNums = MAX_MEMBERS
  totalClubCount = 0
  /** The clubs of all pages that were loaded so far, by their rank from 1 on. */
  readonly clubList = new Map<number, ClubListItem>()

  init(bytes: ByteArray) {
    const { totalClubCount, page, clubs } = new ClubPageRecord().readFrom(bytes)
    this.totalClubCount = totalClubCount
    const firstRank = (page - 1) * this.pageCount + 1
    const lastRank = page * this.pageCount
    clubs.forEach((club, i) => {
      this.clubList.set(firstRank + i, club)
    })
    if (clubs.length > 0) this.tell(EventNames.club_list_update, lastRank)
  }

  clearData() {
    this.clubList.clear()
    this.totalClubCount = 0
  }
}
