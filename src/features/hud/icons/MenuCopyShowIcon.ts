import { MenuIcon } from './MenuIcon'

/** Shows whether the view beside it is open. While that is closed, the icon takes no touches. */
export class MenuCopyShowIcon extends MenuIcon {
  private isViewShown = true

  constructor() {
    super('sceneIcon/ui_copyShowIcon.png')
  }

  setShow(value: boolean) {
    this.isViewShown = value
    this.changeImage(`sceneIcon/ui_copy${value ? 'Show' : 'Hide'}Icon.png`)
  }

  override getIsOpen() {
    return this.isViewShown && super.getIsOpen()
  }
}
