import { facade, gameData } from '../core/roots'
import { getText } from '../data/getText'
import { MemoryTester } from '../ui/common/MemoryTester'
import { onClick } from '../ui/common/onClick'
import { QVPanel } from '../ui/widgets/QVPanel'
import { QVSprite } from '../ui/widgets/QVSprite'
import { MOST_ROLES } from './RoleSummary'
import { SelectRoleItem } from './SelectRoleItem'
import type { StartController } from './StartController'

const PITCH = 128
/** Of the first place in its layer, and of the mark around it. */
const ITEM_TOP = 256
const MARK_TOP = 475

const NONE = -1
const UNKNOWN = -2

/** Where the player chooses one of his roles, or goes on to make another. */
export class SelectRolePanel extends QVPanel {
  private readonly playerImg = this.find('playerImg', QVSprite)
  private readonly selectedIcon = this.find('selectedIcon', QVSprite)
  private _itemList: SelectRoleItem[] = []
  private _selectIndex = UNKNOWN

  constructor(private readonly controller: StartController) {
    super('selectRolePanel.ExportJson')
    this.showPicture('bg', 'outPic/roleSelectBg.png')
    this.showPicture('selectedIcon', 'outPic/ui_selected.png')
    this.showPicture('enterBtn', 'outPic/loginBtn.png')
    this.setTexts({ tipsLabel: getText('start.loginTips10') })
    this.initView()
    this.onPress({ enterBtn: this.enter, backBtn: () => controller.backToLogin() })
    if (facade.useTry()) new MemoryTester(this).setP({ x: 500, y: 300 })
  }

  /** Also after a role has gone. */
  initView() {
    for (const item of this._itemList) item.dispose()
    this._itemList = []
    const { roleList } = gameData.accountInfo
    for (const role of roleList) this.addItem(new SelectRoleItem(role, this.controller))
    if (roleList.length < MOST_ROLES) this.addItem(new SelectRoleItem(undefined, this.controller))
    const highest = Math.max(0, ...roleList.map(({ level }) => level))
    // What stood at the same place was another role.
    this._selectIndex = UNKNOWN
    this.selectIndex(highest > 0 ? roleList.findIndex(({ level }) => level === highest) : NONE)
  }

  selectIndex(index: number) {
    if (index === this._selectIndex) return
    this._selectIndex = index
    const role = gameData.accountInfo.roleList[index]
    this.selectedIcon.visible = this.playerImg.visible = role !== undefined
    if (!role) return
    this.selectedIcon.y = MARK_TOP - PITCH * index
    this.showPicture('playerImg', `outPic/roleImg${role.career}.png`)
  }

  private addItem(item: SelectRoleItem) {
    const index = this._itemList.length
    item.setPosition(0, ITEM_TOP - PITCH * index)
    onClick(item, () => (item.getUserId() ? this.selectIndex(index) : this.createRole()), this)
    this._itemList.push(this.put('itemLayer', item))
  }

  private enter() {
    const userId = this._itemList[this._selectIndex]?.getUserId()
    if (userId) facade.accountMessageSender.sendSelectRole(userId)
    else this.createRole()
  }

  private createRole() {
    this.controller.showCreateRolePanel()
    this.controller.hideChoiseRolePanel()
  }
}
