import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { MenuIcon } from './MenuIcon'

/** The arrow that folds the lower row of the menu away and brings it back. */
export class MenuFoldIcon extends MenuIcon {
  constructor() {
    super('sceneIcon/ui_menuBtn.png')
    this.setFold(true)
  }

  setFold(value: boolean) {
    // The arrow is mirrored while the row is folded.
    this.picture.setScale(value ? -1 : 1)
  }

  override doClick() {
    facade.dispatcher.tell(EventNames.mainmenu_foldBtn)
  }
}
