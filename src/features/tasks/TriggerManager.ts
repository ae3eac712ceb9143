import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { TriggerEventType } from '../../data/TriggerEventType'
import type { TriggerInfo } from '../../data/TriggerInfo'
import { acceptTask, doModuleEvent, guide, walk } from './triggers/handlers'
import { openPanel } from './triggers/openPanel'

const NOTHING = -1

/** What a trigger does, by its type. Triggers of other types do nothing. */
const HANDLERS: Readonly<Record<number, (trigger: TriggerInfo) => unknown>> = {
  [TriggerEventType.guide]: guide,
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
  private waitingActionType = NOTHING

  constructor() {
    facade.dispatcher.addEventListener(EventNames.global_triggerNext, this.triggerNextHandler, this)
  }

  /** Replaces an earlier list, whose remaining groups are dropped. */
  handlerList(triggers: readonly TriggerInfo[]) {
    const groups: TriggerInfo[][] = []
    for (const trigger of triggers) {
      groups[trigger.group] ??= []
      const group = groups[trigger.group]!
      // A group is run from its last trigger to its first, so this makes the wait the last action.
      if (trigger.action === TriggerEventType.waitToNext) group[0] = trigger
      else group.push(trigger)
    }
    this.groups = groups
    this.groupIndex = 0
    this.doHandlerList(0)
  }

  /** A trigger may start a new list; the rest of its own group is still run. */
  doHandlerList(index: number) {
    for (const trigger of [...(this.groups[index] ?? [])].reverse()) this.handler(trigger)
    if (index < this.groups.length) return
    this.groups = []
    this.groupIndex = 0
    this.waitingActionType = NOTHING
  }

  handler(trigger: TriggerInfo) {
    if (trigger.action === TriggerEventType.waitToNext) this.setWaitingActionType(trigger.action)
    else HANDLERS[trigger.type]?.(trigger)
  }

  setWaitingActionType(action: number) {
    this.waitingActionType = action
  }

  private triggerNextHandler({ data: action }: { data: number }) {
    if (action !== this.waitingActionType) return
    this.waitingActionType = NOTHING
    this.doHandlerList(++this.groupIndex)
  }
}
