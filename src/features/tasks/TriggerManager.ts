import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { TriggerEventType } from '../../data/TriggerEventType'
import type { TriggerInfo } from '../../data/TriggerInfo'
import { openPanel } from './triggers/openPanel'
import { acceptTask, doModuleEvent, guide, walk } from './triggers/steps'

const NOTHING = -1

/** What a step of each type does; no type but these does anything. */
const HANDLERS: Readonly<Record<number, (step: TriggerInfo) => unknown>> = {
  [TriggerEventType.guide]: guide,
  [TriggerEventType.popup]: openPanel,
  [TriggerEventType.walk]: walk,
  [TriggerEventType.moduleEvent]: doModuleEvent,
  [TriggerEventType.task]: acceptTask,
}

/** Runs the steps that the game's rows and buttons carry, group by group: the first at once, each next one when told. */
export class TriggerManager {
  private groups: TriggerInfo[][] = []
  private groupIndex = 0
  /** The action with which the next group is called. */
  private waitingActionType = NOTHING

  constructor() {
    facade.dispatcher.addEventListener(EventNames.global_triggerNext, this.triggerNextHandler, this)
  }

  /** What an earlier list still had to do is forgotten. */
  handlerList(steps: readonly TriggerInfo[]) {
    const groups: TriggerInfo[][] = []
    for (const step of steps) {
      groups[step.group] ??= []
      const group = groups[step.group]!
      // A wait comes after all others of its group, which run from the last to the first.
      if (step.action === TriggerEventType.waitToNext) group[0] = step
      else group.push(step)
    }
    this.groups = groups
    this.groupIndex = 0
    this.doHandlerList(0)
  }

  /** A step may bring a new list; the others of its group still run. */
  doHandlerList(index: number) {
    for (const step of [...(this.groups[index] ?? [])].reverse()) this.handler(step)
    if (index < this.groups.length) return
    this.groups = []
    this.groupIndex = 0
    this.waitingActionType = NOTHING
  }

  handler(step: TriggerInfo) {
    if (step.action === TriggerEventType.waitToNext) this.setWaitingActionType(step.action)
    else HANDLERS[step.type]?.(step)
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
