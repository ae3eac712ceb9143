import { MenuIcon } from './MenuIcon'

/** An icon whose picture tells whether a view is open. While the view is hidden, the icon takes no touches. */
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
