import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { onClick } from '../common/onClick'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import type { MenuTarget, PlayerAction } from './playerActions'

/** An icon in the menu of another player. A click runs its action and closes the menu. */
export class PlayerMenuItem extends QVNode {
  private readonly menuIcon = this.addOwn(new QVSprite())

  /** Below `needLevel` the icon is grey, cannot be pressed, and shows the level. */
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
    else onClick(this.menuIcon, this.iconClickHandler, this)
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
    if (this.action(this.target) !== 'keepMenu') facade.tipsManager.hide()
  }
}
