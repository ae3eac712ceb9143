import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ByteArray } from '../../net/ByteArray'
import type { BriefPlayerRecord } from '../social/BriefPlayerRecord'
import * as records from './clubRecords'
import { getTrainingPrice } from './clubRules'
import { difficulties } from './difficulties'

const { ClubAdmission, ClubJob } = records

const JOB_NAMES: Readonly<Record<number, string>> = {
  [ClubJob.leader]: 'ClubInfo.text1',
  [ClubJob.deputy]: 'ClubInfo.text2',
}
const MEMBER = 'ClubInfo.text3'

/** Text keys for a refused reset of the expedition, by the server's result. */
const RESET_REFUSALS: Readonly<Record<number, string>> = { 1: 'ClubInfo.text4', 2: 'ClubInfo.text5' }
const RESET_DONE = 'ClubInfo.text6'

/** Sort value of members without an office, behind the leader (1) and his deputies (2). */
const MEMBER_ORDER = 9

interface Expedition {
  missionId: number
  /** Total damage to the expedition's bosses so far, including the defeated ones. */
  damage: number
}

/** The player's club, as last sent by the server. Whether he is in a club is known from `selfPlayerInfo.clubId`. */
export class ClubInfo extends EventDispatcher {
  id = 0
  name = ''
  level = 0
  serverId = 0
  wealth = 0
  descript = ''
  rank = 0
  fight = 0
  memberCount = 0
  masterName = ''
  autoInFightLevel: number = ClubAdmission.level60
  /** Players below this level always need to apply. */
  readonly autoJoinLevel = 60
  totalCopperCount = 0
  /** Growth of the god tree. */
  godTreeNum = 0

  // The player's own standing; `myJob` is one of `ClubJob`.
  myJob = 0
  /** All contribution that the player has ever earned. */
  myTotalGongxian = 0
  /** How many times he has donated diamonds. */
  myYuanbaoCount = 0
  /** How many times he has donated copper today. */
  myCopperCount = 0
  /** Ids of the god tree's rewards that the player has claimed. */
  godTreeAwardList: ReadonlySet<number> = new Set()

  members: readonly records.ClubMemberInfo[] = []
  applys: readonly BriefPlayerRecord[] = []
  /** Ids of the clubs to which the player has applied. */
  selfRequteList: readonly number[] = []
  /** How many applications he has sent today. */
  selfRequteNum = 0

  /** Level, properties and combat power of the club skills. */
  xinFaLevel = 0
  readonly xinFaAttrList = new Map<number, number>()
  xinFaFight = 0

  /** The current expedition by its copy id; one entry at most. */
  bossMissionList: ReadonlyMap<number, Expedition> = new Map()
  /** How many times the expedition can still be restarted. */
  bossExpeditionRestNum = 0
  /** One of `ClubBossState`, and when that state began. */
  clubBossState = 0
  clubBossTime = 0

  init(bytes: ByteArray) {
    Object.assign(this, new records.ClubRecord().readFrom(bytes))
    this.tell(EventNames.club_info_update)
  }

  initMyData(bytes: ByteArray) {
    const own = new records.OwnClubRecord().readFrom(bytes)
    gameData.selfPlayerInfo?.moneyInfo.setMoney6(own.contribution)
    this.myJob = own.job
    this.myTotalGongxian = own.totalContribution
    this.myYuanbaoCount = own.yuanbaoCount
    this.myCopperCount = own.copperCount
    this.godTreeAwardList = new Set(own.godTreeAwards)
    this.tell(EventNames.club_myData_update)
  }

  /** The clubs to which the player has applied. */
  requteClubInfo(bytes: ByteArray) {
    Object.assign(this, new records.ClubRequestsRecord().readFrom(bytes))
    if (this.selfRequteList.length > 0) this.tell(EventNames.club_RequteInfo)
  }

  // ---- members and applications

  initMember(bytes: ByteArray) {
    this.members = new records.ClubMembersRecord().readFrom(bytes).members.sort(compareMembers)
    this.tell(EventNames.club_memberList_update)
  }

  clubJobUpdate(bytes: ByteArray) {
    const index = this.findMember(bytes.readNumber())
    const job = bytes.readByte()
    if (index < 0) return
    this.members[index]!.job = job
    this.tell(EventNames.club_memberList_update_jobUpdate, index)
  }

  ClubMemberkick(bytes: ByteArray) {
    const index = this.findMember(bytes.readNumber())
    if (index < 0) return
    this.members = this.members.toSpliced(index, 1)
    this.tell(EventNames.club_memberList_update_Kick, index)
  }

