import type { PanelClasses } from '../features/Feature'

type Name = keyof PanelClasses
type Constructor<T> = new (...args: unknown[]) => T

/** Creates panels by class name, so that features can open each other's panels without importing them. */
export class Panels {
  private readonly classes: Partial<PanelClasses> = {}

  add(classes: Partial<PanelClasses>) {
    const duplicate = Object.keys(classes).find(name => name in this.classes)
    if (duplicate) throw new Error(`Two features hand over "${duplicate}"`)
    Object.assign(this.classes, classes)
  }

  /** Returns undefined until the feature that has this class is loaded. */
  make<N extends Name>(name: N, ...args: ConstructorParameters<PanelClasses[N]>) {
    const Panel = this.classes[name] as Constructor<InstanceType<PanelClasses[N]>> | undefined
    return Panel && new Panel(...args)
  }
}
