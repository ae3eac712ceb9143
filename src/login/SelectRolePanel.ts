import { facade, gameData } from '../core/roots'
import { getText } from '../data/getText'
import { MemoryTester } from '../ui/common/MemoryTester'
import { onClick } from '../ui/common/onClick'
import { QVPanel } from '../ui/widgets/QVPanel'
import { QVSprite } from '../ui/widgets/QVSprite'
import { MAX_ROLES, type RoleSummary } from './RoleSummary'
import { SelectRoleItem } from './SelectRoleItem'
import type { StartController } from './StartController'

const ROW_HEIGHT = 128
// The y positions of the first row and of the frame that marks it as selected. Rows and frame have different parents.
const FIRST_ITEM_Y = 256
const FIRST_SELECTION_Y = 475

const NO_ROLE = -1
const NOT_SELECTED_YET = -2

/** The screen where the player chooses one of his roles or creates a new one. */
export class SelectRolePanel extends QVPanel {
  private readonly playerImg = this.find('playerImg', QVSprite)
  private readonly selectedIcon = this.find('selectedIcon', QVSprite)
  private _itemList: SelectRoleItem[] = []
  private _selectIndex = NOT_SELECTED_YET

  constructor(private readonly controller: StartController) {
    super('selectRolePanel.ExportJson')
    this.showPicture('bg', 'outPic/roleSelectBg.png')
    this.showPicture('selectedIcon', 'outPic/ui_selected.png')
    this.showPicture('enterBtn', 'outPic/loginBtn.png')
    this.setTexts({ tipsLabel: getText('start.loginTips10') })
    this.initView()
    this.onPress({ enterBtn: this.enterWithSelectedRole, backBtn: () => controller.backToLogin() })
    if (facade.useTry()) new MemoryTester(this).setP({ x: 500, y: 300 })
  }

  /** Lists the roles anew. Also called after a role was deleted. */
  initView() {
    for (const item of this._itemList) item.dispose()
    this._itemList = []
    const { roleList } = gameData.accountInfo
    for (const role of roleList) this.addItem(new SelectRoleItem(role, this.controller))
    if (roleList.length < MAX_ROLES) this.addItem(new SelectRoleItem(undefined, this.controller))
    // The same row may now contain another role, so it has to be selected again.
    this._selectIndex = NOT_SELECTED_YET
    this.selectIndex(findHighestRole(roleList))
  }

  selectIndex(index: number) {
    if (index === this._selectIndex) return
    this._selectIndex = index
    const role = gameData.accountInfo.roleList[index]
    this.selectedIcon.visible = this.playerImg.visible = role !== undefined
    if (!role) return
    this.selectedIcon.y = FIRST_SELECTION_Y - ROW_HEIGHT * index
    this.showPicture('playerImg', `outPic/roleImg${role.career}.png`)
  }

  private addItem(item: SelectRoleItem) {
    const index = this._itemList.length
    item.setPosition(0, FIRST_ITEM_Y - ROW_HEIGHT * index)
    onClick(item, () => (item.getUserId() ? this.selectIndex(index) : this.createRole()), this)
    this._itemList.push(this.put('itemLayer', item))
  }

  private enterWithSelectedRole() {
    const userId = this._itemList[this._selectIndex]?.getUserId()
    if (userId) facade.accountMessageSender.sendSelectRole(userId)
    else this.createRole()
  }

  private createRole() {
    this.controller.showCreateRolePanel()
    this.controller.hideChoiseRolePanel()
  }
}

/** The index of the role with the highest level, or `NO_ROLE`. */
function findHighestRole(roles: readonly RoleSummary[]) {
  const highestLevel = Math.max(0, ...roles.map(({ level }) => level))
  return highestLevel === 0 ? NO_ROLE : roles.findIndex(({ level }) => level === highestLevel)
}
