import { PropertyType } from '../../../data/PropertyType'
import type { TitleTemplateInfo } from '../../../data/templates/TitleTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { TitleShowView } from '../TitleShowView'

const ROWS = [0, 1, 2, 3, 4]
/** Titles from this id on do not add combat power. */
const FIRST_DECORATIVE_ID = 1000

/** A title in the list: its picture, its combat power and its properties. */
export class TitleItemView extends QVNode {
  constructor({ id, fight, propertys }: TitleTemplateInfo) {
    super('titleItemView.ExportJson')
    this.own(new TitleShowView(id, this.find('titleLayer')))
    this.setTexts({ fightLabel: id >= FIRST_DECORATIVE_ID ? 0 : fight })
    for (const row of ROWS) {
      const property = propertys[row]
      this.setTexts({
        [`nameLabel${row + 1}`]: property && PropertyType.getNameByType(property.id),
        [`numLabel${row + 1}`]: property?.value,
      })
    }
    this.setSelect(false)
  }

  setSelect(isShown: boolean) {
    this.reveal(isShown, 'selectBorad')
  }
}
