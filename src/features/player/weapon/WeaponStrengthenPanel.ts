import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { PropertyType } from '../../../data/PropertyType'
import type { PropertyValue } from '../../../data/PropertyValue'
import type { StrengthCostTemplateInfo } from '../../../data/templates/StrengthCostTemplateList'
import { canPay, Money } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { sumCombatPower } from '../bonuses'
import type { ItemInfo } from '../ItemInfo'
import { WornGrid } from '../WornGrid'
import { EquipPanel } from './EquipPanel'
import { StrengthEquipTabButton } from './StrengthEquipTabButton'

/** The layout has four rows for properties, of which these two are used. */
const LAYOUT_ROWS = [2, 3]
const MATERIAL_CELLS = [1, 2, 3]

/** Strengthens the worn equipment (强化), one level with each press. */
export class WeaponStrengthenPanel extends EquipPanel<StrengthEquipTabButton> {
  private readonly nextLevelCell = this.put('nextEquipCell', new WornGrid())
  /** A copy of the selected piece with the next strengthening level. */
  private nextItem: ItemInfo | null = null
  private cost: StrengthCostTemplateInfo | null = null

  constructor() {
    super('weaponStrengthenPanel.ExportJson', 'outPic/strength_bg2.png', StrengthEquipTabButton)
    this.onPress({ upBtn: this.strengthen })
    const { itemInfoList, selfPlayerInfo } = gameData
    const { dispatcher } = facade
    this.follow(itemInfoList, EventNames.weapon_strengthResult, ([isDone, itemId]) => {
      if (isDone && itemId === this.selected?.getItemInfo()?.id) this.updateView()
    })
    // The materials or the worn piece itself may have changed.
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, () => this.updateView())
    this.follow(selfPlayerInfo!.moneyInfo, EventNames.playerInfo_moneyUpdate, this.showCost)
    this.follow(dispatcher, EventNames.guide_strength, this.strengthen)
    this.follow(dispatcher, EventNames.common_changeTabIndex, index => {
      const button = this.buttons[index]
      if (this.parent && button) this.setEquipSelect(button)
    })
    this.selectInitialButton()
  }

  protected updateView({ isOtherPiece } = { isOtherPiece: false }) {
    if (!this.selected) return
    const { strengthPropertyTemplateList: levels, strengthCostTemplateList } = gameData.allTemplates
    const item = this.selected.getItemInfo()
    const categoryId = item?.template?.categoryId ?? 0
    const level = item?.qhLevel ?? 0
    const hasNextLevel = item !== null && level < levels.MAX_STRENGTH_LEVEL
    const current = levels.getInfo(categoryId, level)
    const next = hasNextLevel ? levels.getInfo(categoryId, level + 1) : undefined

    this.currentCell.setItemInfo(item)
    this.showNextItem(hasNextLevel ? item : null)
    this.showProperties(current?.propertyAdd, next?.propertyAdd)
    this.showCombatPower(current?.propertyAdd ?? [], isOtherPiece)
    this.setTexts({ upBtn: hasNextLevel ? '强   化' : '满   级' })
    this.enable(hasNextLevel, 'upBtn')
    this.cost = (next && strengthCostTemplateList.getCost(next.strengthLevel)) ?? null
    this.showCost()
  }

  /** Shows the piece as it will be after the next level; null for none. */
  private showNextItem(item: ItemInfo | null) {
    const previous = this.nextItem
    this.nextItem = item && this.own(item.getClone())
    if (this.nextItem) this.nextItem.qhLevel++
    this.nextLevelCell.setItemInfo(this.nextItem)
    this.drop(previous)
  }

  private showCombatPower(properties: readonly PropertyValue[], isOtherPiece: boolean) {
    const shownProperties = properties.slice(0, LAYOUT_ROWS.length)
    this.countUp('combatLabel', sumCombatPower(shownProperties), { jumps: isOtherPiece })
  }

  /** If the table has no properties for the current level, the next level's are listed with the value 0. */
  private showProperties(
    properties: readonly PropertyValue[] | undefined,
    nextProperties: readonly PropertyValue[] = [],
  ) {
    LAYOUT_ROWS.forEach((row, i) => {
      const property = (properties ?? nextProperties)[i]
      const value = properties?.[i]?.value ?? 0
      const next = nextProperties[i]
      this.setTexts({
        [`proName${row}`]: property && PropertyType.getNameByType(property.id),
        [`proValue${row}`]: property && value,
        [`proPlusValue${row}`]: next && `+${next.value - value}`,
      })
    })
  }

  private showCost() {
    const { needCopper = 0, items = [] } = this.cost ?? {}
    const isEnough = gameData.selfPlayerInfo!.moneyInfo.money2Enough(needCopper)
    this.setTexts({ moneyLabel: [needCopper, isEnough ? ColorType.white : ColorType.red] })
    MATERIAL_CELLS.forEach((place, i) => {
      const [id, need] = items[i] ?? []
      showItem(this, `materialCell${place}`, id, { need })
      this.reveal(id === undefined, `materialLock${place}`)
    })
  }

  private strengthen() {
    console.log('强化点击')
    const item = this.selected?.getItemInfo()
    if (!item || !this.cost || !canPayCost(this.cost)) return
    sendOnce(this, {
      requestId: `strengthen ${item.id}`,
      button: 'upBtn',
      send: () => {
        console.log('发送强化物品协议~~')
        facade.weaponMessageSender.sendEquipStrength(item.id)
      },
    })
  }
}

/** Checks whether the player has the materials and the copper. If not, a tip tells him so. */
function canPayCost({ items, needCopper }: StrengthCostTemplateInfo) {
  const { itemInfoList } = gameData
  const hasMaterials = items.every(([id = 0, need = 0]) => itemInfoList.getCountByTempId(id) >= need)
  if (!hasMaterials) {
    facade.tipsManager.quickTip.show('强化石不足')
    return false
  }
  return canPay({ price: needCopper, money: Money.copper, notEnoughText: '铜币不足' })
}
