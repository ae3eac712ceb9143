import { facade } from '../../../core/roots'
import type { Point } from '../../../engine/geometry'
import type { Touch, TouchListener } from '../../../engine/touch'
import type { ClickZone } from '../../../game/GameFacade'
import type { MenuBaseIcon } from '../icons/MenuBaseIcon'

/**
 * Receives all touches on the menu, since the icons are not nodes and cannot listen themselves. A touch goes to one of
 * the click zones of `facade` if it hits one, otherwise to an icon.
 */
export class MenuTouch implements TouchListener {
  readonly swallow = true
  /** The finger that presses a zone or an icon. Other fingers press nothing meanwhile. */
  private finger: number | null = null
  private icon: MenuBaseIcon | undefined
  private zone: ClickZone | undefined
  /** What the latest touch hit. */
  private lastTarget: MenuBaseIcon | ClickZone | undefined

  constructor(
    private readonly findIcon: (point: Readonly<Point>) => MenuBaseIcon | undefined,
    /** Called for a touch that hits neither a zone nor an icon. The map below the menu receives that touch, too. */
    private readonly onTouchBeside: () => unknown,
  ) {}

  hitOn(point: Readonly<Point>) {
    return findZone(point) !== undefined || this.findIcon(point) !== undefined
  }

  began({ id, point, firstTapTakers }: Touch) {
    const zone = findZone(point)
    const icon = zone ? undefined : this.findIcon(point)
    const target = zone ?? icon
    const isQuickTap = firstTapTakers !== null
    const isRepeated = isQuickTap && target === this.lastTarget
    this.lastTarget = target
    if (!zone && !icon) {
      this.onTouchBeside()
      return false
    }
    // The second tap of a double tap would undo the first one where that has switched something on.
    if (this.finger !== null || isRepeated) return true
    this.finger = id
    this.zone = zone
    this.icon = icon
    icon?.setPressed(true)
    return true
  }

  moved({ id, point }: Touch) {
    if (id === this.finger && this.icon) this.icon.setPressed(this.icon.isMouseOver(point))
  }

  ended({ id, point }: Touch) {
    if (id !== this.finger) return
    const { icon, zone } = this
    this.release()
    if (icon?.isMouseOver(point)) icon.doClick()
    else if (zone && isInside(zone, point)) zone.callback()
  }

  finished({ id }: Touch) {
    if (id === this.finger) this.release()
  }

  private release() {
    this.icon?.setPressed(false)
    this.finger = null
    this.icon = this.zone = undefined
  }
}

function findZone(point: Readonly<Point>) {
  return Object.values(facade.clickZoneList).find(zone => isInside(zone, point))
}

function isInside({ left, right, bottom, top }: ClickZone, { x, y }: Readonly<Point>) {
  return x >= left && x <= right && y >= bottom && y <= top
}
