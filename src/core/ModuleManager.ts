import { type Callback, CallbackEntry } from './CallbackEntry'
import type { ModuleBase } from './ModuleBase'
import { facade } from './roots'

export type ModuleMaker = () => ModuleBase

/** The only way in which a feature is opened: by its id. */
export class ModuleManager {
  private readonly makers = new Map<number, ModuleMaker>()
  private readonly modules = new Map<number, ModuleBase>()
  /** What was asked for before the script with its maker had arrived; of several requests the last counts. */
  private readonly waiting = new Map<number, unknown>()
  /** Who waits for the last script; nobody can any more once it is there. */
  private completeCallbacks: CallbackEntry[] | null = []

  /** Each script names the features that it contains. */
  setMaker(id: number, maker: ModuleMaker) {
    this.makers.set(id, maker)
    if (this.waiting.has(id)) facade.ticker.addTick(this.openWaiting, this)
  }

  /** The last script has named its features. */
  complete() {
    const callbacks = this.completeCallbacks ?? []
    this.completeCallbacks = null
    for (const { callback, target } of callbacks) callback?.call(target)
  }

  /** Calls back as soon as every feature of the game is known. */
  whenComplete(callback: Callback, target: unknown) {
    if (this.completeCallbacks) this.completeCallbacks.push(new CallbackEntry(callback, target))
    else callback.call(target)
  }

  getModule(id: number) {
    return this.modules.get(id) ?? null
  }

  /** Whether the game has the feature; before its last script has come nobody can deny it. */
  hasModule(id: number) {
    return this.makers.has(id) || this.completeCallbacks !== null
  }

  createModule(id: number) {
    return this.makers.get(id)?.() ?? null
  }

  /** Gives nothing for a feature that is not there; should its script still be loading, it opens with it. */
  openModule(id: number, data?: unknown) {
    const known = this.modules.get(id)
    if (known) {
      known.reenter(data)
      return known
    }
    this.waiting.delete(id)
    const made = this.createModule(id)
    if (!made) {
      this.waiting.set(id, data)
      return null
    }
    // Stored first: what its setup opens may lead back to it.
    this.modules.set(id, made)
    made.setModuleId(id)
    made.setup(data)
    return made
  }

  /** One a frame, so that a feature that fails keeps no other from opening. */
  private openWaiting() {
    for (const [id, data] of this.waiting) {
      if (!this.makers.has(id)) continue
      this.openModule(id, data)
      return
    }
    facade.ticker.removeTick(this.openWaiting, this)
  }
}
