import { PropertyType } from '../../../data/PropertyType'
import type { TitleTemplateInfo } from '../../../data/templates/TitleTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { TitleShowView } from '../TitleShowView'

const PROPERTY_ROWS = [1, 2, 3, 4, 5]
/** From this id on, titles are decorations, and are listed with a combat power of 0. */
const FIRST_DECORATIVE_ID = 1000

/** A title in the list: its picture, its combat power and its properties. */
export class TitleItemView extends QVNode {
  constructor({ id, fight, propertys }: TitleTemplateInfo) {
    super('titleItemView.ExportJson')
    this.own(new TitleShowView(id, this.find('titleLayer')))
    this.setTexts({ fightLabel: id >= FIRST_DECORATIVE_ID ? 0 : fight })
    PROPERTY_ROWS.forEach((row, i) => {
      const property = propertys[i]
      this.setTexts({
        [`nameLabel${row}`]: property && PropertyType.getNameByType(property.id),
        [`numLabel${row}`]: property?.value,
      })
    })
    this.setSelect(false)
  }

  setSelect(isShown: boolean) {
    this.reveal(isShown, 'selectBorad')
  }
}
