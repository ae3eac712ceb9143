import { MenuIcon } from './MenuIcon'

/**
 * An icon that shows with its picture whether a view is open or hidden. While the view is hidden, the icon takes no
 * touches.
 */
export class MenuCopyShowIcon extends MenuIcon {
  private isViewShown = true

  constructor() {
    super('sceneIcon/ui_copyShowIcon.png')
  }

  setShow(value: boolean) {
    this.isViewShown = value
    this.changeImage(value ? 'sceneIcon/ui_copyShowIcon.png' : 'sceneIcon/ui_copyHideIcon.png')
  }

  override getIsOpen() {
    return this.isViewShown && super.getIsOpen()
  }
}
