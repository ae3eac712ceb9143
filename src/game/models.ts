import type { Model } from '../features/Model'

const found = import.meta.glob<Model>('../features/*/model.ts', { import: 'model', eager: true })

/** What all features know and hear. */
export const models = Object.values(found)
