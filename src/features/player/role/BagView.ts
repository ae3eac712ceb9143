import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { Reminder } from '../../../data/ReminderType'
import { type EquipFlag, ItemGrid } from '../../../ui/common/ItemGrid'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { showDot } from '../../../ui/common/showDot'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ItemInfo } from '../ItemInfo'

interface Bag {
  /** One of `CommonStaticType.bagType_…`. */
  type: number
  /** The text key of the bag's name. */
  text: string
  /** The red dot on the bag's tab. */
  reminder?: Reminder
}

const { bagType_material, bagType_common, bagType_bagEquip } = CommonStaticType

/** The bags in the order of their tabs. */
const BAGS: readonly Bag[] = [
  { type: bagType_material, text: 'bagPanel.text2' },
  { type: bagType_common, text: 'bagPanel.text1', reminder: 'bagItemNum' },
  { type: bagType_bagEquip, text: 'bagPanel.text3', reminder: 'bagEquipNum' },
]
/** An index into `BAGS`. */
const EQUIPMENT_TAB = 2

/** The marks of equipment in the bag, compared with the worn piece. */
const EquipMark = { none: 0, isBetter: 1, canReroll: 2 } as const

const COLUMNS = 4
const CELL_SIZE = [82, 82] as const
const CELL_GAP = [13, 7] as const

/** The three bags of the local player. Equipment that is better than the worn piece or can re-roll it has a mark. */
export class BagView extends QVNode {
  /** The items of the shown bag. */
  private readonly rows = new RowList(this, 'cellPanel__1', {
    make: (item: ItemInfo) => this.makeCell(item),
    fill: (cell: ItemGrid, item: ItemInfo) => cell.setEquipFlagType(chooseMark(item)),
    id: item => item.id,
    columns: COLUMNS,
    size: CELL_SIZE,
    gap: CELL_GAP,
    empty: 'tipLabel',
  })
  private currentTab = -1

  constructor() {
    super('bagView.ExportJson')
    this.showPicture('bg', 'outPic/ui_bagBg.png')
    BAGS.forEach(({ text, reminder }, i) => {
      const button = `tabBtn${i + 1}`
      this.setTexts({ [button]: getText(text) })
      this.onPress({ [button]: () => this.setType(i) })
      if (reminder) showDot(this, button, reminder)
    })
    const { itemInfoList } = gameData
    this.follow(itemInfoList, EventNames.common_itemListUpdate, () => this.showItems())
    this.follow(itemInfoList, EventNames.common_itemInfoDelete, ([bagType]) => {
      if (bagType === BAGS[this.currentTab]?.type) this.showItems()
    })
    this.follow(facade.dispatcher, EventNames.common_equipQualityUp, () => this.showItems())
    this.follow(facade.dispatcher, EventNames.guide_openEquipBag, () => this.setType(EQUIPMENT_TAB))
    this.setType(0)
  }

  /** Shows another bag. Its tab button cannot be pressed again while it is shown. */
  setType(index: number) {
    if (index === this.currentTab) return
    this.currentTab = index
    BAGS.forEach((_, i) => {
      const button = this.find(`tabBtn${i + 1}`, QVImageView)
      button.setFrame(i === index ? 'btn/ui_btn1_2.png' : 'btn/ui_btn1_1.png')
      button.setTouchEnabled(i !== index)
    })
    this.setTexts({ tipLabel: getText('bagPanel.text4', getText(BAGS[index]!.text)) })
    this.showItems({ fromStart: true })
  }

  private showItems({ fromStart } = { fromStart: false }) {
    const { type } = BAGS[this.currentTab]!
    this.rows.show(gameData.itemInfoList.bagTypeList[type]!, { fromStart })
  }

  private makeCell(item: ItemInfo) {
    const hasFrame = true
    const cell = ItemGrid.withoutListener(hasFrame)
    cell.setContentSize(...CELL_SIZE)
    cell.setIsShowQHLevel(true)
    cell.setItemInfo(item)
    onClickInList(cell.getTouchObj(), () => facade.tipsManager.showBagItemTip(item), this)
    return cell
  }
}

/** Chooses the mark of an item. A piece of the same quality as the worn one can be used to re-roll its properties. */
function chooseMark(item: ItemInfo): EquipFlag {
  const categoryId = item.template?.categoryId ?? 0
  const worn = CategoryType.isEquip(categoryId) && gameData.itemInfoList.getBodyEquipByType(categoryId)
  if (!worn || item.getQuality() < worn.getQuality()) return EquipMark.none
  if (item.getQuality() === worn.getQuality()) return EquipMark.canReroll
  return item.isForOwnCareer() ? EquipMark.isBetter : EquipMark.none
}
