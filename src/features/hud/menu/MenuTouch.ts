import { facade } from '../../../core/roots'
import type { Point } from '../../../engine/geometry'
import type { Touch, TouchListener } from '../../../engine/touch'
import type { ClickZone } from '../../../game/GameFacade'
import type { MenuBaseIcon } from '../icons/MenuBaseIcon'

/** The icons are no nodes: every touch on the menu comes here first, and then goes to a zone or to an icon. */
export class MenuTouch implements TouchListener {
  readonly swallow = true
  /** The finger that is down on one of them; others do nothing meanwhile. */
  private finger: number | null = null
  private icon: MenuBaseIcon | undefined
  private zone: ClickZone | undefined

  constructor(
    private readonly findIcon: (point: Readonly<Point>) => MenuBaseIcon | undefined,
    /** The touch goes on to what lies below the menu. */
    private readonly onMiss: () => unknown,
  ) {}

  hitOn(point: Readonly<Point>) {
    return findZone(point) !== undefined || this.findIcon(point) !== undefined
  }

  began({ id, point }: Touch) {
    const zone = findZone(point)
    const icon = zone ? undefined : this.findIcon(point)
    if (!zone && !icon) {
      this.onMiss()
      return false
    }
    if (this.finger !== null) return true
    this.finger = id
    this.zone = zone
    this.icon = icon
    icon?.showPress(true)
    return true
  }

  moved({ id, point }: Touch) {
    if (id === this.finger && this.icon) this.icon.showPress(this.icon.isMouseOver(point))
  }

  ended({ id, point }: Touch) {
    if (id !== this.finger) return
    const { icon, zone } = this
    this.letGo()
    if (icon?.isMouseOver(point)) icon.doClick()
    else if (zone && isIn(zone, point)) zone.callback()
  }

  over({ id }: Touch) {
    if (id === this.finger) this.letGo()
  }

  private letGo() {
    this.icon?.showPress(false)
    this.finger = null
    this.icon = this.zone = undefined
  }
}

function findZone(point: Readonly<Point>) {
  return Object.values(facade.clickZoneList).find(zone => isIn(zone, point))
}

function isIn({ left, right, bottom, top }: ClickZone, { x, y }: Readonly<Point>) {
  return x >= left && x <= right && y >= bottom && y <= top
}
