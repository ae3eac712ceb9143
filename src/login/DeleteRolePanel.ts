import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { getText } from '../data/getText'
import type { Node } from '../engine/Node'
import { makeBoard } from '../ui/common/board'
import { InputLabelController } from '../ui/common/InputLabelController'
import { Alert } from '../ui/layers/Alert'
import { TouchPhase } from '../ui/widgets/TouchPhase'
import type { StartController } from './StartController'

const YES = 'btn1__1'

const GROUND_ORDER = 8
const LONGEST_TEXT = 12

/** Nothing brings a deleted role back, so the player has to type a word before one goes. */
export class DeleteRolePanel extends Alert {
  private readonly confirmWord = getText('start.loginTips6')
  private readonly field: InputLabelController

  constructor(
    private readonly _userId: number,
    private readonly controller: StartController,
  ) {
    super()
    const ground = this.addOwn(makeBoard('board/ui_board11.png', [51, 18], 210, 36), GROUND_ORDER)
    ground.setAnchorPoint(0, 1)
    ground.setPosition(26, 198)
    this.field = this.own(
      new InputLabelController({ x: 31, y: 183 }, { width: 200, height: 28 }, this, LONGEST_TEXT),
    )
    this.show(AlertKind.okOrCancel, getText('start.loginTips5', this.confirmWord))
  }

  override btnClickHandler(sender: Node, eventType: TouchPhase) {
    if (eventType !== TouchPhase.ended) return
    facade.soundManager.playSound(facade.soundManager.BTN)
    if (sender.name !== YES) this.controller.hideDeleteRolePanel()
    else if (this.field.getString() === this.confirmWord) this.deleteRole()
    else facade.tipsManager.quickTip.show(getText('start.loginTips7', this.confirmWord))
  }

  /** The server answers nothing. */
  private deleteRole() {
    const { accountInfo } = gameData
    facade.accountMessageSender.sendAccountDeleteMessage(this._userId)
    accountInfo.roleList = accountInfo.roleList.filter(({ userId }) => userId !== this._userId)
    this.controller.roleDeleted()
  }
}
