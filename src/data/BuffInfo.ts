/** An active buff of a fighter. What it does to the fighter comes apart from it, as buff states. */
export class BuffInfo {
  templateId = 0

  setTemplateId(id: number) {
    this.templateId = id
  }

  dispose() {}
}
