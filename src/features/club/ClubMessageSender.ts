import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { PacketHandler } from '../../net/MessageTransport'
import { ask } from '../../ui/common/ask'
import { quoteName } from '../../ui/common/markup'
import { ClubBossCopyInfo } from '../copy/ClubBossCopyInfo'
import * as messages from './clubMessages'

const { Donation, JoinTip, StartBossResult } = messages

// Text keys
const CLUB_CREATED = 'ClubInfo.text7'
const CLUB_NOT_CREATED = 'ClubInfo.text8'
const FIGHT_BOSSES_QUESTION = 'ClubInfo.text11'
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
    const { clubInfo, clubItemList } = gameData
    const { messageManager } = facade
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
      [ProtocolCodes.CLUB_BOSS_RANKINFO, updateBossRanking],
      [ProtocolCodes.CLUB_JOB_UPDATE, bytes => clubInfo.clubJobUpdate(bytes)],
      [ProtocolCodes.CLUB_MEMBER_KICK, bytes => clubInfo.ClubMemberkick(bytes)],
    ]
    for (const [code, handler] of handlers) messageManager.addSocketHandler(code, handler)
    messageManager.hear(messages.createClubReply, ({ isDone }) =>
      showTip(isDone ? CLUB_CREATED : CLUB_NOT_CREATED),
    )
    messageManager.hear(messages.donateReply, ({ kind }) => showTip(DONATION_TIPS[kind]))
    messageManager.hear(messages.joinTipReply, ({ type, club }) => showTip(JOIN_TIPS[type], quoteName(club)))
    messageManager.hear(messages.startBossReply, ({ result }) => {
      if (result === StartBossResult.summoned) askToFightBosses()
      else if (result === StartBossResult.clubTooYoung) showTip(CLUB_TOO_YOUNG)
    })
  }

  // ---- joining

  sendClubCreate(name: string) {
    facade.messageManager.post(messages.createClubRequest, { name })
  }

  sendApplyClub(clubId: number) {
    facade.messageManager.post(messages.applyClubRequest, { clubId })
  }

  /** Joins the strongest club that accepts the player without an application. */
  sendClubAutoJoin() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_AUTO_JOIN)
  }

  /** Requests a page of the club list, from 1 on. `count` is the number of clubs on a page. */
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

  /** Requests the applications to the player's club. */
  sendApplyList() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_APPLY_LIST)
  }

  /** Answers an application. `decision` is one of `Decision`, `mode` one of `AnswerMode`. */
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

  /** `job` is one of `ClubJob`. */
  sendClubJobChange(userId: number, job: number) {
    facade.messageManager.post(messages.changeJobRequest, { userId, job })
  }

  sendClubMasterChange(userId: number) {
    facade.messageManager.post(messages.changeMasterRequest, { userId })
  }

  /** Expels a member. */
  sendClubMemberCick(userId: number) {
    facade.messageManager.post(messages.expelRequest, { userId })
  }

  // ---- skills, tree, expedition and boss

  /** Requests the player's club skills (心法). */
  sendXinFaDataGet() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_XINFA_INFO)
  }

  /** Trains club skills (心法) `count` times. */
  sendClubXinFaUp(count: number) {
    facade.messageManager.post(messages.trainRequest, { count })
  }

  /** Waters the god tree with `count` drops of nectar. */
  sendClubGodTreeUp(count: number) {
    facade.messageManager.post(messages.waterRequest, { count })
  }

  sendClubGodTreeGetAward(id: number) {
    facade.messageManager.post(messages.treeAwardRequest, { id })
  }

  sendGetClubExpeditionBossInfo() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_EXPEDITION_BOSS_HP)
  }

  /** Starts a new expedition. `copyId` is the copy of the chosen difficulty. */
  sendClubExpeditionRest(copyId: number) {
    facade.messageManager.post(messages.resetExpeditionRequest, { copyId })
  }

  /** Summons the club's bosses, whose fight begins a minute later. */
  sendClubBossStartCopy() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_BOSS_STARTCOPY)
  }
}

const updateBossRanking: PacketHandler = bytes => {
  const { copyInfo, allTemplates } = gameData
  const copy = copyInfo.getCopyInfo(allTemplates.copyTemplateList.CLUBBOSS_COPYID)
  if (copy instanceof ClubBossCopyInfo) copy.setDamageRankInfo(bytes)
}

/** An officer has summoned the club's bosses: asks the player whether to enter their copy. */
function askToFightBosses() {
  const { allTemplates, clubInfo } = gameData
  const { CLUBBOSS_COPYID } = allTemplates.copyTemplateList
  const alert = ask(null, {
    text: getText(FIGHT_BOSSES_QUESTION),
    isUnexpected: true,
    yes: () => facade.copyMessageSender.sendEnterCopy(CLUBBOSS_COPYID),
  })
  const closeAfterFight = () => {
    if (!clubInfo.isBossFightOpen) alert.dispose()
  }
  alert.follow(clubInfo, EventNames.club_bossInfoUpdate, closeAfterFight)
}

function showTip(key: string | undefined, ...values: unknown[]) {
  if (key) facade.tipsManager.quickTip.show(getText(key, ...values))
}