  clearMember() {
    this.members = []
  }

  initApplyList(bytes: ByteArray) {
    this.applys = new records.ClubApplicationsRecord().readFrom(bytes).applys
    this.tell(EventNames.club_applyList_update)
  }

  clubPlayerApplyDeal(bytes: ByteArray) {
    const userId = bytes.readNumber()
    this.applys = this.applys.filter(apply => apply.userId !== userId)
    this.tell(EventNames.club_applyList_update)
  }

  clearApplyList() {
    this.applys = []
  }

  getJobName(job: number) {
    return getText(JOB_NAMES[job] ?? MEMBER)
  }

  // ---- skills, expeditions and the boss

  /** Attributes that are missing in the message keep their values. */
  clubXinFaInfo(bytes: ByteArray) {
    const { level, attributes, fight } = new records.ClubSkillRecord().readFrom(bytes)
    this.xinFaLevel = level
    for (const [id, value] of attributes) this.xinFaAttrList.set(id, value)
    this.xinFaFight = fight
    this.tell(EventNames.club_xinfaInfo_update)
  }

  /** Price of one training, in contribution. It rises with each round of trainings. */
  getXinFaPrice() {
    return getTrainingPrice(this.xinFaLevel)
  }

  clubExpeditionBossHPInfo(bytes: ByteArray) {
    const { copyId, missionId, damage, resetsLeft } = new records.ClubExpeditionRecord().readFrom(bytes)
    this.bossExpeditionRestNum = resetsLeft
    this.setExpedition(copyId, missionId, damage)
  }

  clubExpeditionResetInfo(bytes: ByteArray) {
    const { result, copyId } = new records.ClubExpeditionResetRecord().readFrom(bytes)
    facade.tipsManager.quickTip.show(getText(RESET_REFUSALS[result] ?? RESET_DONE))
    if (result in RESET_REFUSALS) return
    const copy = gameData.allTemplates.copyTemplateList.getCopy(copyId)
    this.bossExpeditionRestNum = Math.max(0, this.bossExpeditionRestNum - 1)
    this.setExpedition(copyId, copy?.missionIds[0] ?? 0, 0)
  }

  /** Whether all bosses of the current expedition are defeated. */
  get isExpeditionWon() {
    const [expedition] = this.bossMissionList
    if (!expedition) return false
    const [copyId, { missionId }] = expedition
    const missionIds = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missionIds ?? []
    return !missionIds.includes(missionId)
  }

  /** Whether the player can start the next expedition: he is an officer, and the club is rich and strong enough. */
  canBeginExpedition() {
    const isOfficer = this.myJob > records.ClubJob.member
    const isPossible = difficulties.some(({ cost, fight }) => this.wealth >= cost && this.fight >= fight)
    return this.isExpeditionWon && isOfficer && this.bossExpeditionRestNum > 0 && isPossible
  }

  clubBossCopyInfo(bytes: ByteArray) {
    Object.assign(this, new records.ClubBossRecord().readFrom(bytes))
    this.sendChangeBossState()
  }

  /** Whether the boss is there, or will appear within a minute. */
  get isBossNear() {
    const { starting, running } = records.ClubBossState
    return this.clubBossState === starting || this.clubBossState === running
  }

  /** Sends nothing to the server; it tells all views of the boss to update. */
  sendChangeBossState() {
    this.tell(EventNames.club_bossInfoUpdate)
  }

  /** The club's name and the player's standing stay until the server sends them again. */
  clearData() {
    this.clearMember()
    this.clearApplyList()
    this.selfRequteList = []
    this.selfRequteNum = 0
    this.godTreeAwardList = new Set()
    this.godTreeNum = 0
    this.xinFaLevel = this.xinFaFight = 0
    this.xinFaAttrList.clear()
    this.bossMissionList = new Map()
    this.bossExpeditionRestNum = 0
    this.clubBossState = this.clubBossTime = 0
  }

  private findMember(userId: number) {
    return this.members.findIndex(member => member.userId === userId)
  }

  private setExpedition(copyId: number, missionId: number, damage: number) {
    this.bossMissionList = new Map([[copyId, { missionId, damage }]])
    this.tell(EventNames.club_expeditionBossHp)
  }
}

/** Online members first, then by office, strength and last login. */
function compareMembers(one: records.ClubMemberInfo, other: records.ClubMemberInfo) {
  return (
    Number(other.onlineState) - Number(one.onlineState) ||
    (one.job || MEMBER_ORDER) - (other.job || MEMBER_ORDER) ||
    other.fight - one.fight ||
    other.lastOnlineTime - one.lastOnlineTime
  )
}
