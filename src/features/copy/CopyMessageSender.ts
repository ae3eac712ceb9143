import { facade } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import * as messages from './copyMessages'
import { addCopyReplies } from './copyReplies'
import { createBountyTeamRequest, enterBountyRequest, TeamKind, teamMessages } from './teamMessages'
import { addTeamReplies } from './teamReplies'

/** Carries the messages of copies, of the teams that enter them, and of bosses. Missions count from 0. */
export class CopyMessageSender {
  add() {
    addCopyReplies()
    addTeamReplies()
  }

  // ---- copies

  sendEnterCopy(copyId: number, mission = 0) {
    facade.messageManager.post(messages.enterCopyRequest, { copyId, mission: mission + 1 })
  }

  sendExitCopy() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_EXIT)
  }

  /** Clears it without playing. */
  sendSweepCopy(copyId: number, mission: number) {
    facade.messageManager.post(messages.sweepCopyRequest, { copyId, mission: mission + 1 })
  }

  sendStarAward(copyId: number, awardId: number) {
    console.log('#sendStarAward', copyId, awardId)
    facade.messageManager.post(messages.takeCopyAwardRequest, { copyId, awardId })
  }

  sendCopyAwardUpdate(copyId: number) {
    facade.messageManager.post(messages.copyAwardsRequest, { copyId })
  }

  sendGetCopyInfo(copyIds: number[]) {
    facade.messageManager.post(messages.copyCountsRequest, { copyIds })
  }

  sendStartMatch(copyId: number) {
    facade.messageManager.post(messages.startMatchRequest, { copyId })
  }

  sendEndMatch() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_ENDMATCH)
  }

  sendCopyReset(type: number) {
    facade.messageManager.post(messages.resetCopyRequest, { type })
  }

  sendCopyResetInfo() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_RESTINFO)
  }

  // ---- the run under way

  sendMonsterUpdate() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_MONSTERUPDATE)
  }

  sendTimeUpdate() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_TIMEUPDATE)
  }

  sendShouhuUpdate() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_SHOWHU_UPDATE)
  }

  // ---- bosses

  sendGetWorldBossInfo() {
    facade.messageManager.sendCode(ProtocolCodes.BOSS_UPDATE)
  }

  sendXuanshangFresh(position: number) {
    facade.messageManager.post(messages.refreshBountyRequest, { position })
  }

  // ---- teams

  sendTeamCreat(kind: TeamKind, position: number) {
    const { messageManager } = facade
    if (kind === TeamKind.bounty) messageManager.post(createBountyTeamRequest, { position })
    else messageManager.sendCode(ProtocolCodes.COPY_CREATETEAM)
  }

  /** One player, or with 0 a group: 1 the club, 2 the friends. */
  sendTeamPlayer(kind: TeamKind, userId: number, group: number) {
    facade.messageManager.post(teamMessages[kind].invite, { userId, group })
  }

  /** One of `TeamAnswer`, to who has invited. */
  sendTeamBack(kind: TeamKind, userId: number, answer: number) {
    facade.messageManager.post(teamMessages[kind].answer, { userId, answer })
  }

  sendTeamQuit(kind: TeamKind) {
    facade.messageManager.sendCode(teamMessages[kind].quit)
  }

  /** The member's place in the team, from 0. */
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
