import type { Point, Rect } from '../../../engine/geometry'
import type { MenuBaseIcon } from '../icons/MenuBaseIcon'

/** Where the icon stands that is the so-manieth of those that take a place, in a row of so many icons. */
type Places = (index: number, count: number) => Readonly<Point>

/** Icons side by side. The row alone decides which of them are drawn. */
export class MenuRow {
  private readonly icons: MenuBaseIcon[] = []
  private isShown = true
  private covers: readonly Rect[] = []

  constructor(
    private readonly places: Places,
    private readonly isSorted = false,
  ) {}

  get list(): readonly MenuBaseIcon[] {
    return this.icons
  }

  add(icon: MenuBaseIcon) {
    this.icons.push(icon)
    this.update()
  }

  remove(icon: MenuBaseIcon) {
    const index = this.icons.indexOf(icon)
    if (index < 0) return
    this.icons.splice(index, 1)
    this.update()
  }

  show(isShown: boolean) {
    if (isShown === this.isShown) return
    this.isShown = isShown
    for (const icon of this.icons) this.draw(icon)
  }

  /** What lies on the menu. */
  hideBelow(covers: readonly Rect[]) {
    this.covers = covers
    for (const icon of this.icons) icon.hideBelow(covers)
  }

  /** Places all that are there. */
  update() {
    if (this.isSorted) this.icons.sort((one, other) => one.index - other.index)
    let taken = 0
    for (const icon of this.icons) {
      if (icon.getVisible()) {
        const { x, y } = this.places(taken++, this.icons.length)
        icon.move(x, y)
        icon.hideBelow(this.covers)
      }
      this.draw(icon)
    }
  }

  dispose() {
    for (const icon of this.icons.splice(0)) icon.dispose()
  }

  private draw(icon: MenuBaseIcon) {
    if (this.isShown && !icon.isBarred) icon.showIcon()
    else icon.hideIcon()
  }
}
