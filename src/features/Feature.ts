import type { ModuleMaker } from '../core/ModuleManager'

/** The modules and panels of a feature. Each feature exports them from its `feature.ts`. */
export interface Feature {
  /** The modules by their ids (`ModuleIds`). */
  modules?: Readonly<Record<number, ModuleMaker>>
  /** Classes that other features create through `facade.panels`, by their names. */
  panels?: Partial<PanelClasses>
}

/**
 * The classes in the `panels` of all features. Each `feature.ts` adds its own to this type, so that the compiler checks
 * the names and constructor arguments in calls of `facade.panels`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: a type could not be added to
export interface PanelClasses {}
