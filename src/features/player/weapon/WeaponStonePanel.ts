import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClick } from '../../../ui/common/onClick'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { EquipPanel } from './EquipPanel'
import { StoneEquipTabButton } from './StoneEquipTabButton'
import { StoneGrid } from './StoneGrid'

const CELL_NUMBERS = [1, 2, 3]

/** Upgrades the gems (宝石) of the worn equipment. */
export class WeaponStonePanel extends EquipPanel<StoneEquipTabButton> {
  private readonly gemCells = CELL_NUMBERS.map(place => this.makeGemCell(place))
  private selectedCell: StoneGrid | null = null

  constructor() {
    super('weaponStonePanel.ExportJson', 'outPic/strength_bg1.png', StoneEquipTabButton)
    this.onPress({ upBtn: this.upgrade })
    this.follow(gameData.furnaceInfo, EventNames.weapon_stoneInfoUpdate, () => this.updateView())
    // A new level can open a gem slot.
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, () => this.updateView())
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.showMaterials)
    this.selectInitialButton()
  }

  private makeGemCell(place: number) {
    const cell = this.put(`stonePanel${place}`, new StoneGrid())
    onClick(cell, () => this.selectIfOpen(cell), this)
    return cell
  }

  protected updateView({ isOtherPiece } = { isOtherPiece: false }) {
    const item = this.selected?.getItemInfo()
    if (!item) return
    this.currentCell.setItemInfo(item)
    const visibleCells = this.showGems(item.template?.categoryId ?? 0)
    const fight = visibleCells.reduce((sum, cell) => sum + cell.getFight(), 0)
    this.countUp('combatLabel', fight, { jumps: isOtherPiece })
    this.setSelectItem(this.chooseCell(visibleCells))
  }

  /** Shows the gem slots of a piece and returns their cells. */
  private showGems(categoryId: number) {
    const row = gameData.allTemplates.baoShiEquipTemplateList.getTemplateInfoByType(categoryId)
    this.gemCells.forEach((cell, i) => {
      const slot = row?.baoshiList[i]
      cell.visible = slot !== undefined
      if (slot) cell.setInfo(categoryId, slot)
    })
    return this.gemCells.filter(cell => cell.visible)
  }

  /** Chooses the selected gem again, unless only another gem can be upgraded. */
  private chooseCell(cells: readonly StoneGrid[]) {
    const current = cells.find(cell => cell === this.selectedCell)
    if (current?.checkUpgrad()) return current
    return cells.find(cell => cell.checkUpgrad()) ?? current ?? cells[0] ?? null
  }

  private selectIfOpen(cell: StoneGrid) {
    console.log('选择宝石', this.gemCells.indexOf(cell))
    if (cell.checkIsOpen()) this.setSelectItem(cell)
    else facade.tipsManager.quickTip.show('该宝石未解锁')
  }

  /** Selects another gem. */
  private setSelectItem(cell: StoneGrid | null) {
    this.selectedCell?.setSelect(false)
    this.selectedCell = cell
    cell?.setSelect(true)
    this.showMaterials()
  }

  /** Shows which materials for the selected gem the player has. */
  private showMaterials() {
    const { itemInfoList } = gameData
    const materialIds = this.selectedCell?.getNextTemplate()?.itemList ?? []
    const materials = materialIds.map(id => [id, itemInfoList.getCountByTempId(id)] as const)
    const heldMaterials = materials.filter(([_id, count]) => count > 0)
    CELL_NUMBERS.forEach((place, i) => {
      showItem(this, `materialCell${place}`, heldMaterials[i])
    })
  }

  private upgrade() {
    console.log('点击升级宝石')
    const { selectedCell: cell } = this
    if (!cell) {
      console.log('没选择升级宝石')
      return
    }
    const refusal = findRefusal(cell)
    if (refusal) {
      facade.tipsManager.quickTip.show(refusal)
      return
    }
    const categoryId = cell.getEuipType()
    const stoneType = cell.getStoneType()
    const materials = cell.getUpLevelList()
    sendOnce(this, {
      requestId: `gem ${categoryId} ${stoneType}`,
      send: () => facade.weaponMessageSender.sendStoneUp(categoryId, stoneType, materials),
      button: 'upBtn',
    })
  }
}

/** The tip for a gem that cannot be upgraded now, else null. */
function findRefusal(cell: StoneGrid) {
  if (!cell.getNextTemplate()) return '该宝石已满级'
  if (!cell.checkIsOpen()) return '该宝石未解锁'
  return cell.getUpLevelList().length === 0 ? '材料不足' : null
}
