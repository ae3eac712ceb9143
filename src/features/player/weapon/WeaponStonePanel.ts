import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClick } from '../../../ui/common/onClick'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { EquipPanel } from './EquipPanel'
import { StoneEquipTabButton } from './StoneEquipTabButton'
import { StoneGrid } from './StoneGrid'

const PLACES = [1, 2, 3]

/** Raises the gems that belong to each place of the equipment. */
export class WeaponStonePanel extends EquipPanel<StoneEquipTabButton> {
  private readonly cells = PLACES.map(place => this.makeCell(place))
  private cell: StoneGrid | null = null

  constructor() {
    super('weaponStonePanel.ExportJson', 'outPic/strength_bg1.png', StoneEquipTabButton)
    this.onPress({ upBtn: this.raise })
    this.follow(gameData.furnaceInfo, EventNames.weapon_stoneInfoUpdate, () => this.updateView())
    // It opens slots.
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, () => this.updateView())
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.showMaterials)
    this.selectFirst()
  }

  private makeCell(place: number) {
    const cell = this.put(`stonePanel${place}`, new StoneGrid())
    onClick(cell, () => this.choose(cell), this)
    return cell
  }

  protected updateView(isNew = false) {
    const item = this.selected?.getItemInfo()
    if (!item) return
    this.currentCell.setItemInfo(item)
    const categoryId = item.template?.categoryId ?? 0
    const row = gameData.allTemplates.baoShiEquipTemplateList.getTemplateInfoByType(categoryId)
    const used = this.cells.filter((cell, i) => {
      const slot = row?.baoshiList[i]
      cell.visible = slot !== undefined
      if (slot) cell.setInfo(categoryId, slot)
      return cell.visible
    })
    const fight = used.reduce((sum, cell) => sum + cell.getFight(), 0)
    this.roll('combatLabel', fight, isNew)
    const former = this.cell && used.includes(this.cell) ? this.cell : undefined
    const raisable = former?.checkUpgrad() ? former : used.find(cell => cell.checkUpgrad())
    this.setSelectItem(raisable ?? former ?? used[0] ?? null)
  }

  private choose(cell: StoneGrid) {
    console.log('选择宝石', this.cells.indexOf(cell))
    if (cell.checkIsOpen()) this.setSelectItem(cell)
    else facade.tipsManager.quickTip.show('该宝石未解锁')
  }

  private setSelectItem(cell: StoneGrid | null) {
    this.cell?.setSelect(false)
    this.cell = cell
    cell?.setSelect(true)
    this.showMaterials()
  }

  /** Those that the player has. */
  private showMaterials() {
    const { itemInfoList } = gameData
    const held = (this.cell?.getNextTemplate()?.itemList ?? [])
      .map(id => [id, itemInfoList.getCountByTempId(id)])
      .filter(([, count = 0]) => count > 0)
    PLACES.forEach((place, i) => {
      showItem(this, `materialCell${place}`, held[i])
    })
  }

  private raise() {
    console.log('点击升级宝石')
    const { cell } = this
    if (!cell) {
      console.log('没选择升级宝石')
      return
    }
    const { quickTip } = facade.tipsManager
    const materials = cell.getUpLevelList()
    if (!cell.getNextTemplate()) quickTip.show('该宝石已满级')
    else if (!cell.checkIsOpen()) quickTip.show('该宝石未解锁')
    else if (materials.length === 0) quickTip.show('材料不足')
    else {
      const send = () =>
        facade.weaponMessageSender.sendStoneUp(cell.getEuipType(), cell.getStoneType(), materials)
      sendOnce(this, {
        what: `gem ${cell.getEuipType()} ${cell.getStoneType()}`,
        send,
        button: 'upBtn',
      })
    }
  }
}
