/** One feature of the game, made when it is opened for the first time and kept from then on. */
export abstract class ModuleBase {
  private moduleId = 0

  getModuleId() {
    return this.moduleId
  }

  setModuleId(id: number) {
    this.moduleId = id
  }

  /** The first opening. What 'data' holds is between the feature and who opens it. */
  setup(_data?: unknown) {}

  /** Every later opening. */
  reenter(_data?: unknown) {}

  clear() {}
}
