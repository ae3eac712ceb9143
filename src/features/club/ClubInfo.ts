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

/** Why an expedition cannot begin anew. */
const RESET_REFUSALS: Readonly<Record<number, string>> = { 1: 'ClubInfo.text4', 2: 'ClubInfo.text5' }
const RESET_DONE = 'ClubInfo.text6'

/** Behind those who have an office. */
const MEMBERS_PLACE = 9

interface Expedition {
  missionId: number
  /** What its boss has suffered so far. */
  damage: number
}

/** The own club, as the server told it last. Whether the player has one says his own record. */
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
  /** Below it nobody is taken without asking. */
  readonly autoJoinLevel = 60
  totalCopperCount = 0
  godTreeNum = 0

  // How the player stands in it; his office is one of `ClubJob`
  myJob = 0
  myTotalGongxian = 0
  myYuanbaoCount = 0
  myCopperCount = 0
  /** The kinds of award that he has taken from the tree. */
  godTreeAwardList: ReadonlySet<number> = new Set()

  members: readonly records.ClubMemberInfo[] = []
  applys: readonly BriefPlayerRecord[] = []
  selfRequteList: readonly number[] = []
  selfRequteNum = 0

  xinFaLevel = 0
  readonly xinFaAttrList = new Map<number, number>()
  xinFaFight = 0

  /** The expedition under way, by its copy. */
  bossMissionList: ReadonlyMap<number, Expedition> = new Map()
  bossExpeditionRestNum = 0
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

  requteClubInfo(bytes: ByteArray) {
    Object.assign(this, new records.ClubRequestsRecord().readFrom(bytes))
    if (this.selfRequteList.length > 0) this.tell(EventNames.club_RequteInfo)
  }

  // ---- members, and who would like to be one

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

  /** An attribute that is not named keeps its value. */
  clubXinFaInfo(bytes: ByteArray) {
    const { level, attributes, fight } = new records.ClubSkillRecord().readFrom(bytes)
    this.xinFaLevel = level
    for (const [id, value] of attributes) this.xinFaAttrList.set(id, value)
    this.xinFaFight = fight
    this.tell(EventNames.club_xinfaInfo_update)
  }

  /** Of one training; each round of them is dearer than the one before. */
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

  /** All of its bosses have fallen. */
  get isExpeditionWon() {
    const [expedition] = this.bossMissionList
    if (!expedition) return false
    const [copyId, { missionId }] = expedition
    const missionIds = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missionIds ?? []
    return !missionIds.includes(missionId)
  }

  /** An officer can choose the next one, and the club is rich and strong enough for it. */
  canBeginExpedition() {
    const isOfficer = this.myJob > records.ClubJob.member
    const isPossible = difficulties.some(({ cost, fight }) => this.wealth >= cost && this.fight >= fight)
    return this.isExpeditionWon && isOfficer && this.bossExpeditionRestNum > 0 && isPossible
  }

  clubBossCopyInfo(bytes: ByteArray) {
    Object.assign(this, new records.ClubBossRecord().readFrom(bytes))
    this.sendChangeBossState()
  }

  /** It fights, or will in a minute. */
  get isBossNear() {
    const { starting, running } = records.ClubBossState
    return this.clubBossState === starting || this.clubBossState === running
  }

  /** Sends nothing: those who show the boss look again. */
  sendChangeBossState() {
    this.tell(EventNames.club_bossInfoUpdate)
  }

  /** What the club is called and the player's standing stay until they are told anew. */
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

/** Who is there first, then the leader and his deputy, the stronger ones, and who was there last. */
function compareMembers(one: records.ClubMemberInfo, other: records.ClubMemberInfo) {
  return (
    Number(other.onlineState) - Number(one.onlineState) ||
    (one.job || MEMBERS_PLACE) - (other.job || MEMBERS_PLACE) ||
    other.fight - one.fight ||
    other.lastOnlineTime - one.lastOnlineTime
  )
}
