import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import { PanelTabType } from '../../data/PanelTabType'
import type { Node } from '../../engine/Node'
import { QVImageView } from '../widgets/QVImageView'
import { QVLabel } from '../widgets/QVLabel'
import { QVSprite } from '../widgets/QVSprite'
import { ItemTipBase } from './ItemTipBase'

/** The modal tips of things that the player owns, with two buttons. Whatever is pressed, the tip closes. */
export abstract class GoodsTipBase extends ItemTipBase {
  override modeValue = 100
  protected readonly board = this.find('bg1', QVImageView)
  protected readonly closeButton = this.find('closeBtn', QVSprite)
  protected readonly firstButton = this.find('tipBtn1', QVImageView)
  protected readonly secondButton = this.find('tipBtn2', QVImageView)
  protected readonly firstCaption = this.find('btnLabel1', QVLabel)
  protected readonly secondCaption = this.find('btnLabel2', QVLabel)

  constructor() {
    super('goodsTip.ExportJson')
    for (const button of [this.closeButton, this.firstButton, this.secondButton]) {
      button.addListener(this, this.btnClickHandler)
    }
    // A touch on the board must not reach the mask below, which closes the tip.
    this.board.blockTouches()
  }

  override hideFormContainer() {
    facade.tipsManager.hide()
  }

  protected abstract pressFirst(): void
  protected abstract pressSecond(): void

  protected btnClickHandler(button: Node) {
    if (button === this.firstButton) this.pressFirst()
    else if (button === this.secondButton) this.pressSecond()
    facade.tipsManager.hide()
  }

  /** By the keys of their texts. */
  protected setCaptions(first: string, second: string) {
    this.firstCaption.text = getText(first)
    this.secondCaption.text = getText(second)
  }

  protected disable(button: QVImageView) {
    button.setFrame('btn/ui_btn1_4.png')
    button.setTouchEnabled(false)
  }

  /** The board keeps its upper edge; the buttons move down with the lower one. */
  protected growDown(growth: number) {
    const { board } = this
    board.setContentSize(board.width, board.height + growth)
    this.setContentSize(board.width, board.height)
    for (const part of [this.firstButton, this.secondButton, this.firstCaption, this.secondCaption]) {
      part.y -= growth
    }
  }

  /** The smelting pot opens at a level. */
  protected openSmelting() {
    const level = LevelType.ronglianLevel
    if ((gameData.selfPlayerInfo?.level ?? 0) < level) {
      facade.tipsManager.quickTip.show(getText('StoneGrid.text1', level))
      return
    }
    facade.layerManager.uiPanelContainer?.initTabs(PanelTabType.weaponTabGroup, PanelTabType.weaponPot)
  }
}
