import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ByteArray } from '../../net/ByteArray'
import type { BriefPlayerRecord } from '../social/BriefPlayerRecord'
import * as records from './clubRecords'
import { getTrainingPrice } from './clubRules'
import { difficulties } from './difficulties'

const { ClubAdmission, ClubJob, ExpeditionResetResult: ResetResult } = records

// Text keys
const JOB_NAMES: Readonly<Record<number, string>> = {
  [ClubJob.leader]: 'ClubInfo.text1',
  [ClubJob.deputy]: 'ClubInfo.text2',
  [ClubJob.member]: 'ClubInfo.text3',
}
const EXPEDITION_RESET_REFUSALS: Readonly<Record<number, string>> = {
  [ResetResult.clubTooPoor]: 'ClubInfo.text4',
  [ResetResult.fightGoesOn]: 'ClubInfo.text5',
}
const EXPEDITION_RESET_DONE = 'ClubInfo.text6'

interface Expedition {
  /** The mission with the current boss. */
  missionId: number
  /** The damage to all bosses of the expedition so far, including the defeated ones. */
  damage: number
}

/** The player's club, as the server has last described it. Without a club, `selfPlayerInfo.clubId` is 0. */
export class ClubInfo extends EventDispatcher {
  id = 0
  name = ''
  level = 0
  serverId = 0
  wealth = 0
  /** The notice for the members. */
  descript = ''
  rank = 0
  /** The combat power of all members. */
  fight = 0
  memberCount = 0
  masterName = ''
  /** The players that may join without an application, one of `ClubAdmission`. */
  autoInFightLevel: number = ClubAdmission.level60
  /** The level for `ClubAdmission.level60`. Below it, the button that joins a club automatically is hidden. */
  readonly autoJoinLevel = 60
  /** How many times the members have donated copper today. */
  totalCopperCount = 0
  /** Today's growth of the god tree. */
  godTreeNum = 0

  // ---- the player himself

  /** One of `ClubJob`. */
  myJob = 0
  /** All contribution that the player has ever earned. */
  myTotalGongxian = 0
  /** How many times the player has donated diamonds today. */
  myYuanbaoCount = 0
  /** How many times the player has donated copper today. */
  myCopperCount = 0
  /** Ids of the god tree's rewards that the player has claimed today. */
  godTreeAwardList: ReadonlySet<number> = new Set()

  // ---- members and applications

  members: readonly records.ClubMemberInfo[] = []
  /** The players who have applied to this club. */
  applys: readonly BriefPlayerRecord[] = []
  /** Ids of the clubs to which the player has applied. */
  selfRequteList: readonly number[] = []
  /** How many applications the player has sent today. */
  selfRequteNum = 0

  // ---- the player's club skills (心法)

  /** How many times the player has trained club skills. */
  xinFaLevel = 0
  /** How much the player's club skills add to each property, by property id. */
  readonly xinFaAttrList = new Map<number, number>()
  /** The combat power that the club skills give. */
  xinFaFight = 0

  // ---- expedition and bosses

  /** The club's expedition, with the id of its copy as the key. There is never more than one. */
  bossMissionList: ReadonlyMap<number, Expedition> = new Map()
  /** How many times an officer can still start a new expedition today. */
  bossExpeditionRestNum = 0
  /** One of `ClubBossState`. */
  clubBossState = 0
  /** When `clubBossState` last changed, in seconds of the server's clock. */
  clubBossTime = 0

  init(bytes: ByteArray) {
    Object.assign(this, new records.ClubRecord().readFrom(bytes))
    this.tell(EventNames.club_info_update)
  }

  /** The player's own job, contribution and donations. */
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

  /** The server has sent the clubs to which the player has applied. */
  requteClubInfo(bytes: ByteArray) {
    Object.assign(this, new records.ClubRequestsRecord().readFrom(bytes))
    if (this.selfRequteList.length > 0) this.tell(EventNames.club_RequteInfo)
  }

  initMember(bytes: ByteArray) {
    this.members = new records.ClubMembersRecord().readFrom(bytes).members.sort(compareMembers)
    this.tell(EventNames.club_memberList_update)
  }

  clubJobUpdate(bytes: ByteArray) {
    const userId = bytes.readNumber()
    const job = bytes.readByte()
    const index = this.findMemberIndex(userId)
    if (index < 0) return
    this.members[index]!.job = job
    this.tell(EventNames.club_memberList_update_jobUpdate, index)
  }

