import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { nameStr } from '../../net/nameStr'
import { i8, i32, list, num64, record, wireRecord } from '../../net/wire'
import { styleList } from '../player/PlayerRecords'

/** The purpose of a team, which has up to three members. */
export const TeamKind = { guard: 1, bounty: 2 } as const
export type TeamKind = (typeof TeamKind)[keyof typeof TeamKind]

/** Stands for the position of a bounty where none is needed: in guard teams, and for members who are not the leader. */
export const NO_BOUNTY = 0

export class TeamMemberRecord extends wireRecord({
  userId: num64,
  /** 1 to 3. The leader has slot 1. */
  slot: i8,
  career: i8,
  combat: i32,
  nick: nameStr,
  styles: styleList,
}) {}

/** The answer to an invitation. */
export const TeamAnswer = { accept: 1, refuse: 2 } as const

/** The codes of the messages in `makeTeamMessages`. */
interface TeamCodes {
  invite: number
  notice: number
  answer: number
  quit: number
  kick: number
  members: number
}

/**
 * Guard teams and bounty teams have the same messages, but different codes for them. The result of an invitation or an
 * answer is 0 on success.
 */
function makeTeamMessages(codes: TeamCodes) {
  return {
    /** Invites one player, or with user id 0 a group: 1 is the club, 2 the friends who are online. */
    invite: message(codes.invite, { userId: num64, group: i8 }),
    inviteResult: message(codes.invite, { result: i8 }),
    /** An invitation from the player `userId`. */
    notice: message(codes.notice, { userId: num64, nick: nameStr }),
    /** One of `TeamAnswer`, with the id of the player who sent the invitation. */
    answer: message(codes.answer, { userId: num64, answer: i8 }),
    answerResult: message(codes.answer, { result: i8 }),
    quit: codes.quit,
    hasQuit: message(codes.quit, { slot: i8 }),
    /** As a request it kicks a member out. As a reply it says which one was kicked out. */
    kick: message(codes.kick, { slot: i8 }),
    askMembers: codes.members,
    members: message(codes.members, { members: list(i8, record(TeamMemberRecord)) }),
  }
}

export const teamMessages: Readonly<Record<TeamKind, ReturnType<typeof makeTeamMessages>>> = {
  [TeamKind.guard]: makeTeamMessages({
    invite: ProtocolCodes.COPY_YAOQINGPLAYER,
    notice: ProtocolCodes.COPY_YAOQINGNOTICE,
    answer: ProtocolCodes.COPY_YAOQINGBACK,
    quit: ProtocolCodes.COPY_QUITTEAM,
    kick: ProtocolCodes.COPY_KICKOUTTEAM,
    members: ProtocolCodes.COPY_TEAMINFO,
  }),
  [TeamKind.bounty]: makeTeamMessages({
    invite: ProtocolCodes.XUANSHANG_YAOQINGPLAYER,
    notice: ProtocolCodes.XUANSHANG_YAOQINGNOTICE,
    answer: ProtocolCodes.XUANSHANG_YAOQINGBACK,
    quit: ProtocolCodes.XUANSHANG_QUITTEAM,
    kick: ProtocolCodes.XUANSHANG_KICKOUTTEAM,
    members: ProtocolCodes.XUANSHANG_TEAMINFO,
  }),
}

/** The position of the bounty, 1 to 3. Guard teams are created by a message without content. */
export const createBountyTeamRequest = message(ProtocolCodes.XUANSHANG_CREATETEAM, { position: i8 })
/** Starts the fight for a bounty. `isTeam` is 1 for a team, and 0 for a player alone. */
export const enterBountyRequest = message(ProtocolCodes.XUANSHANG_TEAMENTER, { position: i8, isTeam: i8 })
