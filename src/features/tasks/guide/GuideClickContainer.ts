import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { NewlyGuideTemplateInfo } from '../../../data/templates/NewlyGuideTemplateList'
import type { Point } from '../../../engine/geometry'
import type { BatchEffect } from '../../../render/BatchEffect'
import { makeBoard } from '../../../ui/common/board'
import { playClickSound } from '../../../ui/common/onClick'
import { showEffect } from '../../../ui/common/showEffect'
import { TopLayerOrder } from '../../../ui/layers/TopLayerOrder'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { guideActions, WAIT_STEP_TYPE } from './guideActions'

/** The window size for which the tables give the position of each button. */
const DESIGN_WINDOW_SIZE = { width: 960, height: 640 }
/** The frame and the finger are above the dark boards. */
const MARK_Z_ORDER = 10
/** The opacity of the dark boards, out of 255. */
const MASK_OPACITY = 200

const FINGER_EFFECT_ID = 14
const FINGER_SCALE = 1.4
const FINGER_TIP_OFFSET = { x: -7, y: 14 }
/** The size of the frame around a button, as a percentage of the button's size. It shrinks by a step in each tick. */
const FRAME_PERCENT = { start: 300, step: 5, end: 100 }

/** An area of the window, measured from its upper left corner. */
interface Area {
  left: number
  top: number
  width: number
  height: number
}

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
  private stepAnimations: Disposable[] = []

  constructor() {
    super()
    const { winWidth, winHeight } = gameData
    for (const mask of this.masks) mask.opacity = MASK_OPACITY
    this.frame.name = 'target'
    this.frame.setAnchorPoint(0.5, 0.5)
    this.touchCatcher.setContentSize(winWidth, winHeight)
    this.touchCatcher.addListener(this, this.backgroundClickHandler)
    this.follow(facade.dispatcher, EventNames.common_clearAllData, this.close)
    this.follow(facade.dispatcher, EventNames.global_socketClose, this.close)
  }

  /**
   * Replaces the current step. Without a connection the tutorial closes, since it would cover the question whether to
   * connect again.
   */
  showTip(id: number) {
    const step = gameData.allTemplates.newlyGuideTemplateList.getTemplate(id)
    if (!step || !facade.messageManager.isConnect()) {
      this.close()
      return
    }
    this.stopStep()
    this.step = step
    if (!this.parent) facade.layerManager.topLayer.addChild(this, TopLayerOrder.tutorial)
    const button = locateButton(step)
    this.darkenAround(button)
    if (step.callbackType === WAIT_STEP_TYPE) this.waitForNextStep(step.param[0] ?? 0)
    else this.markButton(button)
  }

  close() {
    this.stopStep()
    this.step = null
    this.pointFingerAt(null)
    this.removeFromParent(false)
  }

  private backgroundClickHandler() {
    const { step } = this
    if (!step) {
      this.close()
      return
    }
    if (step.callbackType === WAIT_STEP_TYPE) return
    playClickSound()
    guideActions[step.callbackType]?.act?.(step.param[0] ?? 0)
    // The action may have shown another step already, or closed the tutorial.
    if (this.step === step) this.showNextStep()
  }

  /** Shows no finger and no frame until the next step begins. */
  private waitForNextStep(milliseconds: number) {
    const frames = Math.max(1, Math.ceil((milliseconds * 60) / 1000))
    this.frame.visible = false
    this.pointFingerAt(null)
    this.stepAnimations.push(this.afterFrames(frames, this.showNextStep))
  }

  /** Points at the button, and draws a frame around it unless its size is 0. */
  private markButton(button: Area) {
    const middle = {
      x: button.left + button.width / 2,
      y: gameData.winHeight - button.top - button.height / 2,
    }
    this.frame.visible = hasSize(button)
    if (this.frame.visible) this.shrinkFrame(middle, button)
    this.pointFingerAt(middle)
  }

  private showNextStep() {
    const nextId = this.step?.nextId ?? 0
    if (nextId > 0) this.showTip(nextId)
    else this.close()
  }

  private stopStep() {
    for (const each of this.stepAnimations) this.drop(each)
    this.stepAnimations = []
  }

  /**
   * Darkens the window except for the button. The boards are placed edge to edge, since overlapping boards would show a
   * darker line.
   */
  private darkenAround(button: Area) {
    const { winWidth, winHeight } = gameData
    const { left, top, width, height } = button
    const right = left + width
    const bottom = top + height
    const areas: readonly Area[] = [
      { left: 0, top: 0, width: winWidth, height: top },
      { left: 0, top, width: left, height },
      { left: 0, top: bottom, width: winWidth, height: winHeight - bottom },
      { left: right, top, width: winWidth - right, height },
    ]
    this.masks.forEach((mask, i) => {
      const area = areas[i]!
      mask.visible = hasSize(button)
      mask.setPosition(area.left, winHeight - area.top - area.height)
      mask.setContentSize(Math.max(0, area.width), Math.max(0, area.height))
    })
  }

  private shrinkFrame({ x, y }: Readonly<Point>, { width, height }: Area) {
    const setSize = (percent: number) => {
      this.frame.setContentSize((width * percent) / 100, (height * percent) / 100)
    }
    let percent = FRAME_PERCENT.start
    this.frame.setPosition(x, y)
    setSize(percent)
    const shrinking = this.eachFrame(() => {
      percent -= FRAME_PERCENT.step
      if (percent > FRAME_PERCENT.end) setSize(percent)
      else this.drop(shrinking)
    })
    this.stepAnimations.push(shrinking)
  }

  private pointFingerAt(place: Readonly<Point> | null) {
    if (!place) {
      this.finger = this.drop(this.finger)
      return
    }
    this.finger ??= showEffect(this, this, FINGER_EFFECT_ID, { scale: FINGER_SCALE, zOrder: MARK_Z_ORDER })
    this.finger?.move(place.x + FINGER_TIP_OFFSET.x, place.y + FINGER_TIP_OFFSET.y)
  }
}

/** Where the step's button stands in this window. The tables give its position for the design size. */
function locateButton({ x, y, w, h, callbackType }: NewlyGuideTemplateInfo): Area {
  const extraWidth = gameData.winWidth - DESIGN_WINDOW_SIZE.width
  const extraHeight = gameData.winHeight - DESIGN_WINDOW_SIZE.height
  const offsetShare = getShareOfExtraSpace(callbackType)
  return { left: x + extraWidth * offsetShare, top: y + extraHeight * offsetShare, width: w, height: h }
}

/** How far a button moves in a larger window, as a share of the extra space. */
function getShareOfExtraSpace(callbackType: number) {
  const corner = guideActions[callbackType]?.corner
  if (corner === 'topLeft') return 0
  return corner === 'bottomRight' ? 1 : 0.5
}

function hasSize({ width, height }: Area) {
  return width + height > 0
}
