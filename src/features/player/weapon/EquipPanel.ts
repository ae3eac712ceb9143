import { CategoryType } from '../../../data/CategoryType'
import { MoneyView } from '../../../ui/common/MoneyView'
import { onClickInList } from '../../../ui/common/onClick'
import { QVListView } from '../../../ui/widgets/QVListView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { WornGrid } from '../WornGrid'
import type { EquipTabButton } from './EquipTabButton'

const BUTTON_GAP = 4

/** A panel that upgrades worn equipment: a list of the eight equipment slots, and the piece that is selected in it. */
export abstract class EquipPanel<Button extends EquipTabButton> extends QVPanel {
  protected readonly buttons: readonly Button[]
  protected readonly currentCell: WornGrid
  protected selected: Button | null = null

  constructor(layoutName: string, picture: string, Button: new (categoryId: number) => Button) {
    super(layoutName)
    this.showPicture('bg', picture)
    this.put('moneyLayer', new MoneyView())
    this.currentCell = this.put('curEquipCell', new WornGrid())
    const list = this.find('btnListView', QVListView)
    list.setItemsMargin(BUTTON_GAP)
    this.buttons = CategoryType.equipList.map(categoryId => {
      const button = this.own(new Button(categoryId))
      onClickInList(button, this.setEquipSelect, this)
      list.pushBackItem(button)
      return button
    })
  }

  /** With `isOtherPiece` the combat power of the newly selected piece appears at once, without counting up. */
  protected abstract updateView(options: { isOtherPiece: boolean }): void

  /** Selects the first piece that can be upgraded, else the first one that is worn. */
  protected selectInitialButton() {
    const [first] = this.buttons
    const upgradable = this.buttons.find(button => button.canUpgrade())
    const worn = this.buttons.find(button => button.getItemInfo())
    this.setEquipSelect(upgradable ?? worn ?? first!)
  }

  /** Selects the piece of another slot. If the slot is empty, a tip says so. */
  protected setEquipSelect(button: Button) {
    console.log('点击选择装备', this.buttons.indexOf(button))
    if (button === this.selected || !button.getItemInfo(true)) return
    this.selected?.setSelect(false)
    this.selected = button
    button.setSelect(true)
    this.updateView({ isOtherPiece: true })
  }
}
