import { MenuBaseIcon } from './MenuBaseIcon'

const getPath = (xianwei: number) => `sceneIcon/ui_xianweiIcon${xianwei}.png`

/** The player's immortal rank. */
export class MenuXianweiIcon extends MenuBaseIcon {
  constructor() {
    super(getPath(1))
  }

  setXianwei(xianwei: number) {
    this.changeImage(getPath(xianwei))
  }
}
