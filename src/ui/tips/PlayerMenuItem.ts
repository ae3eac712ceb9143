import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import type { MenuTarget, PlayerAction } from './playerActions'

/** One icon of the player menu, which does what it shows. */
export class PlayerMenuItem extends QVNode {
  private readonly menuIcon = this.addOwn(new QVSprite())

  /** Below its level the icon is grey and says when it opens. */
  constructor(
    frame: string,
    private readonly action: PlayerAction,
    needLevel: number,
    private readonly target: MenuTarget,
  ) {
    super()
    this.setContentSize(100, 100)
    this.menuIcon.setFrame(frame)
    if (needLevel > (gameData.selfPlayerInfo?.level ?? 0)) this.lock(needLevel)
    else this.menuIcon.addListener(this, this.iconClickHandler)
  }

  override dispose() {
    facade.shaderCache.removeColor(this.menuIcon)
    super.dispose()
  }

  private lock(needLevel: number) {
    const label = this.addOwn(facade.displayFactory.newQVLabel(18), 9)
    label.text = getText('common.tabGroupTips1', needLevel)
    label.color = ColorType.red
    label.setPosition(0, -42)
    facade.shaderCache.setColor(this.menuIcon, 1)
  }

  private iconClickHandler() {
    const isWaiting = this.action(this.target)
    if (isWaiting !== true) facade.tipsManager.hide()
  }
}
