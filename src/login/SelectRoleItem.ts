import { NameType } from '../data/NameType'
import { onClick } from '../ui/common/onClick'
import { QVLabel } from '../ui/widgets/QVLabel'
import { QVNode } from '../ui/widgets/QVNode'
import { QVSprite } from '../ui/widgets/QVSprite'
import { type RoleSummary, UNDELETABLE_FROM_LEVEL } from './RoleSummary'
import type { StartController } from './StartController'

/** A row of the role selection: a role of the account, or the invitation to create one. */
export class SelectRoleItem extends QVNode {
  constructor(
    private readonly _roleInfo: RoleSummary | undefined,
    controller: StartController,
  ) {
    super('selectRoleItem.ExportJson')
    const roleLayer = this.find('roleLayer')
    this.find('createLabel').visible = !_roleInfo
    roleLayer.visible = _roleInfo !== undefined
    if (!_roleInfo) return
    const { nickName, level, xianwei, career, userId } = _roleInfo
    this.find('nickLabel', QVLabel, roleLayer).text = nickName
    this.find('levelLabel', QVLabel, roleLayer).text = String(level)
    this.find('xianweiLabel', QVLabel, roleLayer).text = NameType.getXianweiName(xianwei)
    this.find('careerIcon', QVSprite, roleLayer).setFrame(`sceneIcon/PlayerHeadIcon2_${career}.png`)
    const deleteButton = this.find('delBtn', QVSprite, roleLayer)
    deleteButton.visible = level < UNDELETABLE_FROM_LEVEL
    onClick(deleteButton, () => controller.showDeleteRolePanel(userId), this)
  }

  getUserId() {
    return this._roleInfo?.userId
  }
}
