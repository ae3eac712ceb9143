import { facade } from '../../../core/roots'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { Order } from './MenuBaseIcon'
import { MenuIcon } from './MenuIcon'

/** Opens the chat; a flag says that the club has spoken. */
export class MenuChatIcon extends MenuIcon {
  private flag: QVSprite | null = null

  constructor() {
    super('sceneIcon/ui_chatIcon.png')
  }

  setClubImg(value: boolean) {
    if (value === this.getClubImg()) return
    if (this.flag) {
      this.flag = this.detach(this.flag)
      return
    }
    this.flag = new QVSprite()
    this.flag.setFrame('flag/ui_clubChatTip.png')
    this.attach(this.flag, facade.layerManager.mainMenuContainer, Order.text, { x: 20, y: 22 })
  }

  getClubImg() {
    return this.flag !== null
  }
}
