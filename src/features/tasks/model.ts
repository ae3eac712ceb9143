import type { Made, Model } from '../Model'
import { TaskList } from './TaskList'

const state = {
  taskList: () => new TaskList(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof state> {}
}

export const model: Model = { state }
