import { nameText } from '../../net/nameText'
import { bool, i8, i16, i32, list, num64, record, str, tuple, wireRecord } from '../../net/wire'
import { BriefPlayerRecord } from '../social/BriefPlayerRecord'

/** What a member may do. */
export const ClubJob = { member: 0, leader: 1, deputy: 2 } as const

/** Whom a club takes without asking. */
export const ClubAdmission = { nobody: 0, level60: 1, vip: 2 } as const

/** The club's boss comes once a day: a minute after it was called it fights. */
export const ClubBossState = { none: 0, starting: 1, running: 2, over: 3 } as const

// ---- what the server answers; the fields of the first three are those of `ClubInfo`

export class ClubRecord extends wireRecord({
  serverId: i16,
  id: num64,
  level: i16,
  name: nameText,
  /** May be below 0. */
  wealth: i32,
  /** The notice to its members. */
  descript: str,
  rank: i32,
  fight: i32,
  memberCount: i8,
  masterName: nameText,
  /** One of `ClubAdmission`. */
  autoInFightLevel: i8,
  /** How often copper was given today. */
  totalCopperCount: i32,
  godTreeNum: i32,
}) {}

export class ClubBossRecord extends wireRecord({
  /** One of `ClubBossState`. */
  clubBossState: i8,
  /** From when its quarter of an hour runs, in seconds of the server's clock. */
  clubBossTime: i32,
}) {}

export class ClubRequestsRecord extends wireRecord({
  /** The clubs that have not answered yet. */
  selfRequteList: list(i8, num64),
  /** How often the player has applied today. */
  selfRequteNum: i8,
}) {}

export class OwnClubRecord extends wireRecord({
  job: i8,
  /** What he can spend, and all that he ever earned. */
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
  /** What the boss has suffered so far. */
  damage: num64,
  resetsLeft: i8,
}) {}

export class ClubExpeditionResetRecord extends wireRecord({ result: i8, copyId: i32 }) {}
