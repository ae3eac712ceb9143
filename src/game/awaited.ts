/**
 * The least that the code calls of classes that are not built yet. Whoever builds one takes its interface out of
 * here and the "optional" off its member in GameFacade or GameData.
 */

import type { EventDispatcher } from '../core/EventDispatcher'
import type { Reminder } from '../data/ReminderType'
import type { TriggerInfo } from '../data/TriggerInfo'
import type { TaskTemplateInfo } from '../data/templates/TaskTemplateList'
import type { Node } from '../engine/Node'
import type { ItemInfo } from '../features/player/ItemInfo'
import type { ChatItemInfo } from '../features/social/ChatItemInfo'
import type { FriendInfo } from '../features/social/FriendInfo'
import type { MailInfo } from '../features/social/MailInfo'
import type { TaskCompleteInfo } from '../features/tasks/TaskCompleteInfo'
import type { TaskInfo } from '../features/tasks/TaskInfo'
import type { ByteArray } from '../net/ByteArray'
import type { SceneInfo } from '../scene/SceneInfo'

export interface Clearable {
  clearData(): void
}

/** Its `add` registers the packet handlers. */
export interface MessageSender {
  add(): void
}

// ---- managers

/** Talks for a person in the world. */
export interface NpcPanel extends Node {
  setNpcId(npcId: number): void
  hide(): void
}

export interface TriggerManager {
  handlerList(triggers: readonly TriggerInfo[]): void
}

export interface ClubMessageSender extends MessageSender {
  sendClubJobChange(userId: number, job: number): void
  sendClubMasterChange(userId: number): void
  sendClubMemberCick(userId: number): void
}

/** Counts what waits for the player, for the red dots. */
export type PlayerInfoTester = Readonly<Record<Reminder, number>> & {
  /** Advance equipment in the bag, by category. */
  readonly advanceEquipList: ReadonlyMap<number, readonly ItemInfo[]>
}

export interface GuideClickContainer {
  showTip(guideId: number): void
}

// ---- what the client knows

/** The timed events and the copies that belong to them. */
export interface WarDatas extends Clearable {
  /** The club war counts who and what is on the map. */
  setSceneInfo(sceneInfo: SceneInfo): void
  /** Of the merchant run: how much each player carries. Dispatches `war_tgps_info`. */
  readonly tgpsInfo: EventDispatcher & { readonly infoList: ReadonlyMap<number, number> }
  /** Of the war of gods. Dispatches `war_wushen_info`. */
  readonly wuShenInfo: EventDispatcher & {
    readonly itemList: ReadonlyMap<number, { readonly score: number }>
  }
  /** The player is in a copy. */
  setCopyIdComplete(): void
  clearCopyId(): void
}

/** What the player has switched on and off. */
export interface GameSetting {
  readonly showOtherPlayer: boolean
}

export interface RankInfo
  extends Clearable,
    Pick<EventDispatcher, 'addEventListener' | 'removeEventListener'> {
  /** 1 while the altar's award waits for the player. */
  readonly doushenAwardState: number
  init(): void
  initRankInfo(input: ByteArray): void
  initCopyYaotaRankInfo(input: ByteArray): void
  initJiazuWarInfo(input: ByteArray): void
  initDoushenRank(input: ByteArray): void
  initDoushenInfo(input: ByteArray): void
  initWushenRank(input: ByteArray): void
  initLuanDou2Rank(input: ByteArray): void
  initWarOfKingsRank(input: ByteArray): void
}

export interface TaskList extends Clearable {
  addTask(task: TaskInfo): void
  getTask(taskId: number): TaskInfo | undefined
  removeTaskByGroupId(groupId: number): void
  addCompleteTask(task: TaskCompleteInfo): void
  getCompleteTask(taskId: number): TaskCompleteInfo | undefined
  removeCompleteTaskByGroupId(groupId: number): void
  /** What is handed in there: what is done, and what is still to be done. */
  getNotSumbitByNpcId(npcId: number): readonly [readonly TaskInfo[], readonly TaskInfo[]]
  getCanAcceptByNpcId(npcId: number): readonly TaskTemplateInfo[]
  checkAutoAccept(): void
}

