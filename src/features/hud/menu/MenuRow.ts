import type { Point, Rect } from '../../../engine/geometry'
import type { MenuBaseIcon } from '../icons/MenuBaseIcon'

/** Returns the position of an icon. `index` counts the visible icons before it, `count` all icons of the row. */
type GetPosition = (index: number, count: number) => Readonly<Point>

/** A row of icons. It positions them and decides which of them are drawn. */
export class MenuRow {
  private readonly icons: MenuBaseIcon[] = []
  private isShown = true
  /** The areas of the screen that panels cover. */
  private coveredAreas: readonly Rect[] = []

  constructor(
    private readonly getPosition: GetPosition,
    private readonly options: { isSorted?: boolean } = {},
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
    for (const icon of this.icons) this.updateIcon(icon)
  }

  /** Hides the icons that one of the boxes overlaps. */
  hideCoveredIcons(coveredAreas: readonly Rect[]) {
    this.coveredAreas = coveredAreas
    for (const icon of this.icons) icon.hideIfCovered(coveredAreas)
  }

  /** Moves the visible icons to their places, and shows or hides each icon. */
  update() {
    if (this.options.isSorted) this.icons.sort((one, other) => one.index - other.index)
    let visibleIndex = 0
    for (const icon of this.icons) {
      if (icon.getVisible()) {
        const { x, y } = this.getPosition(visibleIndex++, this.icons.length)
        icon.move(x, y)
        icon.hideIfCovered(this.coveredAreas)
      }
      this.updateIcon(icon)
    }
  }

  dispose() {
    for (const icon of this.icons.splice(0)) icon.dispose()
  }

  private updateIcon(icon: MenuBaseIcon) {
    if (this.isShown && !icon.isPlaceholder) icon.showIcon()
    else icon.hideIcon()
  }
}
