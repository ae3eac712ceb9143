import { facade } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import * as messages from './copyMessages'
import { addCopyReplyHandlers } from './copyReplies'
import { createBountyTeamRequest, enterBountyRequest, TeamKind, teamMessages } from './teamMessages'
import { addTeamReplyHandlers } from './teamReplies'

/** Sends the requests for copies, their teams and their bosses. Mission indexes start at 0 here, at 1 in messages. */
export class CopyMessageSender {
  add() {
    addCopyReplyHandlers()
    addTeamReplyHandlers()
  }

  // ---- copies

  sendEnterCopy(copyId: number, mission = 0) {
    facade.messageManager.post(messages.enterCopyRequest, { copyId, mission: mission + 1 })
  }

  sendExitCopy() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_EXIT)
  }

  /** Takes the rewards of a copy without playing it (扫荡). */
  sendSweepCopy(copyId: number, mission: number) {
    facade.messageManager.post(messages.sweepCopyRequest, { copyId, mission: mission + 1 })
  }

  /** Claims a box of a copy, which stars or won levels have unlocked. */
  sendStarAward(copyId: number, awardId: number) {
    console.log('#sendStarAward', copyId, awardId)
    facade.messageManager.post(messages.takeCopyAwardRequest, { copyId, awardId })
  }

  /** Requests the player's stars in a copy, and the boxes that he has claimed there. */
  sendCopyAwardUpdate(copyId: number) {
    facade.messageManager.post(messages.copyAwardsRequest, { copyId })
  }

  /** Requests how often the player has entered the copies, and which missions he has won there. */
  sendGetCopyInfo(copyIds: number[]) {
    facade.messageManager.post(messages.copyProgressRequest, { copyIds })
  }

  sendStartMatch(copyId: number) {
    facade.messageManager.post(messages.startMatchRequest, { copyId })
  }

  sendEndMatch() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_ENDMATCH)
  }

  /** Resets the copies of a type, which is one of `ResettableCopy`. */
  sendCopyReset(type: number) {
    facade.messageManager.post(messages.resetCopyRequest, { type })
  }

  /** Requests how often copies can still be reset today. */
  sendCopyResetInfo() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_RESTINFO)
  }

  // ---- the current run

  /** Requests how many monsters are left in the copy. */
  sendMonsterUpdate() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_MONSTERUPDATE)
  }

  /** Requests how much time is left in the copy. */
  sendTimeUpdate() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_TIMEUPDATE)
  }

  /** Requests the wave, the monsters and the time of the current copy, whether it is the guard copy (守护) or another. */
  sendShouhuUpdate() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_SHOWHU_UPDATE)
  }

  // ---- bosses

  sendGetWorldBossInfo() {
    facade.messageManager.sendCode(ProtocolCodes.BOSS_UPDATE)
  }

  /** Exchanges a bounty for another one. */
  sendXuanshangFresh(position: number) {
    facade.messageManager.post(messages.refreshBountyRequest, { position })
  }

  // ---- teams

  sendTeamCreat(kind: TeamKind, position: number) {
    const { messageManager } = facade
    if (kind === TeamKind.bounty) messageManager.post(createBountyTeamRequest, { position })
    else messageManager.sendCode(ProtocolCodes.COPY_CREATETEAM)
  }

  /** Invites one player, or with user id 0 a whole group: 1 is the club, 2 the friends. */
  sendTeamPlayer(kind: TeamKind, userId: number, group: number) {
    facade.messageManager.post(teamMessages[kind].invite, { userId, group })
  }

  /** Answers the invitation of the given player with one of `TeamAnswer`. */
  sendTeamBack(kind: TeamKind, userId: number, answer: number) {
    facade.messageManager.post(teamMessages[kind].answer, { userId, answer })
  }

  sendTeamQuit(kind: TeamKind) {
    facade.messageManager.sendCode(teamMessages[kind].quit)
  }

  /** `index` is the member's slot in the team, from 0. */
  sendTeamKickout(kind: TeamKind, index: number) {
    facade.messageManager.post(teamMessages[kind].kick, { slot: index + 1 })
  }

  sendTeamInfo(kind: TeamKind) {
    facade.messageManager.sendCode(teamMessages[kind].askMembers)
  }

  sendTeamEnterCopy(kind: TeamKind, position = 0, isTeam = 0) {
    const { messageManager } = facade
    if (kind === TeamKind.bounty) messageManager.post(enterBountyRequest, { position, isTeam })
    else messageManager.sendCode(ProtocolCodes.COPY_TEAMENTER)
  }
}
