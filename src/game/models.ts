import type { Model } from '../features/Model'

const modelsByFile = import.meta.glob<Model>('../features/*/model.ts', { import: 'model', eager: true })

/** The `model` of every feature: its state, message senders and message handlers. */
export const models = Object.values(modelsByFile)
