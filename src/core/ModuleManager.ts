import { type Callback, CallbackEntry } from './CallbackEntry'
import type { ModuleBase } from './ModuleBase'
import { facade } from './roots'

export type ModuleMaker = () => ModuleBase

/** Creates the features and opens them by their id. */
export class ModuleManager {
  private readonly makers = new Map<number, ModuleMaker>()
  private readonly modules = new Map<number, ModuleBase>()
  /** Requests to open features whose script is still loading: the data of the latest request by module id. */
  private readonly waitingRequests = new Map<number, unknown>()
  /** Callbacks for the moment when all scripts are loaded; null from then on. */
  private completeCallbacks: CallbackEntry[] | null = []

  /** Registers a feature. Each loaded script calls this for the features that it contains. */
  setMaker(id: number, maker: ModuleMaker) {
    this.makers.set(id, maker)
    if (this.waitingRequests.has(id)) facade.ticker.addTick(this.openNextWaitingFeature, this)
  }

  /** Called when the last script has registered its features. */
  complete() {
    const callbacks = this.completeCallbacks ?? []
    this.completeCallbacks = null
    for (const { callback, target } of callbacks) callback?.call(target)
  }

  /** Calls back when all features are registered: at once if they already are. */
  whenComplete(callback: Callback, target: unknown) {
    if (this.completeCallbacks) this.completeCallbacks.push(new CallbackEntry(callback, target))
    else callback.call(target)
  }

  getModule(id: number) {
    return this.modules.get(id) ?? null
  }

  /** Whether the game has the feature. Until all scripts are loaded, the answer is always yes. */
  hasModule(id: number) {
    return this.makers.has(id) || this.completeCallbacks !== null
  }

  createModule(id: number) {
    return this.makers.get(id)?.() ?? null
  }

  /** Returns null if the feature is not registered. It then opens as soon as its script is loaded. */
  openModule(id: number, data?: unknown) {
    const existing = this.modules.get(id)
    if (existing) {
      existing.reenter(data)
      return existing
    }
    this.waitingRequests.delete(id)
    const created = this.createModule(id)
    if (!created) {
      this.waitingRequests.set(id, data)
      return null
    }
    // Stored before `setup`, which may open the same feature again.
    this.modules.set(id, created)
    created.setModuleId(id)
    created.setup(data)
    return created
  }

  /** Opens one waiting feature per frame, so that an error in one does not keep the others from opening. */
  private openNextWaitingFeature() {
    for (const [id, data] of this.waitingRequests) {
      if (!this.makers.has(id)) continue
      this.openModule(id, data)
      return
    }
    facade.ticker.removeTick(this.openNextWaitingFeature, this)
  }
}
