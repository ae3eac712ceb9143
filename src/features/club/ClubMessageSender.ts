import { facade, gameData } from '../../core/roots'
import { AlertKind } from '../../data/AlertKind'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { PacketHandler } from '../../net/MessageTransport'
import { quoteName } from '../../ui/common/markup'
import { ClubBossCopyInfo } from '../copy/ClubBossCopyInfo'
import * as messages from './clubMessages'

const { Donation, JoinTip } = messages

const CREATED = 'ClubInfo.text7'
const NOT_CREATED = 'ClubInfo.text8'
const BOSS_CALLED = 'ClubInfo.text11'
const CLUB_TOO_YOUNG = 'ClubInfo.text16'

const DONATION_TIPS: Readonly<Record<number, string>> = {
  [Donation.diamonds]: 'ClubInfo.text9',
  [Donation.copper]: 'ClubInfo.text10',
}

const JOIN_TIPS: Readonly<Record<number, string>> = {
  [JoinTip.tooMany]: 'ClubInfo.text12',
  [JoinTip.tooSoon]: 'ClubInfo.text13',
  [JoinTip.joined]: 'ClubInfo.text14',
  [JoinTip.nameTaken]: 'ClubInfo.text15',
  [JoinTip.nameIllegal]: 'ClubInfo.text17',
  [JoinTip.hasClub]: 'ClubInfo.text18',
  [JoinTip.agreed]: 'ClubInfo.text19',
  [JoinTip.noClub]: 'ClubInfo.text20',
  [JoinTip.joinFirst]: 'ClubInfo.text21',
  [JoinTip.joinedToday]: 'ClubInfo.text22',
}

/** Sends and receives the messages of clubs. */
export class ClubMessageSender {
  add() {
    const { clubInfo, clubItemList, allTemplates, copyInfo } = gameData
    const { messageManager: transport } = facade
    const handlers: readonly (readonly [code: number, handler: PacketHandler])[] = [
      [ProtocolCodes.CLUB_INFO, bytes => clubInfo.init(bytes)],
      [ProtocolCodes.CLUB_LIST, bytes => clubItemList.init(bytes)],
      [ProtocolCodes.CLUB_MEMBER_LIST, bytes => clubInfo.initMember(bytes)],
      [ProtocolCodes.CLUB_MYDATA, bytes => clubInfo.initMyData(bytes)],
      [ProtocolCodes.CLUB_APPLY_LIST, bytes => clubInfo.initApplyList(bytes)],
      [ProtocolCodes.CLUB_REQUTENUM, bytes => clubInfo.requteClubInfo(bytes)],
      [ProtocolCodes.CLUB_APPLY_DEAL, bytes => clubInfo.clubPlayerApplyDeal(bytes)],
      [ProtocolCodes.CLUB_XINFA_INFO, bytes => clubInfo.clubXinFaInfo(bytes)],
      // Ignored: the tree's state also arrives with `CLUB_INFO` and `CLUB_MYDATA`.
      [ProtocolCodes.CLUB_GODTREE_INFO, () => {}],
      [ProtocolCodes.CLUB_EXPEDITION_BOSS_HP, bytes => clubInfo.clubExpeditionBossHPInfo(bytes)],
      [ProtocolCodes.CLUB_EXPEDITION_RESET, bytes => clubInfo.clubExpeditionResetInfo(bytes)],
      [ProtocolCodes.CLUB_BOSS_COPYINFO, bytes => clubInfo.clubBossCopyInfo(bytes)],
      [
        ProtocolCodes.CLUB_BOSS_RANKINFO,
        bytes => {
          const run = copyInfo.getCopyInfo(allTemplates.copyTemplateList.CLUBBOSS_COPYID)
          if (run instanceof ClubBossCopyInfo) run.setDamageRankInfo(bytes)
        },
      ],
      [ProtocolCodes.CLUB_JOB_UPDATE, bytes => clubInfo.clubJobUpdate(bytes)],
      [ProtocolCodes.CLUB_MEMBER_KICK, bytes => clubInfo.ClubMemberkick(bytes)],
    ]
    for (const [code, handler] of handlers) transport.addSocketHandler(code, handler)
    transport.hear(messages.createClubReply, ({ isDone }) => showTip(isDone ? CREATED : NOT_CREATED))
    transport.hear(messages.donateReply, ({ kind }) => showTip(DONATION_TIPS[kind]))
    transport.hear(messages.joinTipReply, ({ type, club }) => showTip(JOIN_TIPS[type], quoteName(club)))
    transport.hear(messages.startBossReply, ({ result }) => {
      if (result === 0) inviteToBoss()
      else if (result === 1) showTip(CLUB_TOO_YOUNG)
    })
  }

