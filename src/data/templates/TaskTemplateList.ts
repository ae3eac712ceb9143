import { facade, gameData } from '../../core/roots'
import { bool, i8, i16, i32, mapped, str, wireRecord } from '../../net/wire'
import { itemList, numberList, textGroupList } from '../compactTexts'
import { getText } from '../getText'
import { type TriggerInfo, triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

export const TaskType = { main: 1, branch: 2, ring: 3, club: 4, guide: 5 } as const

export const ANY_CAREER = -1

/** Whether somebody may take a task: a main one that waits for his level is shown already. */
export const Accept = { no: 0, waitsForLevel: 1, yes: 2 } as const

/** An item that a task gives. */
export class TaskAwardInfo {
  constructor(
    readonly templateId: number,
    readonly count: number,
    /** Of equipment only, like the quality. */
    readonly qhLevel = 0,
    readonly quality = 0,
    /** Whom it is for; 0 is everybody. */
    readonly needCareer = 0,
  ) {}
}

const taskAwards = mapped(
  textGroupList,
  groups =>
    groups
      .filter(([id]) => id !== '')
      .map(([id, count, ...rest]) => new TaskAwardInfo(Number(id), Number(count), ...rest.map(Number))),
  awards =>
    awards.map(({ templateId, count, qhLevel, quality, needCareer }) =>
      [templateId, count, qhLevel, quality, needCareer].map(String),
    ),
)

/** A task, from who gives it to what it gives. */
export class TaskTemplateInfo extends wireRecord({
  id: i32,
  /** The chain to which it belongs: a player has one task of a chain at a time. */
  groupId: i32,
  type: i8,
  title: str,
  /** 3: the client itself sees when it is done. */
  condition: i32,
  termList: itemList,
  acceptNpc: i32,
  acceptContentId: str,
  finishNpc: i32,
  finishContentId: str,
  beginDate: i32,
  endDate: i32,
  /** The immortal rank that takes it; 0 is any. */
  xianwei: i16,
  maxLv: i16,
  minLv: i16,
  needCareer: i8,
  isAuto: bool,
  preTaskIds: numberList,
  acceptTriggers: triggerList,
  notFinishTrigger: triggerList,
  finishTrigger: triggerList,
  submitTriggers: triggerList,
  awardList: taskAwards,
}) {
  private acceptContent = ''
  private finishContent = ''

  /** One of `Accept`. */
  getCanAccept() {
    const player = gameData.selfPlayerInfo
    if (!player) return Accept.no
    if (this.type === TaskType.club && player.clubId === 0) return Accept.no
    const isTooLow = player.level < this.minLv
    if (player.level > this.maxLv || (isTooLow && this.type !== TaskType.main)) return Accept.no
    if (!this.isPreparedFor()) return Accept.no
    const now = gameData.serverTime.getSystemTimeSec()
    if (now < this.beginDate || now > this.endDate) return Accept.no
    if (this.needCareer !== ANY_CAREER && this.needCareer !== player.career) return Accept.no
    const asksForRank = this.preTaskIds.length === 0 && this.xianwei !== 0
    if (asksForRank && this.xianwei !== player.xianwei) return Accept.no
    return isTooLow ? Accept.waitsForLevel : Accept.yes
  }

  getTaskTypeName() {
    return getText(`SceneTaskPanel.typeName${this.type}`)
  }

  getAcceptContent() {
    this.acceptContent ||= facade.descriptTable.getDescript(this.acceptContentId)
    return this.acceptContent
  }

  getFinishContent() {
    this.finishContent ||= facade.descriptTable.getDescript(this.finishContentId)
    return this.finishContent
  }

  isAutoSubmit() {
    return this.type === TaskType.ring || this.type === TaskType.club
  }

  isAutoAccept() {
    return this.isAutoSubmit() || this.type === TaskType.guide
  }

  /** One finished task of those that come before is enough. */
  private isPreparedFor() {
    if (this.preTaskIds.length === 0) return true
    return this.preTaskIds.some(id => id > 0 && gameData.taskList.getCompleteTask(id))
  }
}

/** The tasks. */
export class TaskTemplateList extends TemplateList {
  readonly list = new Map<number, TaskTemplateInfo>()
  /** By the NPC that gives them, then by id. */
  readonly listByAcceptNpc = new Map<number, Map<number, TaskTemplateInfo>>()

  override getSliceSize() {
    return 300
  }

  override parseItem() {
    const info = new TaskTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
    const ofNpc = this.listByAcceptNpc.get(info.acceptNpc) ?? new Map<number, TaskTemplateInfo>()
    this.listByAcceptNpc.set(info.acceptNpc, ofNpc.set(info.id, info))
  }

  getTask(id: number) {
    return this.list.get(id)
  }

  handleSubmitTrigger(id: number) {
    this.run(this.list.get(id)?.submitTriggers)
  }

  handleFinishTrigger(id: number) {
    this.run(this.list.get(id)?.finishTrigger)
  }

  /** Who has an unfinished task is sent on as when it was accepted. */
  handleNotFinishTrigger(id: number) {
    this.run(this.list.get(id)?.acceptTriggers)
  }

  private run(triggers?: TriggerInfo[]) {
    if (triggers) facade.triggerManager.handlerList(triggers)
  }
}
