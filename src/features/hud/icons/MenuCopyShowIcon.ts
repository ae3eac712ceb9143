import { MenuIcon } from './MenuIcon'

/** An icon with one picture while a view is shown, and another while it is hidden. Then the icon takes no touches. */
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
