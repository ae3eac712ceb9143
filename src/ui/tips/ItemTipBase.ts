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
/** In letters: where the next column of an equipment's lines begins. */
const VALUE_COLUMN = 7
const ROLL_COLUMN = 10
/** The first is 1. */
const ROLL_SLOTS = [1, 2, 3, 4, 5]

const span = (color: string, text: string) => `[${color}]${text}[-]`

/** What the tips of things have in common: a cell, a name, a kind, and lines of text below each other. */
export abstract class ItemTipBase extends QVPanel {
  protected readonly nameLabel = this.find('nameLabel', QVLabel)
  protected readonly typeLabel = this.find('typeLabel', QVLabel)
  /** Its origin is the first line; the others stand below. */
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

  /** Answers how high the text is. */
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

  /** What the piece gives with its strengthening, and below a line what washing has added. */
  protected addEquipLines(item: ItemInfo, isShowEmptySlots: boolean) {
    this.addText(writeBaseLines(item), ColorType.system)
    this.addLine(-35)
    this.addText(writeRollLines(item, isShowEmptySlots), ColorType.itemColorList[3]!, -66)
  }
}

function writeBaseLines({ template, qhLevel }: ItemInfo) {
  if (!(template instanceof EquipTemplateInfo)) return ''
  const { strengthPropertyTemplateList } = gameData.allTemplates
  const added = strengthPropertyTemplateList.getInfo(template.categoryId, qhLevel)?.propertyAdd ?? []
  const lines = template.basePropertyList.map(({ id, value }) => {
    const bonus = added.findLast(property => property.id === id)
    const fill = facade.stringUtils.getPlaceStr(value, VALUE_COLUMN)
    return (
      span(ColorType.darkGoldStr, `${PropertyType.getNameByType(id)}： `) +
      span(ColorType.itemColorStrList[0]!, `${value}${fill}`) +
      span(ColorType.itemColorStrList[1]!, bonus ? `+${bonus.value}` : ' ')
    )
  })
  return lines.join('\n')
}

function writeRollLines({ rollProperty }: ItemInfo, isShowEmptySlots: boolean) {
  const { stringUtils } = facade
  const lines = ROLL_SLOTS.flatMap(slot => {
    const property = rollProperty.get(slot)
    if (!property) {
      const text = span(ColorType.itemColorStrList[0]!, getText('WeaponXiLianPanel.text5'))
      return isShowEmptySlots ? [text] : []
    }
    const { id, value, quality, star } = property
    const name = ColorType.getColorStrByQuality(`${PropertyType.getNameByType(id)}+${value}`, quality)
    const fill = stringUtils.getPlaceStr(value, ROLL_COLUMN)
    return [name + fill + ColorType.getColorStrByQuality(getText('WeaponXiLianPanel.text1', star), quality)]
  })
  return lines.join('\n')
}
