import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ChatItemView } from '../../../ui/common/ChatItemView'
import { isSeen } from '../../../ui/common/isSeen'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { QVScrollView } from '../../../ui/widgets/QVScrollView'
import type { ChatItemInfo } from '../ChatItemInfo'

/** Only one message is drawn in this many frames, so that a long chat does not cause a stutter. */
const FRAMES_PER_MESSAGE = 4
const MESSAGE_X = 5
/** Height of a voice message. Text messages measure their own height. */
const VOICE_HEIGHT = 78
/** Messages this close to the visible area, in points, are shown already. */
const VISIBLE_MARGIN = 40

/** A message for which a view was made. */
interface Line {
  view: ChatItemView
  /** Y of the upper edge. The message that was drawn first has 0, and y grows upwards. */
  top: number
  height: number
}

interface Options {
  /** Width of a message. */
  width: number
  /** Aligns a short chat to the top of the view instead of its bottom. */
  fromTop?: boolean
  /** Called for each message when the player can see it. */
  onDrawn?(item: ChatItemInfo): void
}

/** Shows a chat in a scroll view of the layout, with the newest message at the bottom. */
export class ChatLines extends QVNode {
  /** The drawn messages, from top to bottom. */
  private readonly lines: Line[] = []
  /** Reads the model's list. Messages that the model has dropped are not drawn any more. */
  private getItems: () => readonly ChatItemInfo[] | undefined = () => undefined
  /** Messages that are still to be drawn above the others. The last one in the list is drawn first. */
  private olderItems: ChatItemInfo[] = []
  /** Messages that are still to be drawn below the others. The first one in the list is drawn first. */
  private newerItems: ChatItemInfo[] = []
  /** Runs while messages are still to be drawn. */
  private drawing: Disposable | null = null
  private framesSinceMessage = 0
  // Upper edge of the topmost message, and lower edge of the lowest one
  private top = 0
  private bottom = 0

  constructor(
    private readonly scroll: QVScrollView,
    private readonly options: Options,
  ) {
    super()
    this.setAnchorPoint(0, 0)
    scroll.addContent(this)
    this.follow(scroll, EventNames.UI_scrollView_scroll, this.updateVisibility)
  }

  /** Replaces the chat that was shown. `getItems` returns the current messages of the new one, oldest first. */
  show(getItems: () => readonly ChatItemInfo[] | undefined) {
    this.clear()
    this.getItems = getItems
    const items = [...(getItems() ?? [])]
    if (this.options.fromTop) this.newerItems = items
    else this.olderItems = items
    this.updateLayout()
    this.startDrawing()
  }

  /** Adds a new message at the bottom. */
  add(item: ChatItemInfo) {
    this.newerItems.push(item)
    // The view may stay hidden for a long time, so the queue is limited.
    if (this.newerItems.length > gameData.chatInfo.maxCount) this.newerItems.shift()
    this.startDrawing()
  }

  clear() {
    for (const { view } of this.lines.splice(0)) this.drop(view)
    this.getItems = () => undefined
    this.olderItems = []
    this.newerItems = []
    this.top = this.bottom = 0
  }

  // ---- drawing

  private startDrawing() {
    this.drawing = this.eachFrame(this.drawNextMessage)
  }

  private drawNextMessage() {
    // Messages that are drawn count as read, so nothing is drawn while the view is hidden.
    if (!isSeen(this)) return
    this.framesSinceMessage++
    if (this.framesSinceMessage < FRAMES_PER_MESSAGE) return
    this.framesSinceMessage = 0

    this.removeDroppedItems()
    const isOlder = this.olderItems.length > 0
    const item = isOlder ? this.olderItems.pop() : this.newerItems.shift()
    if (!item) {
      this.drawing = this.drop(this.drawing)
      return
    }
    this.draw(item, isOlder)
    if (this.lines.length > gameData.chatInfo.maxCount) this.removeFirstLine()
    this.updateLayout()
  }

  /** Removes the messages that the model has dropped in the meantime. */
  private removeDroppedItems() {
    const keptItems = this.getItems() ?? []
    const isKept = (item: ChatItemInfo) => keptItems.includes(item)
    this.olderItems = this.olderItems.filter(isKept)
    this.newerItems = this.newerItems.filter(isKept)
  }

  private draw(item: ChatItemInfo, isOlder: boolean) {
    const view = this.makeView(item)
    if (!view) return
    const height = item.voice ? VOICE_HEIGHT : view.getHeight()
    if (isOlder) this.addAbove(view, height)
    else this.addBelow(view, height)
    this.options.onDrawn?.(item)
  }

  /** Players can write any markup. If it cannot be drawn, there is no view. */
  private makeView(item: ChatItemInfo) {
    const view = this.addOwn(new ChatItemView(this.options.width))
    try {
      view.setCharInfo(item)
      return view
    } catch (error) {
      facade.doPrintError(error)
      return this.drop(view)
    }
  }

  private addAbove(view: ChatItemView, height: number) {
    this.top += height
    view.setPosition(MESSAGE_X, this.top)
    this.lines.unshift({ view, height, top: this.top })
  }

  private addBelow(view: ChatItemView, height: number) {
    view.setPosition(MESSAGE_X, this.bottom)
    this.lines.push({ view, height, top: this.bottom })
    this.bottom -= height
  }

  private removeFirstLine() {
    const { view, height } = this.lines.shift()!
    this.top -= height
    this.drop(view)
  }

  // ---- layout

  private updateLayout() {
    const { scroll, top, bottom } = this
    const visibleHeight = scroll.getShowHeight()
    const yAtBottom = -bottom
    const yAtTop = visibleHeight - top
    // A chat that is higher than the view always shows its end.
    this.y = this.options.fromTop ? Math.max(yAtBottom, yAtTop) : yAtBottom
    scroll.setInnerSize({ width: scroll.getShowWidth(), height: Math.max(visibleHeight, top - bottom) })
    scroll.jumpToBottom()
    this.updateVisibility()
  }

  /** Hides the messages outside of the visible area. */
  private updateVisibility() {
    const scrolledY = this.y + this.scroll.getContentSp().y
    const lowest = -VISIBLE_MARGIN
    const highest = this.scroll.getShowHeight() + VISIBLE_MARGIN
    for (const { view, top, height } of this.lines) {
      const upperEdge = scrolledY + top
      const lowerEdge = upperEdge - height
      view.visible = upperEdge > lowest && lowerEdge < highest
    }
  }
}
