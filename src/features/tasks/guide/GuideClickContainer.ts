import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { NewlyGuideTemplateInfo } from '../../../data/templates/NewlyGuideTemplateList'
import type { BatchEffect } from '../../../render/BatchEffect'
import { makeBoard } from '../../../ui/common/board'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { guideActions, WAIT } from './guideActions'

/** The window size for which the tables give the position of each button. */
const DESIGN_SIZE = { width: 960, height: 640 }
/** Above panels, tips and notices. */
const Z_ORDER = 99
/** The frame and the finger are above the dark boards. */
const MARK_Z_ORDER = 10
const DARKNESS = 200

const FINGER_EFFECT = 14
const FINGER_SCALE = 1.4
const FINGER_TIP = { x: -7, y: 14 }
/**
 * The frame shrinks by one unit per frame. A unit is a twentieth of the button's size, so it starts at three times
 * that.
 */
const SHRINKING = { from: 60, to: 20, unit: 0.05 }

/**
 * The tutorial, which shows the player step by step which button to press. It points at the button with a finger,
 * darkens everything else and catches all touches: a touch anywhere does what the button would do.
 */
export class GuideClickContainer extends QVNode {
  private readonly touchCatcher = this.addOwn(makeBoard('board/ui_alphaBoard.png', 1, 1))
  /** Dark boards above, left of, below and right of the button. */
  private readonly masks = [0, 1, 2, 3].map(() => this.addOwn(makeBoard('board/ui_blackBoard.png', 1, 1)))
  private readonly frame = this.addOwn(makeBoard('board/ui_board15.png', 1, 1), MARK_Z_ORDER)
  private finger: BatchEffect | null = null
  private step: NewlyGuideTemplateInfo | null = null
  /** The timer and the frame's animation of the current step. */
  private running: Disposable[] = []

  constructor() {
    super()
    const { winWidth, winHeight } = gameData
    for (const mask of this.masks) mask.opacity = DARKNESS
    this.frame.name = 'target'
    this.frame.setAnchorPoint(0.5, 0.5)
    this.touchCatcher.setContentSize(winWidth, winHeight)
    this.touchCatcher.addListener(this, this.backgroundClickHandler)
    this.follow(facade.dispatcher, EventNames.common_clearAllData, this.close)
    this.follow(facade.dispatcher, EventNames.global_socketClose, this.close)
  }

  /** Replaces the current step. Without a connection it closes, since it would cover the reconnect question. */
  showTip(id: number) {
    const step = gameData.allTemplates.newlyGuideTemplateList.getTemplate(id)
    if (!step || !facade.messageManager.isConnect()) return this.close()
    this.stop()
    this.step = step
    const { x, y, w, h, callbackType, param } = step
    const left = x + this.getOffset(callbackType, gameData.winWidth - DESIGN_SIZE.width)
    const top = y + this.getOffset(callbackType, gameData.winHeight - DESIGN_SIZE.height)
    const middle = { x: left + w / 2, y: gameData.winHeight - top - h / 2 }
    const isWaiting = callbackType === WAIT
    this.darken(left, top, w, h)
    this.frame.visible = !isWaiting && w + h > 0
    if (this.frame.visible) this.shrinkFrame(middle, w, h)
    this.pointAt(isWaiting ? null : middle)
    if (!this.parent) facade.layerManager.topLayer.addChild(this, Z_ORDER)
    if (isWaiting) this.showNextAfter(param[0] ?? 0)
  }

  close() {
    this.stop()
    this.step = null
    this.pointAt(null)
    this.removeFromParent(false)
  }

  private backgroundClickHandler() {
    const { step } = this
    if (!step) return this.close()
    if (step.callbackType === WAIT) return
    guideActions[step.callbackType]?.act?.(step.param[0] ?? 0)
    // The action may have shown another step already, or closed the tutorial.
    if (this.step === step) this.showNext()
  }

  private showNextAfter(milliseconds: number) {
    const frames = Math.max(1, Math.ceil((milliseconds * 60) / 1000))
    this.running.push(this.afterFrames(frames, this.showNext))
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

  /** How far a button has moved in a window that is larger than the design size by `extraSpace`. */
  private getOffset(callbackType: number, extraSpace: number) {
    const corner = guideActions[callbackType]?.corner
    if (corner === 'topLeft') return 0
    return corner === 'bottomRight' ? extraSpace : extraSpace / 2
  }

  /** Places the dark boards edge to edge, since overlapping boards would show a darker line. */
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
    let units = SHRINKING.from
    const resize = () => {
      this.frame.setContentSize(width * units * SHRINKING.unit, height * units * SHRINKING.unit)
    }
    this.frame.setPosition(x, y)
    resize()
    const shrinking = this.eachFrame(() => {
      if (--units <= SHRINKING.to) this.drop(shrinking)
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
      this.finger = this.own(facade.effectManager.create(FINGER_EFFECT, false, null, false, FINGER_SCALE)!)
      this.finger.addTo(this, MARK_Z_ORDER)
      this.finger.play()
    }
    this.finger.move(place.x + FINGER_TIP.x, place.y + FINGER_TIP.y)
  }
}
