import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { PropertyType } from '../../data/PropertyType'
import { EquipTemplateInfo } from '../../data/templates/EquipTemplateInfo'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { Color } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { ItemInfo } from '../../features/player/ItemInfo'
import { ItemGrid } from '../common/ItemGrid'
import { QVLabel } from '../widgets/QVLabel'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'

const TEXT_WIDTH = 320
const TEXT_SCALE = 0.9
// Column widths in the property lines of equipment, in characters
const VALUE_COLUMN_WIDTH = 7
const ROLL_COLUMN_WIDTH = 10
/** The slots of the re-rolled properties. */
const ROLL_SLOTS = [1, 2, 3, 4, 5]

const colored = (color: string, text: string) => `[${color}]${text}[-]`

/** The base of the tips for items and skills: a cell, name and type, and lines of text below. */
export abstract class ItemTipBase extends QVPanel {
  protected readonly nameLabel = this.find('nameLabel', QVLabel)
  protected readonly typeLabel = this.find('typeLabel', QVLabel)
  /** The parent of all text lines. Its origin is at the first line. */
  protected readonly layer = this.find('InfoLayer')

  protected showItemHead(template: ItemTemplateInfo) {
    this.nameLabel.text = template.name
    this.nameLabel.color = ColorType.getColorByQuality(template.quality)
    this.typeLabel.text = CategoryType.getCategoryName(template.categoryId)
  }

  protected addItemGrid() {
    const grid = this.own(new ItemGrid())
    grid.setMouseEnabled(false)
    grid.setIsShowCount(false)
    this.find('cellBg').addChild(grid)
    return grid
  }

  /** Adds a text and returns its height. */
  protected addText(text: string, color: Readonly<Color>, y = 0) {
    if (!text) return 0
    const label = this.own(facade.displayFactory.newRichLabel(TEXT_WIDTH, text, color))
    label.setScale(TEXT_SCALE)
    this.addToLayer(label, 0, y)
    return label.getHeight() * TEXT_SCALE
  }

  protected addLine(y: number) {
    const line = this.own(new QVSprite())
    line.setFrame('bar/ui_bar5.png')
    line.scaleX = 0.65
    this.addToLayer(line, 148, y)
  }

  protected addToLayer(node: Node, x: number, y: number) {
    node.setPosition(x, y)
    this.layer.addChild(node, 1)
  }

  /**
   * Lists the properties of a piece of equipment: base values with strengthening, and below a line the re-rolled
   * ones.
   */
  protected addEquipLines(item: ItemInfo, isShowEmptySlots: boolean) {
    this.addText(describeBaseProperties(item), ColorType.system)
    this.addLine(-35)
    this.addText(describeRolledProperties(item, isShowEmptySlots), ColorType.itemColorList[3]!, -66)
  }
}

function describeBaseProperties({ template, qhLevel }: ItemInfo) {
  if (!(template instanceof EquipTemplateInfo)) return ''
  const { strengthPropertyTemplateList } = gameData.allTemplates
  const added = strengthPropertyTemplateList.getInfo(template.categoryId, qhLevel)?.propertyAdd ?? []
  const lines = template.basePropertyList.map(({ id, value }) => {
    const bonus = added.findLast(property => property.id === id)
    const fill = facade.stringUtils.getPlaceStr(value, VALUE_COLUMN_WIDTH)
    return (
      colored(ColorType.darkGoldStr, `${PropertyType.getNameByType(id)}： `) +
      colored(ColorType.itemColorStrList[0]!, `${value}${fill}`) +
      colored(ColorType.itemColorStrList[1]!, bonus ? `+${bonus.value}` : ' ')
    )
  })
  return lines.join('\n')
}

function describeRolledProperties({ rollProperty }: ItemInfo, isShowEmptySlots: boolean) {
  const { stringUtils } = facade
  const lines = ROLL_SLOTS.flatMap(slot => {
    const property = rollProperty.get(slot)
    if (!property) {
      const text = colored(ColorType.itemColorStrList[0]!, getText('WeaponXiLianPanel.text5'))
      return isShowEmptySlots ? [text] : []
    }
    const { id, value, quality, star } = property
    const name = ColorType.getColorStrByQuality(`${PropertyType.getNameByType(id)}+${value}`, quality)
    const fill = stringUtils.getPlaceStr(value, ROLL_COLUMN_WIDTH)
    return [name + fill + ColorType.getColorStrByQuality(getText('WeaponXiLianPanel.text1', star), quality)]
  })
  return lines.join('\n')
}