export interface MailList extends Clearable {
  addMail(mail: MailInfo): void
  getMail(id: number): MailInfo | undefined
  removeMail(id: number): void
  sortAndDispatch(): void
  updateMailCount(): void
}

/** Who asks to become a friend: id, nick, VIP level, combat, server, career, and whether he was answered. */
export type FriendRequest = [number, string, number, number, number, number, boolean]

/** Who would make a friend: id, nick, level, VIP level, combat, server, career. */
export type RecommendedPlayer = [number, string, number, number, number, number, number]

export interface FriendList extends Clearable {
  addFriend(friend: FriendInfo): void
  getFriend(id: number): FriendInfo | undefined
  removeFriend(id: number): void
  addFriendDispatch(id: number): void
  removeFriendDispatch(id: number): void
  sortAndDispatch(): void
  setTuiJianCount(count: number): void
  setTuiJianList(players: RecommendedPlayer[]): void
  addResponseInfo(request: FriendRequest): void
}

export interface ChatInfo extends Clearable {
  deleteChatById(userId: number): void
  /** Sender, time in seconds and text of each. */
  setOffLineMessage(messages: [number, number, string][]): void
  addChatItem(item: ChatItemInfo): void
  /** Downloads it first where that is needed. */
  playVoice(item: ChatItemInfo): void
  /** Sends a voice again that did not reach the others; the callback hears whether it does now. */
  updateVoice(item: ChatItemInfo, callback: (result: boolean) => void, target: unknown): void
  appendSystemItem(text: string, isNotice?: boolean): void
}

export interface ClubInfo extends Clearable {
  sendChangeBossState(): void
}

export interface FamilyTreasuresInfo extends Clearable {
  updatePopState(treasure: number): void
}

export interface ActivityIconList extends Clearable {
  initActivityIcon(input: ByteArray): void
  initTimingIcon(input: ByteArray): void
}

export interface FashionInfo extends Clearable {
  /** The first list after a login has not come yet. */
  readonly isFirstUpdate: boolean
  doDispatch(type: number, templateId: number): void
  doHuaXingDispatch(type: number, currentHuaxing: number): void
}

export interface WelfareInfo extends Clearable {
  setLuckyTreasureInfo(input: ByteArray): void
  setLuckyTreasurePickInfo(input: ByteArray): void
}

export interface MarryOathInfo extends Clearable {
  /** The spouse; 0 without one. */
  readonly marryId: number
  marryInfoUpate(input: ByteArray): void
  oathInfoUpdate(input: ByteArray): void
  brotherInfoUpdate(input: ByteArray): void
}

export interface HomeInfo extends Clearable {
  /** How often the player picked in friends' gardens today. */
  stealCount: number
  clearClubFriendInfo(): void
  updateHomeInfo(input: ByteArray): void
  updatePersonHomeInfo(input: ByteArray): void
  friendDelete(input: ByteArray): void
  updateLianDanReward(input: ByteArray): void
}

export interface OpenInfo extends Clearable {
  setLoginGiftInfo(input: ByteArray): void
  setOpenSelfInfo(input: ByteArray): void
  updateWaiXingChongJieInfo(input: ByteArray): void
}

export interface DailyFirstRechargeInfo extends Clearable {
  todayRecord: readonly number[]
  infoUpdate(input: ByteArray): void
  getRecordTimes(weekDay: number, conditionIndex: number): number
}

export interface HolidayInfo extends Clearable {
  getDoubleIsShow(): boolean
}

export interface LookInfo extends Clearable {
  readonly playerInfo: { level: number }
  /** 1 when the answer is to open the comparison. */
  lookType: number
  /** From which list of players the look was started; 0 for none. */
  panelType: number
  openLastPanel(): void
  initDataFinish1: boolean
  initDataFinish2: boolean
  initDataFinish3: boolean
  initData(input: ByteArray): void
  advanceFashionInitData(input: ByteArray): void
  compareInitData(input: ByteArray): void
}
