import { facade, gameData } from '../../core/roots'
import { NoticeItem } from './NoticeItem'
import { QuickTipItem } from './QuickTipItem'
import { SceneTipItemView } from './SceneTipItemView'

/** Below the finger that shows a newcomer where to press. */
const ORDER = 98

/** In frames. */
const QUICK_TIP_LIFE = 90
const SCENE_TIP_LIFE = 180
const NOTICE_LIFE = 300

const RISE = 0.5
const FIRST_PLACE = 283
const GAP = 1

/** Short messages that go away by themselves: results at the right, the fight below, the world above. */
export class QuickTip {
  readonly maxCount = 3
  /** The oldest first. */
  private readonly itemList: QuickTipItem[] = []
  private sceneTipItem: SceneTipItemView | null = null
  private sceneTipTime = 0
  private noticeItem: NoticeItem | null = null
  private noticeTime = 0

  /**
   * What an action of the player came to. More than three at a time are not read, and not shown; but what the chat keeps,
   * as the gains of a fight, gives way to an answer that stands nowhere else.
   */
  show(content?: string | null, isKept = false) {
    if (!content || !this.makeRoom(isKept)) return
    const item = new QuickTipItem(content, isKept)
    item.setPosition(gameData.winWidth - 390, this.findPlace(item))
    facade.layerManager.topLayer.addChild(item, ORDER)
    this.itemList.push(item)
    facade.ticker.addTick(this.tick, this)
  }

  private makeRoom(isKept: boolean) {
    const { itemList } = this
    if (itemList.length < this.maxCount) return true
    const place = isKept ? -1 : itemList.findIndex(item => item.isKept)
    if (place < 0) return false
    itemList.splice(place, 1)[0]!.dispose()
    return true
  }

  /** Above as many bars as there are; or, when one of them has risen to there, in the lowest gap. */
  private findPlace({ height }: QuickTipItem) {
    const { itemList } = this
    const next = itemList.reduce((y, other) => y + other.height + GAP, FIRST_PLACE)
    const tops = itemList.map(other => other.y + other.height + GAP).sort((one, other) => one - other)
    const isFree = (y: number) =>
      itemList.every(other => y >= other.y + other.height || y + height <= other.y)
    return [next, FIRST_PLACE, ...tops].find(isFree) ?? next
  }

  tick() {
    for (const item of [...this.itemList]) {
      if (++item.count < QUICK_TIP_LIFE) {
        item.y += RISE
        continue
      }
      item.dispose()
      this.itemList.splice(this.itemList.indexOf(item), 1)
    }
    if (this.itemList.length === 0) facade.ticker.removeTick(this.tick, this)
  }

  /** What happens in the fight or the scene. A new text takes the place of the old one. */
  showScene(content?: string | null) {
    if (!content) return
    if (!this.sceneTipItem) {
      this.sceneTipItem = new SceneTipItemView()
      this.sceneTipItem.setPosition(gameData.winWidth / 2, 147)
      facade.layerManager.topLayer.addChild(this.sceneTipItem, ORDER)
    }
    this.sceneTipItem.setString(content)
    this.sceneTipTime = SCENE_TIP_LIFE
    facade.ticker.addTick(this.sceneTipTick, this)
  }

  sceneTipTick() {
    if (--this.sceneTipTime > 0) return
    this.sceneTipItem?.dispose()
    this.sceneTipItem = null
    facade.ticker.removeTick(this.sceneTipTick, this)
  }

  /** What the whole world should know. */
  showNotice(content?: string | null) {
    if (!content) return
    this.noticeItem?.dispose()
    this.noticeItem = new NoticeItem(content)
    this.noticeItem.setPosition(gameData.winWidth / 2, gameData.winHeight - 110)
    facade.layerManager.topLayer.addChild(this.noticeItem, ORDER)
    this.noticeTime = NOTICE_LIFE
    facade.ticker.addTick(this.noticeTick, this)
  }

  noticeTick() {
    if (--this.noticeTime > 0) return
    this.noticeItem?.dispose()
    this.noticeItem = null
    facade.ticker.removeTick(this.noticeTick, this)
  }
}
