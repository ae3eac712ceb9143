import { MenuIcon } from './MenuIcon'

/** An icon whose picture tells whether a view is visible. While the view is hidden, the icon cannot be pressed. */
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
