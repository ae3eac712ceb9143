import type { PanelClasses } from '../features/Feature'

type Name = keyof PanelClasses

/** Makes panels by the names of their classes, for who may not know the feature that builds them. */
export class Panels {
  private readonly classes: Partial<PanelClasses> = {}

  add(classes: Partial<PanelClasses>) {
    const twice = Object.keys(classes).find(name => name in this.classes)
    if (twice) throw new Error(`Two features hand over "${twice}"`)
    Object.assign(this.classes, classes)
  }

  /** Nothing as long as no feature hands that class over. */
  make<N extends Name>(name: N, ...args: ConstructorParameters<PanelClasses[N]>) {
    const Panel = this.classes[name] as
      | (new (
          ...args: unknown[]
        ) => InstanceType<PanelClasses[N]>)
      | undefined
    return Panel && new Panel(...args)
  }
}
