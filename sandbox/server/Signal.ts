import { attempt } from './attempt'

/** Something that happens again and again, and who wants to hear of it. */
export class Signal<T extends unknown[] = []> {
  private readonly listeners: ((...what: T) => void)[] = []

  follow(listener: (...what: T) => void) {
    this.listeners.push(listener)
  }

  tell(...what: T) {
    for (const listener of this.listeners) attempt('A listener', () => listener(...what))
  }
}
