import { TriggerEventType } from '../../src/data/TriggerEventType'
import { TriggerInfo } from '../../src/data/TriggerInfo'
import { filled } from '../../src/net/wire'

/** What touching something, or coming to a point of a task, makes the client do. */
function step(type: number, action: number, params: readonly number[] = [], descript = '') {
  return filled(TriggerInfo, { type, action, descript, params: [0, 1, 2, 3].map(i => params[i] ?? 0) })
}

const { guide, moduleEvent, popup, walk, ...actions } = TriggerEventType

type PanelName = Extract<keyof typeof actions, `popup${string}`>

export const walkToNpc = (npcId: number) => step(walk, actions.walkToNpc, [npcId])

export const walkToMonster = (monsterId: number) => step(walk, actions.walkToMonster, [monsterId])

/** From a window to the monsters: it would stay over him. */
export const hunt = (monsterId: number) => [
  step(moduleEvent, actions.triggerType5001),
  walkToMonster(monsterId),
]

export const walkToCollect = (collectId: number) => step(walk, actions.walkToCollect, [collectId])

export const walkToPoint = (mapId: number, x: number, y: number) =>
  step(walk, actions.walkToPoint, [mapId, x, y])

/** The text is the button's, where an NPC offers it. Some panels open at a place of their own. */
export const openPanel = (panel: PanelName, place = 0, text = '') =>
  step(popup, actions[panel], [place], text)

export const enterCopy = (copyId: number, mission = 0, text = '') =>
  step(moduleEvent, actions.enterCopy, [copyId, mission], text)

/** Shows a new rider how to mount. */
export const riderTip = () => step(guide, actions.newlyRiderTip)

/** A finger shows where to press. */
export const showGuide = (id: number) => step(guide, actions.newlyGuideClick, [id])

export const tellTalk = (id: number, text = '') => step(guide, actions.newlyNpcTalk, [id], text)
