import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i16, i32, list, record, struct, u8 } from '../../net/wire'
import { CopyResets } from './CopyResets'
import { CopyAwardState } from './CopyRunInfo'
import { TeamMember } from './TeamCopyInfo'

// ---- requests; mission numbers start at 1 here

export const enterCopyRequest = message(ProtocolCodes.COPY_ENTER, { copyId: i32, mission: i16 })
export const sweepCopyRequest = message(ProtocolCodes.COPY_SWEEP_COMPLATE, { copyId: i32, mission: i32 })
export const takeCopyAwardRequest = message(ProtocolCodes.COPY_STARACCEPT, { copyId: i32, awardId: i32 })
/** Answered with `copyAwardsReply`. */
export const copyAwardsRequest = message(ProtocolCodes.COPY_AWARDUPDATE, { copyId: i32 })
export const startMatchRequest = message(ProtocolCodes.COPY_STARTMATCH, { copyId: i32 })
/** `type` is one of `ResettableCopy`. */
export const resetCopyRequest = message(ProtocolCodes.COPY_REST, { type: i32 })
/** Asks how often the player has entered the given copies, and which missions he has won there. */
export const copyProgressRequest = message(ProtocolCodes.COPY_INFO_UPDATE, { copyIds: list(i8, i32) })
/** Exchanges a bounty for another one. `position` is 1 to 3. */
export const refreshBountyRequest = message(ProtocolCodes.XUANSHANG_FRESH, { position: i8 })

// ---- replies

export const copyAwardsReply = message(ProtocolCodes.COPY_STARCOUNT, {
  copies: list(u8, record(CopyAwardState)),
})
/** How often the player has entered a copy today. */
export const copyEntriesReply = message(ProtocolCodes.COPY_ENTERCOUNT, {
  copyId: i32,
  entries: u8,
  /** When the player gets another entry, in seconds of server time. */
  revertTime: i32,
})
/** The first mission that the player has never won (`best`), and the first that he has not won today (`bestToday`). */
export const bestMissionReply = message(ProtocolCodes.COPY_MAXMISSION, {
  copyId: i32,
  best: i32,
  bestToday: i32,
})
/** The resets left for each type of copy. */
export const copyResetsReply = message(ProtocolCodes.COPY_RESTINFO, {
  kinds: list(i32, record(CopyResets)),
})
/** The answer to a reset. It says how often each copy of that type can still be reset today. */
export const resetCopyReply = message(ProtocolCodes.COPY_REST, {
  copies: list(u8, struct({ copyId: i32, left: u8 })),
})

// ---- replies about the current run; times are in seconds

/** The progress of a run. In the towers, `wave` is the current level, and `leftTime` the time left for it. */
export const wavesReply = message(ProtocolCodes.COPY_SHOWHU_UPDATE, {
  copyId: i32,
  wave: i16,
  totalWaves: i16,
  monsters: i32,
  totalMonsters: i32,
  leftTime: i32,
  exp: i32,
  copper: i32,
})
export const monstersReply = message(ProtocolCodes.COPY_MONSTERUPDATE, { left: i32, total: i32 })
export const timeReply = message(ProtocolCodes.COPY_TIMEUPDATE, { left: i32, total: i32 })
/** The stars that the player has won in the cultivation copy. */
export const starsReply = message(ProtocolCodes.COPY_STARCOMPLATE, { stars: u8 })
/** The guard copy: the fairy's health in percent, and the team. */
export const guardCopyReply = message(ProtocolCodes.SHOUHU_INFO_UPDATE, {
  npcHp: i16,
  members: list(i8, record(TeamMember)),
})
