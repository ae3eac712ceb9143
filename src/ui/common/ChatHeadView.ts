import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import type { Color, Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { BasePlayerInfo } from '../../features/player/BasePlayerInfo'
import { PlayerMenuType } from '../tips/PlayerMenuTip'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import type { TouchPhase } from '../widgets/TouchPhase'
import { onClickInList } from './onClick'
import { getPlayerTag } from './playerTag'

const HEAD_SCALE = 0.85
// The player's own portrait stands at the right edge of the row, and all others at the left edge.
const OWN_PORTRAIT = { frameX: -37, headX: -39 }
const OTHERS_PORTRAIT = { frameX: 37, headX: 35 }
// The position of the sender's name, above the speech bubble
const NAME_X = 90
const NAME_Y = -13

/** The sender of a chat message: portrait, career icon, VIP tag and name. The player himself has only a portrait. */
export class ChatHeadView extends QVNode {
  private playerInfo: BasePlayerInfo | null = null

  setPlayerInfo(playerInfo: BasePlayerInfo | null | undefined) {
    if (!playerInfo?.nick) {
      this.setSystemInfo()
      return
    }
    this.playerInfo = playerInfo
    const { userId, career, nick } = playerInfo
    if (userId === gameData.selfPlayerInfo?.userId) {
      this.addHead(career, OWN_PORTRAIT)
      return
    }
    const frame = this.addHead(career, OTHERS_PORTRAIT)
    onClickInList(frame, this.headClickHandler, this)
    this.addPicture(`icon/ui_careerIcon${career}.png`, 80, NAME_Y).setScale(0.8)
    const tag = getPlayerTag(playerInfo)
    const tagWidth = tag ? this.addText(tag, ColorType.orange, NAME_X).width + 4 : 0
    this.addText(nick, ColorType.green, NAME_X + tagWidth)
  }

  setSystemInfo() {
    this.addPicture('icon/ui_welfareIcon7.png', 36, -37)
    this.addText('系统', ColorType.green, NAME_X)
  }

  /** Adds the portrait in its frame, and returns the frame, which receives the touches. */
  private addHead(career: number, { frameX, headX }: typeof OTHERS_PORTRAIT) {
    const frame = this.addPicture('cell/ui_cell2.png', frameX, -37)
    const head = this.addPicture(`sceneIcon/PlayerHeadIcon2_${career}.png`, headX, -27)
    for (const part of [frame, head]) part.setScale(HEAD_SCALE)
    return frame
  }

  private headClickHandler(_frame: Node, _phase: TouchPhase, point: Readonly<Point>) {
    facade.tipsManager.showPlayerMenuTip(PlayerMenuType.stranger, this.playerInfo, point)
  }

  private addPicture(frame: string, x: number, y: number) {
    const picture = this.addOwn(new QVSprite())
    picture.setFrame(frame)
    picture.setPosition(x, y)
    return picture
  }

  private addText(text: string, color: Readonly<Color>, x: number) {
    const label = this.addOwn(facade.displayFactory.newQVLabel(18))
    label.text = text
    label.color = color
    label.setAnchorPoint(0, 0.5)
    label.setPosition(x, NAME_Y)
    return label
  }
}
