import { TriggerEventType } from '../../src/data/TriggerEventType'
import { TriggerInfo } from '../../src/data/TriggerInfo'
import { filled } from '../../src/net/wire'

/** Makes an action that the client runs, for example when the player presses a button or accepts a task. */
function trigger(type: number, action: number, params: readonly number[] = [], descript = '') {
  return filled(TriggerInfo, { type, action, descript, params: [0, 1, 2, 3].map(i => params[i] ?? 0) })
}

const { guide, moduleEvent, popup, walk, ...actions } = TriggerEventType

type PanelName = Extract<keyof typeof actions, `popup${string}`>

export const walkToNpc = (npcId: number) => trigger(walk, actions.walkToNpc, [npcId])

export const walkToMonster = (monsterId: number) => trigger(walk, actions.walkToMonster, [monsterId])

/** Closes the open window, which would cover the map, and leads the player to a monster. */
export const hunt = (monsterId: number) => [
  trigger(moduleEvent, actions.triggerType5001),
  walkToMonster(monsterId),
]

export const walkToCollect = (collectId: number) => trigger(walk, actions.walkToCollect, [collectId])

export const walkToPoint = (mapId: number, x: number, y: number) =>
  trigger(walk, actions.walkToPoint, [mapId, x, y])

/** `place` selects the tab with which the panel opens. `text` is the caption if an NPC offers it as a button. */
export const openPanel = (panel: PanelName, place = 0, text = '') =>
  trigger(popup, actions[panel], [place], text)

export const enterCopy = (copyId: number, mission = 0, text = '') =>
  trigger(moduleEvent, actions.enterCopy, [copyId, mission], text)

/** Starts the riding lesson, which shows how to mount. */
export const showRiderTip = () => trigger(guide, actions.newlyRiderTip)

/** Starts a tutorial, in which a finger shows where to press. */
export const showGuide = (id: number) => trigger(guide, actions.newlyGuideClick, [id])

export const showTalk = (id: number, text = '') => trigger(guide, actions.newlyNpcTalk, [id], text)
