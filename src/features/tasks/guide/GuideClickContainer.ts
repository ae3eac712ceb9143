import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { NewlyGuideTemplateInfo } from '../../../data/templates/NewlyGuideTemplateList'
import type { BatchEffect } from '../../../render/BatchEffect'
import { makeBoard } from '../../../ui/common/board'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { guideActions, WAIT } from './guideActions'

/** The window for which the steps' places are written. */
const DESIGN = { width: 960, height: 640 }
/** Above panels, tips and notices. */
const ORDER = 99
const MARK_ORDER = 10
const DARKNESS = 200

const FINGER = 14
const FINGER_SCALE = 1.4
const FINGER_TIP = { x: -7, y: 14 }
/** The frame shrinks onto its target from three times its size to a little more than it. */
const SHRINKING = { from: 60, to: 20, step: 0.05 }

/** Shows a newcomer where to press. One touch anywhere does it for him; nothing else gets any meanwhile. */
export class GuideClickContainer extends QVNode {
  private readonly catcher = this.addOwn(makeBoard('board/ui_alphaBoard.png', [4, 4], 1, 1))
  /** Above, left of, below and right of the target. */
  private readonly masks = [0, 1, 2, 3].map(() =>
    this.addOwn(makeBoard('board/ui_blackBoard.png', [4, 4], 1, 1)),
  )
  private readonly frame = this.addOwn(makeBoard('board/ui_board15.png', [15, 15], 1, 1), MARK_ORDER)
  private finger: BatchEffect | null = null
  private step: NewlyGuideTemplateInfo | null = null
  /** Of a step that waits, and of the frame. */
  private running: Disposable[] = []

  constructor() {
    super()
    const { winWidth, winHeight } = gameData
    for (const mask of this.masks) mask.opacity = DARKNESS
    this.frame.name = 'target'
    this.frame.setAnchorPoint(0.5, 0.5)
    this.catcher.setContentSize(winWidth, winHeight)
    this.catcher.addListener(this, this.backgroundClickHandler)
    this.follow(facade.dispatcher, EventNames.common_clearAllData, this.close)
    this.follow(facade.dispatcher, EventNames.global_socketClose, this.close)
  }

  /** Takes the place of the step that is shown. Without a connection it would lie over the question about that. */
  showTip(id: number) {
    const step = gameData.allTemplates.newlyGuideTemplateList.getTemplate(id)
    if (!step || !facade.messageManager.isConnect()) return this.close()
    this.stop()
    this.step = step
    const { x, y, w, h, callbackType, param } = step
    const left = x + this.getShift(callbackType, gameData.winWidth - DESIGN.width)
    const top = y + this.getShift(callbackType, gameData.winHeight - DESIGN.height)
    const middle = { x: left + w / 2, y: gameData.winHeight - top - h / 2 }
    const isWaiting = callbackType === WAIT
    this.darken(left, top, w, h)
    this.frame.visible = !isWaiting && w + h > 0
    if (this.frame.visible) this.shrinkFrame(middle, w, h)
    this.pointAt(isWaiting ? null : middle)
    if (!this.parent) facade.layerManager.topLayer.addChild(this, ORDER)
    if (!isWaiting) return
    const frames = Math.max(1, Math.ceil(((param[0] ?? 0) * 60) / 1000))
    this.running.push(this.afterFrames(frames, this.showNext))
  }

  close() {
    this.stop()
    this.step = null
    this.pointAt(null)
    this.removeFromParent(false)
  }

  /** What it does may show another step, or close the guide. */
  private backgroundClickHandler() {
    const { step } = this
    if (!step) return this.close()
    if (step.callbackType === WAIT) return
    guideActions[step.callbackType]?.act?.(step.param[0] ?? 0)
    if (this.step === step) this.showNext()
  }

  private showNext() {
    const nextId = this.step?.nextId ?? 0
    if (nextId > 0) this.showTip(nextId)
    else this.close()
  }

  private stop() {
    for (const each of this.running) this.drop(each)
    this.running = []
  }

  private getShift(kind: number, more: number) {
    const corner = guideActions[kind]?.corner
    if (corner === 'topLeft') return 0
    return corner === 'bottomRight' ? more : more / 2
  }

  /** The boards share their edges: where two lay over each other, a line ran across the window. */
  private darken(left: number, top: number, width: number, height: number) {
    const { winWidth, winHeight } = gameData
    const isDark = width + height > 0
    const bottom = winHeight - top - height
    const places = [
      [0, winHeight - top, winWidth, top],
      [0, bottom, left, height],
      [0, 0, winWidth, bottom],
      [left + width, bottom, winWidth - left - width, height],
    ] as const
    this.masks.forEach((mask, i) => {
      const [x, y, maskWidth, maskHeight] = places[i]!
      mask.visible = isDark
      mask.setPosition(x, y)
      mask.setContentSize(Math.max(0, maskWidth), Math.max(0, maskHeight))
    })
  }

  private shrinkFrame({ x, y }: { x: number; y: number }, width: number, height: number) {
    let count = SHRINKING.from
    const resize = () => {
      this.frame.setContentSize(width * count * SHRINKING.step, height * count * SHRINKING.step)
    }
    this.frame.setPosition(x, y)
    resize()
    const shrinking = this.eachFrame(() => {
      if (--count <= SHRINKING.to) this.drop(shrinking)
      else resize()
    })
    this.running.push(shrinking)
  }

  private pointAt(place: { x: number; y: number } | null) {
    if (!place) {
      this.finger = this.drop(this.finger)
      return
    }
    if (!this.finger) {
      this.finger = this.own(facade.effectManager.create(FINGER, false, null, false, FINGER_SCALE)!)
      this.finger.addTo(this, MARK_ORDER)
      this.finger.play()
    }
    this.finger.move(place.x + FINGER_TIP.x, place.y + FINGER_TIP.y)
  }
}
