import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { TriggerEventType } from '../../data/TriggerEventType'
import type { TriggerInfo } from '../../data/TriggerInfo'
import { acceptTask, doModuleEvent, startGuide, walk } from './triggers/handlers'
import { openPanel } from './triggers/openPanel'

const NO_ACTION = -1

/** What a trigger does, by its type. Triggers of other types do nothing. */
const HANDLERS: Readonly<Record<number, (trigger: TriggerInfo) => unknown>> = {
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
  /** The action that the event must name to start the next group. */
  private waitingActionType = NO_ACTION

  constructor() {
    facade.dispatcher.addEventListener(EventNames.global_triggerNext, this.triggerNextHandler, this)
  }

  /** Replaces an earlier list, whose remaining groups are dropped. */
  handlerList(triggers: readonly TriggerInfo[]) {
    this.groups = splitIntoGroups(triggers)
    this.groupIndex = 0
    this.doHandlerList(0)
  }

  /** Runs a group from its last trigger to its first. If one of them starts a new list, the others still run. */
  doHandlerList(index: number) {
    const group = this.groups[index] ?? []
    for (const trigger of [...group].reverse()) this.handler(trigger)
    const isPastLastGroup = index >= this.groups.length
    if (isPastLastGroup) this.clear()
  }

  handler(trigger: TriggerInfo) {
    if (trigger.action === TriggerEventType.waitToNext) this.setWaitingActionType(trigger.action)
    else HANDLERS[trigger.type]?.(trigger)
  }

  /** The next group starts when an event names this action. */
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
    // A wait replaces the first trigger of its group, which is the last one to run.
    if (trigger.action === TriggerEventType.waitToNext) group[0] = trigger
    else group.push(trigger)
  }
  return groups
}
