import { facade, gameData } from '../../../core/roots'
import { DirType, NO_DIRECTION } from '../../../data/DirType'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'

const IDLE_FRAME = 'ui_controllPadSmall.png'
const HELD_FRAME = 'ui_controllPad.png'
/** Distance of the pushed knob from the centre. */
const KNOB_RADIUS = 90
/** Squared distance from the centre up to which a push does not move the player. */
const DEAD_ZONE_SQUARED = 300

/** The joystick on the screen. While it is held, the player walks in the direction in which it is pushed. */
export class VirtualJoystick extends QVNode {
  private readonly base = this.addOwn(new QVSprite())
  private readonly knob = this.addOwn(new QVSprite())

  constructor() {
    super()
    this.base.setFrame(IDLE_FRAME)
    this.knob.setFrame('ui_padBtn.png')
    this.base.addListener(this, null, this.downHandler, this.upHandler, this.moveHandler)
  }

  downHandler(_sender: Node, _phase: TouchPhase, point: Readonly<Point>) {
    this.base.setFrame(HELD_FRAME)
    this.updateDirectionForTouchLocation(point)
  }

  moveHandler(_sender: Node, _phase: TouchPhase, point: Readonly<Point>) {
    this.updateDirectionForTouchLocation(point)
  }

  /** Also called when the touch is cancelled, for example because the joystick is hidden. */
  upHandler() {
    this.base.setFrame(IDLE_FRAME)
    facade.dispatcher.tell(EventNames.global_controllPadReset)
    this.stopWalking()
  }

  private updateDirectionForTouchLocation(point: Readonly<Point>) {
    const isPushed = (point.x - this.x) ** 2 + (point.y - this.y) ** 2 > DEAD_ZONE_SQUARED
    if (!isPushed) {
      this.stopWalking()
      return
    }
    const angle = DirType.getRadian(this, point)
    gameData.touchWalkValue = DirType.getDegree(this, point)
    this.knob.setPosition(Math.cos(angle) * KNOB_RADIUS, Math.sin(angle) * KNOB_RADIUS)
  }

  private stopWalking() {
    gameData.touchWalkValue = NO_DIRECTION
    this.knob.setPosition(0, 0)
  }
}
