import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { HomeFriendInfo } from '../HomeFriendInfo'

/** A friend in the drawer, with icons for what can be done in his garden. */
export class HomeFriendItemView extends QVNode {
  constructor(private friendHomeInfo: HomeFriendInfo) {
    super('homeFriendItem.ExportJson')
  }

  getFriendHomeInfo() {
    return this.friendHomeInfo
  }

  show(home: HomeFriendInfo) {
    this.friendHomeInfo = home
    this.setTexts({ rankLabel: home.homeLevel, nickLabel: home.nick })
    this.find('careerIcon', QVSprite).setFrame(`sceneIcon/PlayerHeadIcon2_${home.career}.png`)
    this.reveal(home.getCanSteal(), 'flagImg1')
    this.reveal(home.getCanWater(), 'flagImg2')
    this.reveal(home.getCanFeed(), 'flagImg3')
  }
}
