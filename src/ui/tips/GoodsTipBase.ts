import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import { PanelTabType } from '../../data/PanelTabType'
import type { Node } from '../../engine/Node'
import { onClick } from '../common/onClick'
import { QVImageView } from '../widgets/QVImageView'
import { QVLabel } from '../widgets/QVLabel'
import { QVSprite } from '../widgets/QVSprite'
import { ItemTipBase } from './ItemTipBase'

/** The text keys for the captions of the two buttons. */
export const Caption = {
  equip: 'itemTip.btnLabel1',
  takeOff: 'itemTip.btnLabel2',
  smelt: 'itemTip.btnLabel3',
  sell: 'itemTip.btnLabel4',
  discard: 'itemTip.btnLabel5',
  reRoll: 'itemTip.btnLabel6',
  use: 'itemTip.btnLabel7',
  strengthen: 'itemTip.btnLabel8',
} as const

/** The base of the modal tips for the player's items, with two buttons. Every button also closes the tip. */
export abstract class GoodsTipBase extends ItemTipBase {
  /** The opacity of the black mask below the tip, out of 255. */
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
      onClick(button, this.btnClickHandler, this)
    }
    // Touches that reach the mask below close the tip.
    this.board.blockTouches()
  }

  /** Closes the tip after a touch outside of it. */
  override hideFormContainer() {
    facade.tipsManager.hide()
  }

  protected abstract pressFirstButton(): void
  protected abstract pressSecondButton(): void

  protected btnClickHandler(button: Node) {
    if (button === this.firstButton) this.pressFirstButton()
    else if (button === this.secondButton) this.pressSecondButton()
    facade.tipsManager.hide()
  }

  protected setCaptions(first: string, second: string) {
    this.firstCaption.text = getText(first)
    this.secondCaption.text = getText(second)
  }

  protected disable(button: QVImageView) {
    button.setFrame('btn/ui_btn1_4.png')
    button.setTouchEnabled(false)
  }

  /** Makes the tip higher. The upper edge keeps its position, and the buttons move down with the lower edge. */
  protected growDown(growth: number) {
    const { board } = this
    board.setContentSize(board.width, board.height + growth)
    this.setContentSize(board.width, board.height)
    for (const part of [this.firstButton, this.secondButton, this.firstCaption, this.secondCaption]) {
      part.y -= growth
    }
  }

  /** Opens the furnace (熔炉), in which equipment is smelted, if the player has reached its level. */
  protected openFurnace() {
    const level = LevelType.ronglianLevel
    if ((gameData.selfPlayerInfo?.level ?? 0) < level) {
      facade.tipsManager.quickTip.show(getText('StoneGrid.text1', level))
      return
    }
    facade.layerManager.uiPanelContainer?.initTabs(PanelTabType.weaponTabGroup, PanelTabType.weaponPot)
  }
}
