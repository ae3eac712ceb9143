import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ChatItemView } from '../../../ui/common/ChatItemView'
import { isSeen } from '../../../ui/common/isSeen'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { QVScrollView } from '../../../ui/widgets/QVScrollView'
import type { ChatItemInfo } from '../ChatItemInfo'

/** One line is drawn in so many frames, so that a full list does not hold up the game. */
const FRAMES_PER_LINE = 4
const LEFT = 5
const VOICE_HEIGHT = 78
/** So near to the window a line is ready to come in. */
const NEAR = 40

interface Line {
  view: ChatItemView
  /** Its upper edge, measured from the line that was drawn first. */
  top: number
  height: number
}

interface Options {
  /** Of a line. */
  width: number
  /** A short talk stands at the top of the window, and not at its lower edge. */
  fromTop?: boolean
  onDrawn?(item: ChatItemInfo): void
}

/** A talk in a scroll view of the layout, with its newest line at the lower end. */
export class ChatLines extends QVNode {
  private readonly lines: Line[] = []
  /** The model's own list: what that has dropped is not drawn any more. */
  private items: () => readonly ChatItemInfo[] | undefined = () => undefined
  /** Still to be drawn: above the lines that are there, the newest first, and below them. */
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
    this.follow(scroll, EventNames.UI_scrollView_scroll, this.showNear)
  }

  /** In place of the talk that was there. */
  show(items: () => readonly ChatItemInfo[] | undefined) {
    this.clear()
    this.items = items
    const known = [...(items() ?? [])]
    if (this.options.fromTop) this.newer = known
    else this.older = known
    this.place()
    this.eachFrame(this.build)
  }

  add(item: ChatItemInfo) {
    this.newer.push(item)
    // Nobody may look for an hour.
    if (this.newer.length > gameData.chatInfo.maxCount) this.newer.shift()
    this.eachFrame(this.build)
  }

  clear() {
    for (const { view } of this.lines.splice(0)) this.drop(view)
    this.items = () => undefined
    this.older = []
    this.newer = []
    this.top = this.bottom = 0
  }

  /** It waits while nobody sees it: what is drawn counts as read. */
  private build() {
    if (!isSeen(this) || ++this.frames < FRAMES_PER_LINE) return
    this.frames = 0
    const kept = this.items() ?? []
    const isKept = (item: ChatItemInfo) => kept.includes(item)
    this.older = this.older.filter(isKept)
    this.newer = this.newer.filter(isKept)
    const older = this.older.pop()
    const item = older ?? this.newer.shift()
    if (!item) {
      this.drop(this.eachFrame(this.build))
      return
    }
    this.draw(item, item === older)
    if (this.lines.length > gameData.chatInfo.maxCount) this.dropOldest()
    this.place()
  }

  /** Players write what they like: a line that cannot be drawn stays out, and the talk goes on. */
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

  private place() {
    const { scroll, top, bottom } = this
    const height = scroll.getShowHeight()
    this.y = this.options.fromTop ? Math.max(-bottom, height - top) : -bottom
    scroll.setInnerSize({ width: scroll.getShowWidth(), height: Math.max(height, top - bottom) })
    scroll.jumpToBottom()
    this.showNear()
  }

  private showNear() {
    const offset = this.y + this.scroll.getContentSp().y
    const end = this.scroll.getShowHeight() + NEAR
    for (const { view, top, height } of this.lines) {
      const upper = offset + top
      view.visible = upper > -NEAR && upper - height < end
    }
  }
}
