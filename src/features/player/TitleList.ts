import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'

/** A title that the player owns. */
export class TitleInfo {
  templateId = 0
  /** Server seconds; 0 is never. */
  endTime = 0

  init(id: number, time: number) {
    this.templateId = id
    this.endTime = time
  }

  getTemplate() {
    return gameData.allTemplates.titleTemplateList.getTitle(this.templateId)
  }
}

/** The titles that the player owns, and the one worn. */
export class TitleList extends EventDispatcher {
  readonly list = new Map<number, TitleInfo>()
  /** 0 is none. It outlives a logout: the next role's first title message sets it. */
  currentTitleId = 0

  setCurrentTitleId(id: number) {
    if (id === this.currentTitleId) return
    this.currentTitleId = id
    this.tell(EventNames.playerInfo_updateTitle, id)
  }

  /** One that he has already is news only with another end. */
  addTitle(title: TitleInfo) {
    if (this.list.get(title.templateId)?.endTime === title.endTime) return
    this.list.set(title.templateId, title)
    this.tell(EventNames.playerInfo_addTitle, title)
  }

  removeTitle(id: number) {
    const title = this.list.get(id)
    if (!title) return
    this.list.delete(id)
    this.tell(EventNames.playerInfo_removeTitle, title)
  }

  /** Takes off what has run out. Answers in how many seconds the next one does, or nothing. */
  removeEnded() {
    const now = gameData.serverTime.getSystemTimeSec()
    const limited = [...this.list.values()].filter(({ endTime }) => endTime > 0)
    for (const { templateId, endTime } of limited) if (endTime <= now) this.removeTitle(templateId)
    const left = limited.map(({ endTime }) => endTime - now).filter(seconds => seconds > 0)
    return left.length > 0 ? Math.min(...left) : null
  }

  getTitle(id: number) {
    return this.list.get(id)
  }

  getTitleCount(kind: number) {
    return [...this.list.values()].filter(title => title.getTemplate()?.type === kind).length
  }

  clearData() {
    this.list.clear()
  }

  override dispose() {
    this.clearData()
    super.dispose()
  }
}
