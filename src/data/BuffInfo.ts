/** An active buff of a character. The server sends its effects separately, as buff states. */
export class BuffInfo {
  templateId = 0

  setTemplateId(id: number) {
    this.templateId = id
  }

  dispose() {}
}
