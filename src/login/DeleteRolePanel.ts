import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { getText } from '../data/getText'
import type { Node } from '../engine/Node'
import { makeBoard } from '../ui/common/board'
import { InputLabelController } from '../ui/common/InputLabelController'
import { Alert } from '../ui/layers/Alert'
import { TouchPhase } from '../ui/widgets/TouchPhase'
import type { StartController } from './StartController'

const OK_BUTTON = 'btn1__1'

const FIELD_BOARD_Z_ORDER = 8
const MAX_INPUT_LENGTH = 12

/** Asks the player to type a word before it deletes a role, since that cannot be undone. */
export class DeleteRolePanel extends Alert {
  private readonly confirmWord = getText('start.loginTips6')
  private readonly field: InputLabelController

  constructor(
    private readonly _userId: number,
    private readonly controller: StartController,
  ) {
    super()
    const fieldBoard = this.addOwn(makeBoard('board/ui_board11.png', 210, 36), FIELD_BOARD_Z_ORDER)
    fieldBoard.setAnchorPoint(0, 1)
    fieldBoard.setPosition(26, 198)
    this.field = this.own(
      new InputLabelController({ x: 31, y: 183 }, { width: 200, height: 28 }, this, MAX_INPUT_LENGTH),
    )
    this.show(AlertKind.okOrCancel, getText('start.loginTips5', this.confirmWord))
  }

  override btnClickHandler(sender: Node, eventType: TouchPhase) {
    if (eventType !== TouchPhase.ended) return
    if (sender.name !== OK_BUTTON) this.controller.hideDeleteRolePanel()
    else if (this.field.getString() === this.confirmWord) this.deleteRole()
    else facade.tipsManager.quickTip.show(getText('start.loginTips7', this.confirmWord))
  }

  /** The server sends no answer, so the role is removed from the list at once. */
  private deleteRole() {
    const { accountInfo } = gameData
    facade.accountMessageSender.sendAccountDeleteMessage(this._userId)
    accountInfo.roleList = accountInfo.roleList.filter(({ userId }) => userId !== this._userId)
    this.controller.roleDeleted()
  }
}
