import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'

/** A title that the player owns. */
export class TitleInfo {
  templateId = 0
  /** When the title expires, in server seconds; 0 is never. */
  endTime = 0

  init(id: number, time: number) {
    this.templateId = id
    this.endTime = time
  }

  getTemplate() {
    return gameData.allTemplates.titleTemplateList.getTitle(this.templateId)
  }
}

/** The titles that the local player has, and the one he wears. */
export class TitleList extends EventDispatcher {
  readonly list = new Map<number, TitleInfo>()
  /** The worn title, 0 for none. A logout keeps it; the messages of the next login replace it. */
  currentTitleId = 0

  setCurrentTitleId(id: number) {
    if (id === this.currentTitleId) return
    this.currentTitleId = id
    this.tell(EventNames.playerInfo_updateTitle, id)
  }

  /** Does nothing if the player already owns the title with the same expiry time. */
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

  /** Removes all expired titles. Returns the seconds until the next title expires, or null if none will. */
  removeExpired() {
    const now = gameData.serverTime.getSystemTimeSec()
    const limited = [...this.list.values()].filter(({ endTime }) => endTime > 0)
    const expired = limited.filter(({ endTime }) => endTime <= now)
    for (const { templateId } of expired) this.removeTitle(templateId)
    const secondsLeft = limited.map(({ endTime }) => endTime - now).filter(seconds => seconds > 0)
    return secondsLeft.length > 0 ? Math.min(...secondsLeft) : null
  }

  getTitle(id: number) {
    return this.list.get(id)
  }

  /** How many titles of a kind the player owns. */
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
