import type { Made, Model } from '../Model'
import { TaskList } from './TaskList'

const sessionState = {
  taskList: () => new TaskList(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState> {}
}

export const model: Model = { sessionState }