  /** A member has left the club or was expelled. */
  ClubMemberkick(bytes: ByteArray) {
    const index = this.findMemberIndex(bytes.readNumber())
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

  /** Removes an application to the player's club that was answered or withdrawn. */
  clubPlayerApplyDeal(bytes: ByteArray) {
    const userId = bytes.readNumber()
    this.applys = this.applys.filter(apply => apply.userId !== userId)
    this.tell(EventNames.club_applyList_update)
  }

  clearApplyList() {
    this.applys = []
  }

  getJobName(job: number) {
    return getText(JOB_NAMES[job] ?? JOB_NAMES[ClubJob.member])
  }

  /** Properties that are missing in the message keep their values. */
  clubXinFaInfo(bytes: ByteArray) {
    const { level, properties, fight } = new records.ClubSkillRecord().readFrom(bytes)
    this.xinFaLevel = level
    for (const [id, value] of properties) this.xinFaAttrList.set(id, value)
    this.xinFaFight = fight
    this.tell(EventNames.club_xinfaInfo_update)
  }

  /** The price of the next training, in contribution. */
  getXinFaPrice() {
    return getTrainingPrice(this.xinFaLevel)
  }

  /** How far the club has come on its expedition. */
  clubExpeditionBossHPInfo(bytes: ByteArray) {
    const { copyId, missionId, damage, resetsLeft } = new records.ClubExpeditionRecord().readFrom(bytes)
    this.bossExpeditionRestNum = resetsLeft
    this.setExpedition(copyId, missionId, damage)
  }

  /** The result of the player's request to start a new expedition. */
  clubExpeditionResetInfo(bytes: ByteArray) {
    const { result, copyId } = new records.ClubExpeditionResetRecord().readFrom(bytes)
    const refusal = EXPEDITION_RESET_REFUSALS[result]
    facade.tipsManager.quickTip.show(getText(refusal ?? EXPEDITION_RESET_DONE))
    if (refusal) return
    const firstMissionId = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missionIds[0] ?? 0
    this.bossExpeditionRestNum = Math.max(0, this.bossExpeditionRestNum - 1)
    this.setExpedition(copyId, firstMissionId, 0)
  }

  /** Whether all bosses of the expedition are defeated. Its `missionId` is then higher than those in the copy. */
  get isExpeditionWon() {
    const [expedition] = this.bossMissionList
    if (!expedition) return false
    const [copyId, { missionId }] = expedition
    const missionIds = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missionIds ?? []
    return !missionIds.includes(missionId)
  }

  /** Whether the player can start a new expedition now. */
  canBeginExpedition() {
    const mayStart = records.isOfficer(this.myJob) && this.bossExpeditionRestNum > 0
    const hasPossibleDifficulty = difficulties.some(
      ({ cost, fight }) => this.wealth >= cost && this.fight >= fight,
    )
    return this.isExpeditionWon && mayStart && hasPossibleDifficulty
  }

  /** The state of the fight with the club's bosses. */
  clubBossCopyInfo(bytes: ByteArray) {
    Object.assign(this, new records.ClubBossRecord().readFrom(bytes))
    this.sendChangeBossState()
  }

  /** Whether the club's bosses are there, or will appear within a minute. */
  get isBossFightOpen() {
    const { starting, running } = records.ClubBossState
    return this.clubBossState === starting || this.clubBossState === running
  }

  /** Dispatches the event about the bosses. Despite its name, it sends nothing to the server. */
  sendChangeBossState() {
    this.tell(EventNames.club_bossInfoUpdate)
  }

  /**
   * Called at logout, and when the player has left his club. The fields about the club itself and the player's job
   * stay: the server sends them anew after each login.
   */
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

  private findMemberIndex(userId: number) {
    return this.members.findIndex(member => member.userId === userId)
  }

  private setExpedition(copyId: number, missionId: number, damage: number) {
    this.bossMissionList = new Map([[copyId, { missionId, damage }]])
    this.tell(EventNames.club_expeditionBossHp)
  }
}

const JOB_ORDER: readonly number[] = [ClubJob.leader, ClubJob.deputy, ClubJob.member]

/** Online members come first. Otherwise the order is by job, then by combat power, then by the last login. */
function compareMembers(one: records.ClubMemberInfo, other: records.ClubMemberInfo) {
  return (
    Number(other.onlineState) - Number(one.onlineState) ||
    JOB_ORDER.indexOf(one.job) - JOB_ORDER.indexOf(other.job) ||
    other.fight - one.fight ||
    other.lastOnlineTime - one.lastOnlineTime
  )
}
