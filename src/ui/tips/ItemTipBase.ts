import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { PropertyType } from '../../data/PropertyType'
import type { RollPropertyInfo } from '../../data/RollPropertyInfo'
import { EquipTemplateInfo } from '../../data/templates/EquipTemplateInfo'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { Color } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { ItemInfo } from '../../features/player/ItemInfo'
import { colored } from '../common/markup'
import { showItemName, showItemPicture } from '../common/showItem'
import { QVLabel } from '../widgets/QVLabel'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'

const TEXT_WIDTH = 320
const TEXT_SCALE = 0.9
// Column widths in the property lines of equipment, in characters
const VALUE_COLUMN_WIDTH = 7
const REROLLED_COLUMN_WIDTH = 10
/** The slots of the re-rolled properties. */
const REROLL_SLOTS = [1, 2, 3, 4, 5]

/**
 * Items for companions have two other values at the start of `propertys`, and then pairs of a property id and its
 * value.
 */
export function getPropertyPair({ propertys }: ItemTemplateInfo, index: number) {
  const [id = 0, value = 0] = propertys.slice(2 + 2 * index)
  return { id, value }
}

/** The base of the tips for items and skills: a cell, name and type, and lines of text below. */
export abstract class ItemTipBase extends QVPanel {
  protected readonly nameLabel = this.find('nameLabel', QVLabel)
  protected readonly typeLabel = this.find('typeLabel', QVLabel)
  /** The parent of all text lines. Its origin is at the first line. */
  protected readonly textLayer = this.find('InfoLayer')

  protected showItemHead(template: ItemTemplateInfo) {
    showItemName(this, 'nameLabel', template)
    this.typeLabel.text = CategoryType.getCategoryName(template.categoryId)
  }

  protected addItemGrid() {
    return showItemPicture(this, 'cellBg', null)
  }

  /** Adds a text and returns its height. */
  protected addText(text: string, color: Readonly<Color>, y = 0) {
    if (!text) return 0
    const label = this.own(facade.displayFactory.newRichLabel(TEXT_WIDTH, text, color))
    label.setScale(TEXT_SCALE)
    this.addToTextLayer(label, 0, y)
    return label.getHeight() * TEXT_SCALE
  }

  protected addSeparator(y: number) {
    const separator = this.own(new QVSprite())
    separator.setFrame('bar/ui_bar5.png')
    separator.scaleX = 0.65
    this.addToTextLayer(separator, 148, y)
  }

  protected addToTextLayer(node: Node, x: number, y: number) {
    node.setPosition(x, y)
    this.textLayer.addChild(node, 1)
  }

  /**
   * Lists the properties of a piece of equipment: base values with strengthening, and below a separator the
   * re-rolled ones.
   */
  protected addEquipLines(item: ItemInfo, { showsEmptySlots = false } = {}) {
    this.addText(describeBaseProperties(item), ColorType.system)
    this.addSeparator(-35)
    this.addText(describeRolledProperties(item, showsEmptySlots), ColorType.itemColorList[3]!, -66)
  }
}

function describeBaseProperties({ template, qhLevel }: ItemInfo) {
  if (!(template instanceof EquipTemplateInfo)) return ''
  const { strengthPropertyTemplateList } = gameData.allTemplates
  const bonuses = strengthPropertyTemplateList.getInfo(template.categoryId, qhLevel)?.propertyAdd ?? []
  const lines = template.basePropertyList.map(({ id, value }) => {
    const bonus = bonuses.findLast(property => property.id === id)
    const padding = facade.stringUtils.getPlaceStr(value, VALUE_COLUMN_WIDTH)
    return (
      colored(ColorType.darkGoldStr, `${PropertyType.getNameByType(id)}： `) +
      colored(ColorType.itemColorStrList[0]!, `${value}${padding}`) +
      colored(ColorType.itemColorStrList[1]!, bonus ? `+${bonus.value}` : ' ')
    )
  })
  return lines.join('\n')
}

function describeRolledProperties({ rollProperty }: ItemInfo, showsEmptySlots: boolean) {
  const emptySlot = colored(ColorType.itemColorStrList[0]!, getText('WeaponXiLianPanel.text5'))
  const lines: string[] = []
  for (const slot of REROLL_SLOTS) {
    const property = rollProperty.get(slot)
    if (property) lines.push(describeRolledProperty(property))
    else if (showsEmptySlots) lines.push(emptySlot)
  }
  return lines.join('\n')
}

function describeRolledProperty({ id, value, quality, star }: RollPropertyInfo) {
  const nameAndValue = `${PropertyType.getNameByType(id)}+${value}`
  const padding = facade.stringUtils.getPlaceStr(value, REROLLED_COLUMN_WIDTH)
  return (
    ColorType.getColorStrByQuality(nameAndValue, quality) +
    padding +
    ColorType.getColorStrByQuality(getText('WeaponXiLianPanel.text1', star), quality)
  )
}
