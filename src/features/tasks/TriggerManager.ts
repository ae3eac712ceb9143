import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { TriggerEventType } from '../../data/TriggerEventType'
import type { TriggerInfo } from '../../data/TriggerInfo'
import { acceptTask, doModuleEvent, startGuide, walk } from './triggers/handlers'
import { openPanel } from './triggers/openPanel'

const NO_ACTION = -1

/** What a trigger does, by its type. Triggers of other types do nothing. */
const HANDLER_BY_TRIGGER_TYPE: Readonly<Record<number, (trigger: TriggerInfo) => unknown>> = {
  [TriggerEventType.guide]: startGuide,
  [TriggerEventType.popup]: openPanel,
  [TriggerEventType.walk]: walk,
  [TriggerEventType.moduleEvent]: doModuleEvent,
  [TriggerEventType.task]: acceptTask,
}

/**
 * Runs triggers: actions such as walking to an NPC or opening a panel, which are written in table rows. They are run in
 * groups, the first one at once and each further one after the event `global_triggerNext`.
 */
export class TriggerManager {
  private groups: TriggerInfo[][] = []
  private groupIndex = 0
  /** The next group runs when the event `global_triggerNext` carries this action. */
  private waitingActionType = NO_ACTION

  constructor() {
    facade.dispatcher.addEventListener(EventNames.global_triggerNext, this.triggerNextHandler, this)
  }

  /** Runs a new list of triggers. Groups of the previous list that have not run yet are dropped. */
  handlerList(triggers: readonly TriggerInfo[]) {
    this.groups = splitIntoGroups(triggers)
    this.groupIndex = 0
    this.doHandlerList(0)
  }

  /**
   * Runs a group from its last trigger to its first. If a trigger starts a new list, the rest of the group still runs.
   */
  doHandlerList(index: number) {
    const group = this.groups[index] ?? []
    for (const trigger of [...group].reverse()) this.handler(trigger)
    const isPastLastGroup = index >= this.groups.length
    if (isPastLastGroup) this.clear()
  }

  handler(trigger: TriggerInfo) {
    if (trigger.action === TriggerEventType.waitToNext) this.setWaitingActionType(trigger.action)
    else HANDLER_BY_TRIGGER_TYPE[trigger.type]?.(trigger)
  }

  /** Makes the next group wait until the event `global_triggerNext` carries this action. */
  setWaitingActionType(action: number) {
    this.waitingActionType = action
  }

  private triggerNextHandler({ data: action }: { data: number }) {
    if (action !== this.waitingActionType) return
    this.waitingActionType = NO_ACTION
    this.groupIndex++
    this.doHandlerList(this.groupIndex)
  }

  private clear() {
    this.groups = []
    this.groupIndex = 0
    this.waitingActionType = NO_ACTION
  }
}

function splitIntoGroups(triggers: readonly TriggerInfo[]) {
  const groups: TriggerInfo[][] = []
  for (const trigger of triggers) {
    const group = groups[trigger.group] ?? []
    groups[trigger.group] = group
    // The triggers of a group run from last to first. A wait must run at the end, so it replaces the first trigger.
    if (trigger.action === TriggerEventType.waitToNext) group[0] = trigger
    else group.push(trigger)
  }
  return groups
}
