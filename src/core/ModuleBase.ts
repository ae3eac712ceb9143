/** A feature of the game. It is created when it is first opened, and then kept. */
export abstract class ModuleBase {
  private moduleId = 0

  getModuleId() {
    return this.moduleId
  }

  setModuleId(id: number) {
    this.moduleId = id
  }

  /** Called when the feature is opened for the first time. Each feature defines its own `data`. */
  setup(_data?: unknown) {}

  /** Called each time the feature is opened again. */
  reenter(_data?: unknown) {}

  clear() {}
}
