import { MenuBaseIcon } from './MenuBaseIcon'

const getPath = (xianwei: number) => `sceneIcon/ui_xianweiIcon${xianwei}.png`

/** Shows the player's immortal rank (仙位). */
export class MenuXianweiIcon extends MenuBaseIcon {
  constructor() {
    super(getPath(1))
  }

  setXianwei(xianwei: number) {
    this.changeImage(getPath(xianwei))
  }
}