  // ---- joining

  sendClubCreate(name: string) {
    facade.messageManager.post(messages.createClubRequest, { name })
  }

  sendApplyClub(clubId: number) {
    facade.messageManager.post(messages.applyClubRequest, { clubId })
  }

  /** Joins any club that accepts the player without an application. */
  sendClubAutoJoin() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_AUTO_JOIN)
  }

  /** Requests one page of the club list, counted from 1. */
  sendClubList(page: number, count: number) {
    facade.messageManager.post(messages.clubPageRequest, { page, count })
  }

  /** Requests the clubs to which the player has applied. */
  sendRequteClubInfo() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_REQUTENUM)
  }

  // ---- members

  sendClubInfo() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_INFO)
  }

  /** Requests the members of the player's club, and who of them is online. */
  sendClubMember() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_MEMBER_LIST)
  }

  /** Donates to the club; `kind` is one of `Donation`. */
  sendClubDevote(kind: number) {
    facade.messageManager.post(messages.donateRequest, { kind })
  }

  sendClubLeave() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_LEAVE)
  }

  // ---- officers

  sendApplyList() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_APPLY_LIST)
  }

  /** Answers an application: `decision` is 1 to accept and 0 to refuse, `mode` is one of `AnswerMode`. */
  sendClubMemberDeal(decision: number, userId: number, mode: number) {
    facade.messageManager.post(messages.answerApplicationRequest, { decision, userId, mode })
  }

  /** Sets who may join without an application, one of `ClubAdmission`. */
  sendAutoJoinLevel(admission: number) {
    facade.messageManager.post(messages.admissionRequest, { admission })
  }

  sendClubNoticeSave(text: string) {
    facade.messageManager.post(messages.saveNoticeRequest, { text })
  }

  sendClubJobChange(userId: number, job: number) {
    facade.messageManager.post(messages.changeJobRequest, { userId, job })
  }

  sendClubMasterChange(userId: number) {
    facade.messageManager.post(messages.changeMasterRequest, { userId })
  }

  sendClubMemberCick(userId: number) {
    facade.messageManager.post(messages.expelRequest, { userId })
  }

  // ---- skills, tree, expedition and boss

  sendXinFaDataGet() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_XINFA_INFO)
  }

  sendClubXinFaUp(count: number) {
    facade.messageManager.post(messages.trainRequest, { count })
  }

  sendClubGodTreeUp(count: number) {
    facade.messageManager.post(messages.waterRequest, { count })
  }

  sendClubGodTreeGetAward(id: number) {
    facade.messageManager.post(messages.treeAwardRequest, { id })
  }

  sendGetClubExpeditionBossInfo() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_EXPEDITION_BOSS_HP)
  }

  sendClubExpeditionRest(copyId: number) {
    facade.messageManager.post(messages.resetExpeditionRequest, { copyId })
  }

  sendClubBossStartCopy() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_BOSS_STARTCOPY)
  }
}

/** Asks the player whether to enter the boss copy. The question closes when the boss is gone. */
function inviteToBoss() {
  const { allTemplates, clubInfo } = gameData
  const enter = () => facade.copyMessageSender.sendEnterCopy(allTemplates.copyTemplateList.CLUBBOSS_COPYID)
  const alert = gameData.getAlert()
  alert.follow(clubInfo, EventNames.club_bossInfoUpdate, () => {
    if (!clubInfo.isBossNear) alert.dispose()
  })
  alert.show(AlertKind.okOrCancel, getText(BOSS_CALLED), null, 0, facade, enter)
}

function showTip(key: string | undefined, ...values: unknown[]) {
  if (key) facade.tipsManager.quickTip.show(getText(key, ...values))
}
