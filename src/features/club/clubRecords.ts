import { nameStr } from '../../net/nameStr'
import { bool, i8, i16, i32, list, num64, record, str, tuple, wireRecord } from '../../net/wire'
import { BriefPlayerRecord } from '../social/BriefPlayerRecord'

/** The job of a member. */
export const ClubJob = { member: 0, leader: 1, deputy: 2 } as const

/** Leaders and deputies are officers. */
export function isOfficer(job: number) {
  return job !== ClubJob.member
}

/** The leader has the highest job, and the deputies have a higher one than the other members. */
export function outranks(job: number, otherJob: number) {
  return job === ClubJob.leader || (job === ClubJob.deputy && !isOfficer(otherJob))
}

/** The players that may join a club without an application: none, those from level 60 on, or VIP players. */
export const ClubAdmission = { nobody: 0, level60: 1, vip: 2 } as const

/** An officer can summon the club's bosses once a day. The fight begins a minute later. */
export const ClubBossState = { none: 0, starting: 1, running: 2, over: 3 } as const

/** The result of a request to start a new expedition. */
export const ExpeditionResetResult = { done: 0, clubTooPoor: 1, fightGoesOn: 2 } as const

// `ClubInfo` copies the fields of the next three records into its own fields of the same names.

/** A club, as its members see it. */
export class ClubRecord extends wireRecord({
  serverId: i16,
  id: num64,
  level: i16,
  name: nameStr,
  /** The club's wealth can become negative. */
  wealth: i32,
  /** The notice for the members. */
  descript: str,
  rank: i32,
  /** The combat power of all members. */
  fight: i32,
  memberCount: i8,
  masterName: nameStr,
  /** One of `ClubAdmission`. */
  autoInFightLevel: i8,
  /** How many times the members have donated copper today. */
  totalCopperCount: i32,
  /** Today's growth of the god tree. */
  godTreeNum: i32,
}) {}

/** The state of the fight with the club's bosses. */
export class ClubBossRecord extends wireRecord({
  /** One of `ClubBossState`. */
  clubBossState: i8,
  /** When `clubBossState` last changed, in seconds of the server's clock. A fight lasts 15 minutes. */
  clubBossTime: i32,
}) {}

/** The player's own applications. */
export class ClubRequestsRecord extends wireRecord({
  /** Ids of the clubs that have not answered the player's application yet. */
  selfRequteList: list(i8, num64),
  /** How many applications the player has sent today. */
  selfRequteNum: i8,
}) {}

/** The player's own job, contribution and donations. */
export class OwnClubRecord extends wireRecord({
  /** One of `ClubJob`. */
  job: i8,
  /** The contribution that the player can spend. */
  contribution: i32,
  /** All contribution that the player has ever earned. */
  totalContribution: i32,
  /** How many times the player has donated diamonds today. */
  yuanbaoCount: i8,
  /** How many times the player has donated copper today. */
  copperCount: i8,
  /** Ids of the god tree's rewards that the player has claimed today. */
  godTreeAwards: list(i8, i8),
}) {}

export class ClubMemberInfo extends wireRecord({
  serverId: i16,
  userId: num64,
  name: nameStr,
  level: i16,
  /** All contribution that the member has ever earned. */
  gongxian: i32,
  fight: i32,
  onlineState: bool,
  /** When the member was last online, in seconds of the server's clock. */
  lastOnlineTime: i32,
  /** One of `ClubJob`. */
  job: i8,
  vipLevel: i8,
}) {}

export class ClubMembersRecord extends wireRecord({ members: list(i16, record(ClubMemberInfo)) }) {}

export class ClubApplicationsRecord extends wireRecord({ applys: list(i16, record(BriefPlayerRecord)) }) {}

/** The player's club skills. */
export class ClubSkillRecord extends wireRecord({
  /** How many times the player has trained club skills. */
  level: i16,
  properties: list(i8, tuple<[id: number, value: number]>(i16, i32)),
  /** The combat power that the trained properties give. */
  fight: num64,
}) {}

/** How far the club has come on its expedition. */
export class ClubExpeditionRecord extends wireRecord({
  /** The copy of the chosen difficulty. */
  copyId: i32,
  /** The mission with the current boss. Higher than all missions of the copy if all bosses are defeated. */
  missionId: i32,
  /** The damage to all bosses of the expedition so far, including the defeated ones. */
  damage: num64,
  /** How many times an officer can still start a new expedition today. */
  resetsLeft: i8,
}) {}

/** `result` is one of `ExpeditionResetResult`. */
export class ClubExpeditionResetRecord extends wireRecord({ result: i8, copyId: i32 }) {}
