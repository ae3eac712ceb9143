import { facade } from '../../../core/roots'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { IconZOrder } from './MenuBaseIcon'
import { MenuIcon } from './MenuIcon'

/** Opens the chat. A flag marks unread messages of the club. */
export class MenuChatIcon extends MenuIcon {
  private flag: QVSprite | null = null

  constructor() {
    super('sceneIcon/ui_chatIcon.png')
  }

  setClubImg(value: boolean) {
    if (value === this.getClubImg()) return
    if (this.flag) {
      this.flag = this.removePart(this.flag)
      return
    }
    this.flag = new QVSprite()
    this.flag.setFrame('flag/ui_clubChatTip.png')
    this.addPart(this.flag, facade.layerManager.mainMenuContainer, IconZOrder.text, { x: 20, y: 22 })
  }

  getClubImg() {
    return this.flag !== null
  }
}
