import { nameText } from '../../net/nameText'
import { bool, i8, i16, i32, list, num64, record, str, tuple, wireRecord } from '../../net/wire'
import { BriefPlayerRecord } from '../social/BriefPlayerRecord'

/** The office of a member. */
export const ClubJob = { member: 0, leader: 1, deputy: 2 } as const

/** Who may join a club without an application. */
export const ClubAdmission = { nobody: 0, level60: 1, vip: 2 } as const

/** The club's bosses can be summoned once a day. The fight begins a minute later. */
export const ClubBossState = { none: 0, starting: 1, running: 2, over: 3 } as const

// ---- replies; the fields of the first three records have the names of those in `ClubInfo`

export class ClubRecord extends wireRecord({
  serverId: i16,
  id: num64,
  level: i16,
  name: nameText,
  /** Can be negative. */
  wealth: i32,
  /** The notice for the members. */
  descript: str,
  rank: i32,
  fight: i32,
  memberCount: i8,
  masterName: nameText,
  /** One of `ClubAdmission`. */
  autoInFightLevel: i8,
  /** How many times the members have donated copper today. */
  totalCopperCount: i32,
  godTreeNum: i32,
}) {}

export class ClubBossRecord extends wireRecord({
  /** One of `ClubBossState`. */
  clubBossState: i8,
  /** When this state began, in seconds of the server's clock. A fight lasts 15 minutes. */
  clubBossTime: i32,
}) {}

export class ClubRequestsRecord extends wireRecord({
  /** Ids of the clubs that have not answered the player's application yet. */
  selfRequteList: list(i8, num64),
  /** How many applications the player has sent today. */
  selfRequteNum: i8,
}) {}

export class OwnClubRecord extends wireRecord({
  job: i8,
  /** Contribution that the player can spend; `totalContribution` is all that he has ever earned. */
  contribution: i32,
  totalContribution: i32,
  yuanbaoCount: i8,
  copperCount: i8,
  godTreeAwards: list(i8, i8),
}) {}

export class ClubMemberInfo extends wireRecord({
  serverId: i16,
  userId: num64,
  name: nameText,
  level: i16,
  gongxian: i32,
  fight: i32,
  onlineState: bool,
  /** In seconds of the server's clock. */
  lastOnlineTime: i32,
  /** One of `ClubJob`. */
  job: i8,
  vipLevel: i8,
}) {}

export class ClubMembersRecord extends wireRecord({ members: list(i16, record(ClubMemberInfo)) }) {}

export class ClubApplicationsRecord extends wireRecord({ applys: list(i16, record(BriefPlayerRecord)) }) {}

export class ClubSkillRecord extends wireRecord({
  level: i16,
  attributes: list(i8, tuple<[id: number, value: number]>(i16, i32)),
  fight: num64,
}) {}

export class ClubExpeditionRecord extends wireRecord({
  copyId: i32,
  missionId: i32,
  /** Total damage to the expedition's bosses so far, including the defeated ones. */
  damage: num64,
  resetsLeft: i8,
}) {}

export class ClubExpeditionResetRecord extends wireRecord({ result: i8, copyId: i32 }) {}
