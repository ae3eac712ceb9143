import { TriggerEventType } from '../../src/data/TriggerEventType'
import { TriggerInfo } from '../../src/data/TriggerInfo'
import { filled } from '../../src/net/wire'

/** Makes an action that the client runs, for example when the player presses a button or accepts a task. */
function trigger(type: number, action: number, params: readonly number[] = [], descript = '') {
  return filled(TriggerInfo, { type, action, descript, params: [0, 1, 2, 3].map(i => params[i] ?? 0) })
}

const { guide, moduleEvent, popup, walk, ...actions } = TriggerEventType

export const walkToNpc = (npcId: number) => trigger(walk, actions.walkToNpc, [npcId])

export const walkToMonster = (monsterId: number) => trigger(walk, actions.walkToMonster, [monsterId])

/** Closes the open window, which would cover the map, and leads the player to a monster. */
export const hunt = (monsterId: number) => [
  trigger(moduleEvent, actions.triggerType5001),
  walkToMonster(monsterId),
]

export const walkToCollect = (collectId: number) => trigger(walk, actions.walkToCollect, [collectId])

export const walkToPoint = (mapId: number, { x, y }: { x: number; y: number }) =>
  trigger(walk, actions.walkToPoint, [mapId, x, y])

type PanelName = Extract<keyof typeof actions, `popup${string}`>

/** The numbers of the pages in windows with several pages. `companions.ts` has those of the companion window. */
export const pages = {
  club: { info: 1, skills: 3, tree: 6 },
  copies: { cultivation: 1, materials: 3, bonds: 7 },
  battlefield: { duels: 1, clubWar: 3, kings: 4, melee: 5 },
  welfare: { gifts: 1 },
  holiday: { blessings: 1 },
} as const

interface OpenPanelOptions {
  /** The page that the window shows first. By default the window chooses one. */
  page?: number
  /** The text of the button that opens the panel, for example in the window of an NPC. */
  caption?: string
}

export const openPanel = (panel: PanelName, { page = 0, caption = '' }: OpenPanelOptions = {}) =>
  trigger(popup, actions[panel], [page], caption)

export const enterCopy = (copyId: number, caption = '') =>
  trigger(moduleEvent, actions.enterCopy, [copyId], caption)

/** Starts the riding lesson, which shows how to mount. */
export const showRiderTip = () => trigger(guide, actions.newlyRiderTip)

/** Starts a tutorial, in which a finger shows where to press. `id` is one of `guides` in `templates/tasks/guide.ts`. */
export const showGuide = (id: number) => trigger(guide, actions.newlyGuideClick, [id])

/** Starts a dialogue of `texts/talks.ts`. */
export const showTalk = (id: number, caption = '') => trigger(guide, actions.newlyNpcTalk, [id], caption)
