import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ChatItemView } from '../../../ui/common/ChatItemView'
import { isSeen } from '../../../ui/common/isSeen'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { QVScrollView } from '../../../ui/widgets/QVScrollView'
import type { ChatItemInfo } from '../ChatItemInfo'

/** Frames between two messages that are drawn, so that a long chat does not cause a stutter. */
const FRAMES_PER_LINE = 4
const LEFT = 5
const VOICE_HEIGHT = 78
/** Messages this close to the visible area, in points, are shown already. */
const VISIBLE_MARGIN = 40

interface Line {
  view: ChatItemView
  /** Its upper edge, relative to that of the message that was drawn first. */
  top: number
  height: number
}

interface Options {
  /** Width of a message. */
  width: number
  /** Aligns a short chat to the top of the view instead of its bottom. */
  fromTop?: boolean
  onDrawn?(item: ChatItemInfo): void
}

/** Shows a chat in a scroll view of the layout, with the newest message at the bottom. */
export class ChatLines extends QVNode {
  private readonly lines: Line[] = []
  /** Reads the model's list. Messages that the model has dropped are not drawn any more. */
  private getItems: () => readonly ChatItemInfo[] | undefined = () => undefined
  /** Messages still to be drawn: `older` above those that are there, the last one first, and `newer` below them. */
  private older: ChatItemInfo[] = []
  private newer: ChatItemInfo[] = []
  private top = 0
  private bottom = 0
  private frames = 0

  constructor(
    private readonly scroll: QVScrollView,
    private readonly options: Options,
  ) {
    super()
    this.setAnchorPoint(0, 0)
    scroll.addContent(this)
    this.follow(scroll, EventNames.UI_scrollView_scroll, this.updateVisibility)
  }

  /** Replaces the chat that was shown. */
  show(items: () => readonly ChatItemInfo[] | undefined) {
    this.clear()
    this.getItems = items
    const known = [...(items() ?? [])]
    if (this.options.fromTop) this.newer = known
    else this.older = known
    this.updateLayout()
    this.eachFrame(this.drawNext)
  }

  add(item: ChatItemInfo) {
    this.newer.push(item)
    // The view may stay hidden for a long time, so the queue is limited.
    if (this.newer.length > gameData.chatInfo.maxCount) this.newer.shift()
    this.eachFrame(this.drawNext)
  }

  clear() {
    for (const { view } of this.lines.splice(0)) this.drop(view)
    this.getItems = () => undefined
    this.older = []
    this.newer = []
    this.top = this.bottom = 0
  }

  /** Draws the next message. It pauses while the view is hidden, because drawn messages count as read. */
  private drawNext() {
    if (!isSeen(this) || ++this.frames < FRAMES_PER_LINE) return
    this.frames = 0
    const kept = this.getItems() ?? []
    const isKept = (item: ChatItemInfo) => kept.includes(item)
    this.older = this.older.filter(isKept)
    this.newer = this.newer.filter(isKept)
    const older = this.older.pop()
    const item = older ?? this.newer.shift()
    if (!item) {
      this.drop(this.eachFrame(this.drawNext))
      return
    }
    this.draw(item, item === older)
    if (this.lines.length > gameData.chatInfo.maxCount) this.dropOldest()
    this.updateLayout()
  }

  /** Players can write any markup, so a message that fails to draw is skipped. */
  private draw(item: ChatItemInfo, isOlder: boolean) {
    const view = this.addOwn(new ChatItemView(this.options.width))
    try {
      view.setCharInfo(item)
    } catch (error) {
      facade.doPrintError(error)
      this.drop(view)
      return
    }
    const height = item.voice ? VOICE_HEIGHT : view.getHeight()
    if (isOlder) this.top += height
    const line = { view, height, top: isOlder ? this.top : this.bottom }
    view.setPosition(LEFT, line.top)
    if (isOlder) this.lines.unshift(line)
    else {
      this.bottom -= height
      this.lines.push(line)
    }
    this.options.onDrawn?.(item)
  }

  private dropOldest() {
    const line = this.lines.shift()!
    this.top -= line.height
    this.drop(line.view)
  }

  private updateLayout() {
    const { scroll, top, bottom } = this
    const height = scroll.getShowHeight()
    this.y = this.options.fromTop ? Math.max(-bottom, height - top) : -bottom
    scroll.setInnerSize({ width: scroll.getShowWidth(), height: Math.max(height, top - bottom) })
    scroll.jumpToBottom()
    this.updateVisibility()
  }

  private updateVisibility() {
    const offset = this.y + this.scroll.getContentSp().y
    const end = this.scroll.getShowHeight() + VISIBLE_MARGIN
    for (const { view, top, height } of this.lines) {
      const upper = offset + top
      view.visible = upper > -VISIBLE_MARGIN && upper - height < end
    }
  }
}
