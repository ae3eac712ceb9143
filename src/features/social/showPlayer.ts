import type { QVNode } from '../../ui/widgets/QVNode'
import { QVSprite } from '../../ui/widgets/QVSprite'

interface Player {
  nick: string
  career: number
  vipLevel: number
}

/** Shows a player's portrait and name in a list row, and his VIP level if he has one. */
export function showPlayer(row: QVNode, { nick, career, vipLevel }: Player) {
  row.setTexts({ nameLabel: nick, vipLevelLabel: vipLevel })
  row.reveal(vipLevel > 0, 'vipImg', 'vipLevelLabel')
  showHead(row, 'careerIcon', career)
}

/** Shows the portrait of a career in the picture `widgetName` of the layout. */
export function showHead(owner: QVNode, widgetName: string, career: number) {
  owner.find(widgetName, QVSprite).setFrame(`sceneIcon/PlayerHeadIcon2_${career}.png`)
}
