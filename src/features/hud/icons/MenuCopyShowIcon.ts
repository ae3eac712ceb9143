import { MenuIcon } from './MenuIcon'

/** Says whether something beside it is shown. While it is not, the icon takes no touch. */
export class MenuCopyShowIcon extends MenuIcon {
  private isOn = true

  constructor() {
    super('sceneIcon/ui_copyShowIcon.png')
  }

  setShow(value: boolean) {
    this.isOn = value
    this.changeImage(`sceneIcon/ui_copy${value ? 'Show' : 'Hide'}Icon.png`)
  }

  override getIsOpen() {
    return this.isOn && super.getIsOpen()
  }
}
