import { facade, gameData } from '../../../core/roots'
import { DirType, NO_DIRECTION } from '../../../data/DirType'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'

const AT_REST = 'ui_controllPadSmall.png'
const HELD = 'ui_controllPad.png'
/** The knob's way around the middle. */
const RADIUS = 90
/** Squared: nearer to the middle the player goes nowhere. */
const DEAD_ZONE = 300

/** The pad that walks: whoever holds it goes where it is pushed. */
export class VirtualJoystick extends QVNode {
  private readonly ground = this.addOwn(new QVSprite())
  private readonly knob = this.addOwn(new QVSprite())

  constructor() {
    super()
    this.ground.setFrame(AT_REST)
    this.knob.setFrame('ui_padBtn.png')
    this.ground.addListener(this, null, this.downHandler, this.upHandler, this.moveHandler)
  }

  downHandler(_sender: Node, _phase: TouchPhase, point: Readonly<Point>) {
    this.ground.setFrame(HELD)
    this.updateDirectionForTouchLocation(point)
  }

  moveHandler(_sender: Node, _phase: TouchPhase, point: Readonly<Point>) {
    this.updateDirectionForTouchLocation(point)
  }

  /** However the hold ends: a finger that left, a page that sleeps, a pad that is taken away. */
  upHandler() {
    this.ground.setFrame(AT_REST)
    facade.dispatcher.tell(EventNames.global_controllPadReset)
    this.updateDirectionForTouchLocation(this)
  }

  private updateDirectionForTouchLocation(point: Readonly<Point>) {
    const isPushed = (point.x - this.x) ** 2 + (point.y - this.y) ** 2 > DEAD_ZONE
    const angle = DirType.getRadian(this, point)
    gameData.touchWalkValue = isPushed ? DirType.getDegree(this, point) : NO_DIRECTION
    this.knob.setPosition(isPushed ? Math.cos(angle) * RADIUS : 0, isPushed ? Math.sin(angle) * RADIUS : 0)
  }
}
