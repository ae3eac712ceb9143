import type { ModuleMaker } from '../core/ModuleManager'

/** What a feature hands over in its `feature.ts`. It is found there, and listed nowhere else. */
export interface Feature {
  /** By the ids that open them (`ModuleIds`). */
  modules?: Readonly<Record<number, ModuleMaker>>
  /** Classes by their own names, which others make through `facade.panels`. */
  panels?: Partial<PanelClasses>
}

/**
 * Every class that one feature makes and another one builds, by its name. Each `feature.ts` adds its own, so that nobody
 * asks for one that is not there, or makes it with too little.
 */
// biome-ignore lint/suspicious/noEmptyInterface: a type could not be added to
export interface PanelClasses {}
