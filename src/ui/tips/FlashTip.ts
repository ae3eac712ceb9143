import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { NameType } from '../../data/NameType'
import { PropertyType } from '../../data/PropertyType'
import type { TipStoneInfo, TipStoneInfoList } from '../../data/TipStoneInfoList'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { ItemInfo } from '../../features/player/ItemInfo'
import type { SkillItem } from '../../features/player/SkillItem'
import { SkillGrid } from '../common/SkillGrid'
import { QVImageView } from '../widgets/QVImageView'
import { QVSprite } from '../widgets/QVSprite'
import { ItemTipBase } from './ItemTipBase'

export const FLASH_TIP_WIDTH = 352
export const FLASH_TIP_HEIGHT = 372
const HEIGHT_WITH_GEMS = 472
/** The height of the room for the description. For a higher description the tip grows. */
const MAX_TEXT_HEIGHT = 220

/** The position of the requirement for a skill's next level, below its description. */
const NEXT_LEVEL_Y = -150
const GEMS_Y = -190
const GEM_DISTANCE = 30

// Values of `skillType`
const CHARACTER_SKILL_TYPE = 1
/** The skills of companions are learned with their stars, not with the player's level. */
const FIRST_COMPANION_SKILL_TYPE = 3
const LAST_COMPANION_SKILL_TYPE = 9

/**
 * The tooltip of an item or a skill, which is open while its cell is pressed. A long text extends it below its
 * origin.
 */
export class FlashTip extends ItemTipBase {
  private readonly board = this.find('bg', QVImageView)
  private tipHeight = FLASH_TIP_HEIGHT

  constructor() {
    super('flashTip.ExportJson')
  }

  getTipHeight() {
    return this.tipHeight
  }

  /** For a worn piece of equipment, `stoneInfo` adds the list of its gems. */
  setItemInfo(itemInfo: ItemInfo, stoneInfo?: TipStoneInfoList | null) {
    const { template } = itemInfo
    if (!template) return
    const grid = this.addItemGrid()
    grid.setItemInfo(itemInfo)
    this.showItemHead(template)
    if (!CategoryType.equipList.includes(template.categoryId)) {
      this.showDescription(template.description)
      return
    }
    grid.setIsShowQHLevel(true)
    this.addEquipLines(itemInfo, { showsEmptySlots: true })
    if (stoneInfo) this.showGems(stoneInfo)
  }

  setItemTemplateInfo(template: ItemTemplateInfo) {
    this.addItemGrid().setItemTemplateInfo(template)
    this.showItemHead(template)
    this.showDescription(template.description)
  }

  setSkillInfo(skillInfo: SkillItem, godType?: number) {
    if (skillInfo.template) this.setSkillTemplateInfo(skillInfo.template, godType, skillInfo.level)
  }

  /** At level 0 the skill is not learned yet: the tip describes level 1 and how to reach it. */
  setSkillTemplateInfo(template: SkillTemplateInfo, godType = 0, level = 0) {
    const { skillTemplateList } = gameData.allTemplates
    const { templateId, skillType, descriptText } = template
    const shownLevel = Math.max(1, level)
    const skillName = skillTemplateList.getSkillName(templateId, godType)
    const valuesAtLevel = descriptText[shownLevel - 1]?.split(',')
    const description = facade.descriptTable.getDescriptReplace(`skillDes${templateId}`, valuesAtLevel)
    this.addSkillGrid(template, godType, level)
    this.nameLabel.text = `${skillName} Lv.${shownLevel}`
    this.nameLabel.color = ColorType.system
    this.typeLabel.text = skillTemplateList.getSkillTypeName(skillType)
    this.addText(description, ColorType.system)
    this.addText(describeNextLevel(template, level), ColorType.red, NEXT_LEVEL_Y)
  }

  private addSkillGrid(template: SkillTemplateInfo, godType: number, level: number) {
    const cell = this.find('cellBg', QVSprite)
    cell.setFrame('cell/ui_cell2.png')
    const grid = this.own(new SkillGrid(false, 43, 43))
    grid.setSkillTemplateInfo(template, godType)
    grid.setLevel(level)
    grid.setMouseEnabled(false)
    grid.setIsShowCount(false)
    cell.addChild(grid)
  }

  private showDescription(text: string) {
    const growth = this.addText(text, ColorType.system) - MAX_TEXT_HEIGHT
    if (growth > 0) this.setTipHeight(this.tipHeight + growth)
  }

  private showGems({ playerLevel, stoneList }: TipStoneInfoList) {
    this.addSeparator(GEMS_Y)
    stoneList.forEach((stone, i) => {
      this.addGem(stone, playerLevel, GEMS_Y - 20 - GEM_DISTANCE * i)
    })
    this.setTipHeight(HEIGHT_WITH_GEMS)
  }

  private addGem(gem: TipStoneInfo, playerLevel: number, y: number) {
    const icon = this.own(new QVSprite())
    icon.setFrame(`icon/stoneType_${gem.stoneType}.png`)
    icon.setScale(0.8)
    this.addToTextLayer(icon, 12, y)
    const label = this.own(facade.displayFactory.newQVLabel(18))
    const isOpen = playerLevel >= gem.openLevel
    label.text = describeGem(gem, isOpen)
    label.color = isOpen ? ColorType.itemColorList[0]! : ColorType.red
    label.setAnchorPoint(0, 0.5)
    this.addToTextLayer(label, 26, y)
  }

  private setTipHeight(height: number) {
    this.tipHeight = height
    this.board.setContentSize(FLASH_TIP_WIDTH, height)
  }
}

function describeGem({ stoneType, stoneLevel, openLevel, template }: TipStoneInfo, isOpen: boolean) {
  const property = template?.atrrList[0]
  let text = `${NameType.baoshiName[stoneType] ?? ''}Lv${stoneLevel}`
  if (property) text += ` ${PropertyType.getNameByType(property.id)}+${property.value}`
  if (!isOpen) text += `  (${getText('StoneGrid.text1', openLevel)})`
  return text
}

/** Describes the requirement for the next level of a skill. */
function describeNextLevel({ skillType, needLevel }: SkillTemplateInfo, level: number) {
  const need = needLevel[level] ?? 0
  if (need <= 0) return getText('FlashTip.text5')
  if (skillType === CHARACTER_SKILL_TYPE) return describeNeededLevel(need, level)
  const isCompanionSkill = skillType >= FIRST_COMPANION_SKILL_TYPE && skillType <= LAST_COMPANION_SKILL_TYPE
  return isCompanionSkill ? describeNeededStar(need, level, skillType) : ''
}

function describeNeededLevel(playerLevel: number, skillLevel: number) {
  if (skillLevel === 0) return getText('FlashTip.text2', playerLevel)
  return getText('FlashTip.text4', playerLevel, skillLevel + 1)
}

function describeNeededStar(starCount: number, skillLevel: number, skillType: number) {
  const { advanceTemplateList, skillTemplateList } = gameData.allTemplates
  const stage = NameType.getChineseNumber2(advanceTemplateList.getStageByStar(starCount))
  const star = advanceTemplateList.getCurrentStar(starCount)
  const typeName = skillTemplateList.getSkillTypeName(skillType)
  if (skillLevel === 0) return getText('FlashTip.text1', stage, star, typeName)
  return getText('FlashTip.text3', stage, star, typeName, skillLevel + 1)
}
