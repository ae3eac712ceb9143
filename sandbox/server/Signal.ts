import { attempt } from './attempt'

/** An event that others can listen to. A listener that fails does not stop the others. */
export class Signal<T extends unknown[] = []> {
  private readonly listeners: ((...what: T) => void)[] = []

  listen(listener: (...what: T) => void) {
    this.listeners.push(listener)
  }

  emit(...what: T) {
    for (const listener of this.listeners) attempt('A listener', () => listener(...what))
  }
}
