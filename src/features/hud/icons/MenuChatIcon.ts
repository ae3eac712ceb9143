import { facade } from '../../../core/roots'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { IconZOrder } from './MenuBaseIcon'
import { MenuIcon } from './MenuIcon'

const CLUB_FLAG_OFFSET = { x: 20, y: 22 }

/** Opens the chat. A flag marks unread messages of the club. */
export class MenuChatIcon extends MenuIcon {
  private clubFlag: QVSprite | null = null

  constructor() {
    super('sceneIcon/ui_chatIcon.png')
  }

  /** Shows or hides the flag. */
  setClubImg(value: boolean) {
    if (value === this.getClubImg()) return
    this.clubFlag = value ? this.addClubFlag() : this.removePart(this.clubFlag)
  }

  getClubImg() {
    return this.clubFlag !== null
  }

  private addClubFlag() {
    const flag = new QVSprite()
    flag.setFrame('flag/ui_clubChatTip.png')
    return this.addPart(flag, facade.layerManager.mainMenuContainer, IconZOrder.text, CLUB_FLAG_OFFSET)
  }
}
