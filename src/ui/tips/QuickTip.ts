import { facade, gameData } from '../../core/roots'
import { TopLayerOrder } from '../layers/TopLayerOrder'
import { NoticeItem } from './NoticeItem'
import { QuickTipItem } from './QuickTipItem'
import { SceneTipItemView } from './SceneTipItemView'

// How long each message is visible, in frames
const QUICK_TIP_FRAMES = 90
const SCENE_TIP_FRAMES = 180
const NOTICE_FRAMES = 300

const RISE_PER_FRAME = 0.5
const LOWEST_TIP_Y = 283
const TIP_GAP = 1

/**
 * Short messages that disappear by themselves. Quick tips with the result of an action rise at the right, scene tips
 * about the running fight are at the bottom, and notices to all players at the top.
 */
export class QuickTip {
  /** How many quick tips can be visible at a time. */
  readonly maxCount = 3
  /** The visible quick tips, the oldest first. */
  private readonly itemList: QuickTipItem[] = []
  private sceneTipItem: SceneTipItemView | null = null
  private sceneTipFramesLeft = 0
  private noticeItem: NoticeItem | null = null
  private noticeFramesLeft = 0

  /**
   * Shows a quick tip, unless three are already visible. `isInChat` marks tips that can also be read in the chat, such
   * as those about loot. They make room for other tips.
   */
  show(content?: string | null, isInChat = false) {
    if (!content || !this.makeRoom(isInChat)) return
    const item = new QuickTipItem(content, isInChat)
    item.setPosition(gameData.winWidth - 390, this.findFreeY(item))
    facade.layerManager.topLayer.addChild(item, TopLayerOrder.quickTip)
    this.itemList.push(item)
    facade.ticker.addTick(this.tick, this)
  }

  /** Returns whether a new tip fits. If necessary, removes an old one that can also be read in the chat. */
  private makeRoom(isInChat: boolean) {
    const { itemList } = this
    if (itemList.length < this.maxCount) return true
    if (isInChat) return false
    const replaceable = itemList.find(item => item.isInChat)
    if (!replaceable) return false
    itemList.splice(itemList.indexOf(replaceable), 1)
    replaceable.dispose()
    return true
  }

  /**
   * Finds the y position for a new tip: above the other tips as if these had not risen yet. If a risen tip is already
   * there, the new one gets the lowest free place.
   */
  private findFreeY({ height }: QuickTipItem) {
    const { itemList } = this
    const stackedY = itemList.reduce((y, other) => y + other.height + TIP_GAP, LOWEST_TIP_Y)
    const placesAboveOthers = itemList.map(other => other.y + other.height + TIP_GAP)
    const lowestFirst = [LOWEST_TIP_Y, ...placesAboveOthers.sort((one, other) => one - other)]
    const isFree = (y: number) =>
      itemList.every(other => y >= other.y + other.height || y + height <= other.y)
    if (isFree(stackedY)) return stackedY
    return lowestFirst.find(isFree) ?? stackedY
  }

  tick() {
    for (const item of [...this.itemList]) {
      if (++item.count < QUICK_TIP_FRAMES) {
        item.y += RISE_PER_FRAME
        continue
      }
      item.dispose()
      this.itemList.splice(this.itemList.indexOf(item), 1)
    }
    if (this.itemList.length === 0) facade.ticker.removeTick(this.tick, this)
  }

  /** Shows a scene tip about the running fight or copy. It replaces the previous one. */
  showScene(content?: string | null) {
    if (!content) return
    if (!this.sceneTipItem) {
      this.sceneTipItem = new SceneTipItemView()
      this.sceneTipItem.setPosition(gameData.winWidth / 2, 147)
      facade.layerManager.topLayer.addChild(this.sceneTipItem, TopLayerOrder.tip)
    }
    this.sceneTipItem.setString(content)
    this.sceneTipFramesLeft = SCENE_TIP_FRAMES
    facade.ticker.addTick(this.sceneTipTick, this)
  }

  sceneTipTick() {
    if (--this.sceneTipFramesLeft <= 0) this.hideScene()
  }

  hideScene() {
    this.sceneTipItem?.dispose()
    this.sceneTipItem = null
    facade.ticker.removeTick(this.sceneTipTick, this)
  }

  /** Shows a notice to all players. It replaces the previous one. */
  showNotice(content?: string | null) {
    if (!content) return
    this.noticeItem?.dispose()
    this.noticeItem = new NoticeItem(content)
    this.noticeItem.setPosition(gameData.winWidth / 2, gameData.winHeight - 110)
    facade.layerManager.topLayer.addChild(this.noticeItem, TopLayerOrder.tip)
    this.noticeFramesLeft = NOTICE_FRAMES
    facade.ticker.addTick(this.noticeTick, this)
  }

  noticeTick() {
    if (--this.noticeFramesLeft > 0) return
    this.noticeItem?.dispose()
    this.noticeItem = null
    facade.ticker.removeTick(this.noticeTick, this)
  }
}
