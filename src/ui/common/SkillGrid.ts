import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { SkillItem } from '../../features/player/SkillItem'
import type { QVLabel } from '../widgets/QVLabel'
import type { QVSprite } from '../widgets/QVSprite'
import { BaseGridCell } from './BaseGridCell'

const ICON_SCALE = 1.03
const LEVEL_Z_ORDER = 19

/** The cell of a skill: its icon, and its level below. */
export class SkillGrid extends BaseGridCell<SkillTemplateInfo> {
  private skillInfo: SkillItem | null = null
  /** The type of the god weapon that changes the skill's icon and name; 0 for none. */
  private godType = 0
  private isShowLevel = true
  /** The shown level, 0 for a skill that is not learned. */
  private shownLevel = 0
  private levelBg: QVSprite | null = null
  private levelLabel: QVLabel | null = null

  constructor(isGround?: boolean, offsetX?: number, offsetY?: number) {
    super(isGround, offsetX, offsetY)
    this.icon.setScale(ICON_SCALE)
  }

  setSkillInfo(skillInfo: SkillItem | null, godType = 0) {
    this.skillInfo = skillInfo
    if (!skillInfo) {
      this.setSkillTemplateInfo(null)
      return
    }
    this.setSkillTemplateInfo(skillInfo.template, godType)
    this.setLevel(skillInfo.level)
  }

  setSkillTemplateInfo(template: SkillTemplateInfo | null | undefined, godType = 0) {
    this.godType = godType
    this.setBaseItemInfo(template ?? null)
  }

  /** Level 0 makes the icon grey. A negative level hides the level. */
  setLevel(level: number) {
    if (level < 0 || !this.isShowLevel) {
      this.hideLevel()
      return
    }
    this.shownLevel = level
    this.setGray(level === 0)
    this.levelBg ??= this.addPicture('ui_levelBg.png', { up: -27, zOrder: LEVEL_Z_ORDER })
    this.levelLabel ??= this.addLevelLabel()
    this.levelLabel.text = level > 0 ? `Lv.${level}` : getText('SkillGrid.tips1')
    this.levelLabel.fontSize = level > 0 ? 20 : 18
  }

  private hideLevel() {
    this.shownLevel = 0
    this.levelLabel?.dispose()
    this.levelBg?.dispose()
    this.levelLabel = this.levelBg = null
  }

  /** Allows or forbids showing the level. */
  setIsShowCount(value: boolean) {
    this.isShowLevel = value
    if (!value) this.hideLevel()
  }

  override dispose() {
    this.hideLevel()
    this.skillInfo = null
    super.dispose()
  }

  protected getPath() {
    const { templateId } = this.getInfo()!
    return gameData.allTemplates.skillTemplateList.getSkillFullPath(templateId, this.godType)
  }

  protected getBgPath() {
    return 'cell/ui_cell2.png'
  }

  protected showTip() {
    const template = this.getInfo()
    const { tipsManager } = facade
    if (this.skillInfo) tipsManager.showSkillFlashTip(this.skillInfo, this.getTipPos(), this.godType)
    else if (template)
      tipsManager.showSkillTempFlashTip(template, this.getTipPos(), this.godType, this.shownLevel)
  }

  private addLevelLabel() {
    const label = facade.displayFactory.newQVLabel(20, true)
    label.setPosition(this.offsetX, this.offsetY - 25)
    this.addChild(label, LEVEL_Z_ORDER + 1)
    return label
  }
}
