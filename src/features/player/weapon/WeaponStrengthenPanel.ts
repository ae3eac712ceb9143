import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { PropertyType } from '../../../data/PropertyType'
import type { PropertyValue } from '../../../data/PropertyValue'
import type { StrengthCostTemplateInfo } from '../../../data/templates/StrengthCostTemplateList'
import { canPay, Money } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { sumFight } from '../gains'
import type { ItemInfo } from '../ItemInfo'
import { WornGrid } from '../WornGrid'
import { EquipPanel } from './EquipPanel'
import { StrengthEquipTabButton } from './StrengthEquipTabButton'

/** Of the four rows of the layout. */
const ROWS = [2, 3]
const MATERIALS = [1, 2, 3]

/** Strengthens what is worn, a level with each press. */
export class WeaponStrengthenPanel extends EquipPanel<StrengthEquipTabButton> {
  private readonly nextCell = this.put('nextEquipCell', new WornGrid())
  /** The piece as it will be. */
  private next: ItemInfo | null = null
  private cost: StrengthCostTemplateInfo | null = null

  constructor() {
    super('weaponStrengthenPanel.ExportJson', 'outPic/strength_bg2.png', StrengthEquipTabButton)
    this.onPress({ upBtn: this.strengthen })
    const { itemInfoList, selfPlayerInfo } = gameData
    const { dispatcher } = facade
    this.follow(itemInfoList, EventNames.weapon_strengthResult, ([isDone, itemId]) => {
      if (isDone && itemId === this.selected?.getItemInfo()?.id) this.updateView()
    })
    // What lies in the bags, or the piece itself, is another now.
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, () => this.updateView())
    this.follow(selfPlayerInfo!.moneyInfo, EventNames.playerInfo_moneyUpdate, this.showCost)
    this.follow(dispatcher, EventNames.guide_strength, this.strengthen)
    this.follow(dispatcher, EventNames.common_changeTabIndex, index => {
      const button = this.buttons[index]
      if (this.parent && button) this.setEquipSelect(button)
    })
    this.selectFirst()
  }

  protected updateView(isNew = false) {
    if (!this.selected) return
    const { strengthPropertyTemplateList: gains, strengthCostTemplateList } = gameData.allTemplates
    const item = this.selected.getItemInfo()
    const level = item?.qhLevel ?? 0
    const categoryId = item?.template?.categoryId ?? 0
    const hasNext = item !== null && level < gains.MAX_STRENGTH_LEVEL
    this.currentCell.setItemInfo(item)
    this.showNext(hasNext ? item : null)
    this.setTexts({ upBtn: hasNext ? '强   化' : '满   级' })
    this.enable(hasNext, 'upBtn')
    const now = gains.getInfo(categoryId, level)?.propertyAdd
    const then = hasNext ? gains.getInfo(categoryId, level + 1) : undefined
    this.showGains(now, then?.propertyAdd)
    this.roll('combatLabel', sumFight(now?.slice(0, ROWS.length) ?? []), isNew)
    this.cost = (then && strengthCostTemplateList.getCost(then.strengthLevel)) ?? null
    this.showCost()
  }

  private showNext(item: ItemInfo | null) {
    const former = this.next
    this.next = item && this.own(item.getClone())
    if (this.next) this.next.qhLevel++
    this.nextCell.setItemInfo(this.next)
    this.drop(former)
  }

  /** A level without a row of its own begins at 0. */
  private showGains(now: readonly PropertyValue[] | undefined, then: readonly PropertyValue[] = []) {
    ROWS.forEach((row, i) => {
      const property = (now ?? then)[i]
      const value = now ? (property?.value ?? 0) : 0
      const raised = then[i]
      this.setTexts({
        [`proName${row}`]: property && PropertyType.getNameByType(property.id),
        [`proValue${row}`]: property && value,
        [`proPlusValue${row}`]: raised && `+${raised.value - value}`,
      })
    })
  }

  private showCost() {
    const { needCopper = 0, items = [] } = this.cost ?? {}
    const isEnough = gameData.selfPlayerInfo!.moneyInfo.money2Enough(needCopper)
    this.setTexts({ moneyLabel: [needCopper, isEnough ? ColorType.white : ColorType.red] })
    MATERIALS.forEach((place, i) => {
      const [id, need] = items[i] ?? []
      showItem(this, `materialCell${place}`, id, { need })
      this.reveal(id === undefined, `materialLock${place}`)
    })
  }

  private strengthen() {
    console.log('强化点击')
    const item = this.selected?.getItemInfo()
    if (!this.cost || !item) return
    const { itemInfoList } = gameData
    if (this.cost.items.some(([id = 0, need = 0]) => itemInfoList.getCountByTempId(id) < need)) {
      facade.tipsManager.quickTip.show('强化石不足')
      return
    }
    if (!canPay({ price: this.cost.needCopper, money: Money.copper, missing: '铜币不足' })) return
    const send = () => {
      console.log('发送强化物品协议~~')
      facade.weaponMessageSender.sendEquipStrength(item.id)
    }
    sendOnce(this, {
      what: `strengthen ${item.id}`,
      send,
      button: 'upBtn',
    })
  }
}
