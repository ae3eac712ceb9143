import { ProtocolCodes } from '../../data/ProtocolCodes'
import { type Message, message } from '../../net/message'
import { nameText } from '../../net/nameText'
import { bool, i8, i16, i32, num64, type RecordClass, record, str, type WireRecord } from '../../net/wire'
import { ClubBossRanking } from '../copy/ClubBossCopyInfo'
import { ClubPageRecord } from './ClubList'
import * as records from './clubRecords'

// ---- requests

export const createClubRequest = message(ProtocolCodes.CLUB_CREATE, { name: str })
export const applyClubRequest = message(ProtocolCodes.CLUB_APPLY, { clubId: num64 })
/** Answers an application: `decision` is 1 to accept and 0 to refuse, `mode` is one of `AnswerMode`. */
export const answerApplicationRequest = message(ProtocolCodes.CLUB_APPLY_DEAL, {
  decision: i8,
  userId: num64,
  mode: i8,
})
export const AnswerMode = { one: 1, all: 2 } as const
/** Pages count from 1. */
export const clubPageRequest = message(ProtocolCodes.CLUB_LIST, { page: i16, count: i8 })
/** One of `ClubAdmission`. */
export const admissionRequest = message(ProtocolCodes.CLUB_AUTO_JOIN_LEVEL, { admission: i16 })
/** `kind` is one of `Donation`. */
export const donateRequest = message(ProtocolCodes.CLUB_DEVOTE, { kind: i8 })
export const saveNoticeRequest = message(ProtocolCodes.CLUB_NOTICE_SAVE, { text: str })
export const changeJobRequest = message(ProtocolCodes.CLUB_JOB_UPDATE, { userId: num64, job: i8 })
export const changeMasterRequest = message(ProtocolCodes.CLUB_MASTER_UPDATE, { userId: num64 })
export const expelRequest = message(ProtocolCodes.CLUB_MEMBER_KICK, { userId: num64 })
export const trainRequest = message(ProtocolCodes.CLUB_XINFA_UP, { count: i8 })
export const treeAwardRequest = message(ProtocolCodes.CLUB_GODTREE_GETAWARD, { id: i8 })
export const waterRequest = message(ProtocolCodes.CLUB_GODTREE_UP, { count: i32 })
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
/** The application of this player was answered or withdrawn. */
export const applicationAnsweredReply = message(ProtocolCodes.CLUB_APPLY_DEAL, { userId: num64 })
export const donateReply = message(ProtocolCodes.CLUB_DEVOTE, { kind: i8 })
export const jobReply = message(ProtocolCodes.CLUB_JOB_UPDATE, { userId: num64, job: i8 })
export const memberGoneReply = message(ProtocolCodes.CLUB_MEMBER_KICK, { userId: num64 })
/** `type` is one of `JoinTip`. */
export const joinTipReply = message(ProtocolCodes.CLUB_JOIN_TIP, { type: i8, club: nameText })
/** 0 if the boss was summoned, 1 if the club is too young. */
export const startBossReply = message(ProtocolCodes.CLUB_BOSS_STARTCOPY, { result: i8 })

export const Donation = { diamonds: 1, copper: 2 } as const

export const JoinTip = {
  tooMany: 1,
  tooSoon: 2,
  joined: 3,
  nameTaken: 4,
  nameIllegal: 5,
  hasClub: 6,
  agreed: 7,
  noClub: 8,
  joinFirst: 9,
  joinedToday: 10,
} as const

/** A message that consists of one record. */
function recordMessage<T extends WireRecord>(code: number, type: RecordClass<T>): Message<T> {
  return { code, ...record(type) }
}
