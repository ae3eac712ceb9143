import { ProtocolCodes } from '../../data/ProtocolCodes'
import { type Message, message } from '../../net/message'
import { nameStr } from '../../net/nameStr'
import { bool, i8, i16, i32, num64, type RecordClass, record, str, type WireRecord } from '../../net/wire'
import { ClubBossRanking } from '../copy/ClubBossCopyInfo'
import { ClubPageRecord } from './ClubList'
import * as records from './clubRecords'

// ---- requests

export const createClubRequest = message(ProtocolCodes.CLUB_CREATE, { name: str })
export const applyClubRequest = message(ProtocolCodes.CLUB_APPLY, { clubId: num64 })
/** Answers an application. `decision` is one of `Decision`, `mode` one of `AnswerMode`. */
export const answerApplicationRequest = message(ProtocolCodes.CLUB_APPLY_DEAL, {
  decision: i8,
  userId: num64,
  mode: i8,
})
/** The answer to an application. */
export const Decision = { refuse: 0, accept: 1 } as const
/**
 * Whether the officer has pressed a button for one applicant or the button for all. For all, the client sends a request
 * for each applicant.
 */
export const AnswerMode = { one: 1, all: 2 } as const
/** Requests a page of the club list, from 1 on, with `count` clubs. */
export const clubPageRequest = message(ProtocolCodes.CLUB_LIST, { page: i16, count: i8 })
/** Sets who may join without an application, one of `ClubAdmission`. */
export const admissionRequest = message(ProtocolCodes.CLUB_AUTO_JOIN_LEVEL, { admission: i16 })
/** `kind` is one of `Donation`. */
export const donateRequest = message(ProtocolCodes.CLUB_DEVOTE, { kind: i8 })
export const saveNoticeRequest = message(ProtocolCodes.CLUB_NOTICE_SAVE, { text: str })
/** `job` is one of `ClubJob`. */
export const changeJobRequest = message(ProtocolCodes.CLUB_JOB_UPDATE, { userId: num64, job: i8 })
export const changeMasterRequest = message(ProtocolCodes.CLUB_MASTER_UPDATE, { userId: num64 })
export const expelRequest = message(ProtocolCodes.CLUB_MEMBER_KICK, { userId: num64 })
/** Trains club skills `count` times. */
export const trainRequest = message(ProtocolCodes.CLUB_XINFA_UP, { count: i8 })
export const treeAwardRequest = message(ProtocolCodes.CLUB_GODTREE_GETAWARD, { id: i8 })
/** Waters the god tree with `count` drops of nectar. */
export const waterRequest = message(ProtocolCodes.CLUB_GODTREE_UP, { count: i32 })
/** Starts a new expedition. `copyId` is the copy of the chosen difficulty. */
export const resetExpeditionRequest = message(ProtocolCodes.CLUB_EXPEDITION_RESET, { copyId: i32 })

// ---- replies

export const clubReply = recordMessage(ProtocolCodes.CLUB_INFO, records.ClubRecord)
export const ownClubReply = recordMessage(ProtocolCodes.CLUB_MYDATA, records.OwnClubRecord)
export const clubPageReply = recordMessage(ProtocolCodes.CLUB_LIST, ClubPageRecord)
export const clubMembersReply = recordMessage(ProtocolCodes.CLUB_MEMBER_LIST, records.ClubMembersRecord)
export const applicationsReply = recordMessage(ProtocolCodes.CLUB_APPLY_LIST, records.ClubApplicationsRecord)
export const ownApplicationsReply = recordMessage(ProtocolCodes.CLUB_REQUTENUM, records.ClubRequestsRecord)
export const clubSkillReply = recordMessage(ProtocolCodes.CLUB_XINFA_INFO, records.ClubSkillRecord)
export const expeditionReply = recordMessage(
  ProtocolCodes.CLUB_EXPEDITION_BOSS_HP,
  records.ClubExpeditionRecord,
)
export const expeditionResetReply = recordMessage(
  ProtocolCodes.CLUB_EXPEDITION_RESET,
  records.ClubExpeditionResetRecord,
)
export const clubBossReply = recordMessage(ProtocolCodes.CLUB_BOSS_COPYINFO, records.ClubBossRecord)
export const clubBossRankingReply = recordMessage(ProtocolCodes.CLUB_BOSS_RANKINFO, ClubBossRanking)

export const createClubReply = message(ProtocolCodes.CLUB_CREATE, { isDone: bool })
/** Tells officers that the application of a player was answered or withdrawn. */
export const applicationAnsweredReply = message(ProtocolCodes.CLUB_APPLY_DEAL, { userId: num64 })
/** The player has donated. `kind` is one of `Donation`. */
export const donateReply = message(ProtocolCodes.CLUB_DEVOTE, { kind: i8 })
export const memberJobReply = message(ProtocolCodes.CLUB_JOB_UPDATE, { userId: num64, job: i8 })
export const memberGoneReply = message(ProtocolCodes.CLUB_MEMBER_KICK, { userId: num64 })
/** Shows a tip about joining a club. `type` is one of `JoinTip`. */
export const joinTipReply = message(ProtocolCodes.CLUB_JOIN_TIP, { type: i8, club: nameStr })
export const StartBossResult = { summoned: 0, clubTooYoung: 1 } as const
/** `result` is one of `StartBossResult`. */
export const startBossReply = message(ProtocolCodes.CLUB_BOSS_STARTCOPY, { result: i8 })

export const Donation = { diamonds: 1, copper: 2 } as const

export const JoinTip = {
  tooMany: 1, // the player has sent too many applications today
  tooSoon: 2, // the player has left a club less than a day ago
  joined: 3,
  nameTaken: 4,
  nameIllegal: 5,
  hasClub: 6, // the applicant is in another club by now
  agreed: 7, // an officer has accepted an application
  noClub: 8, // no club accepts the player without an application
  joinFirst: 9, // the player wants to fight together with a club, but has none
  joinedToday: 10, // the club's bosses can only be fought a day after joining the club
} as const

/** A message that consists of one record. */
function recordMessage<T extends WireRecord>(code: number, type: RecordClass<T>): Message<T> {
  return { code, ...record(type) }
}
