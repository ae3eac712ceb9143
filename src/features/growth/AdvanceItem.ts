import { EventDispatcher } from '../../core/EventDispatcher'
import { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { PropertyValue } from '../../data/PropertyValue'
import type { AdvanceStarInfo } from '../../data/templates/AdvanceTemplateList'
import type { ByteArray } from '../../net/ByteArray'
import { SkillItem } from '../player/SkillItem'
import type { AdvanceEquipInfo } from './AdvanceEquipInfo'
import { AdvanceRecord } from './advanceMessages'

/** The state of one companion: a mount, a pet, wings and the like. */
export class AdvanceItem extends EventDispatcher {
  type = 0
  /** Stars gained so far, over all stages. */
  starCount = 0
  template: AdvanceStarInfo | null = null
  // How many potential pills and growth pills the companion has eaten
  qiangNeng = 0
  wuxing = 0
  fight = 0
  skillList = new Map<number, SkillItem>()
  /** The skills with which the pet attacks by itself, the next one first. */
  afkSkillList: SkillItem[] = []
  attList: PropertyValue[] = []
  /** Appearance equipment, by slot. */
  readonly equipList = new Map<number, AdvanceEquipInfo>()
  /**
   * The number of a star. The companion has the shape of the stage to which this star belongs. Stars are numbered
   * through all stages, five in each: any number from 6 to 10 means stage 2. 0 if the player has chosen no shape, or
   * while the companion wears a skin.
   */
  currentUseStar = 0
  soulLevel = 0

  init(type: number, bytes: ByteArray) {
    const record = new AdvanceRecord().readFrom(bytes)
    this.type = type
    const hasStarChanged = this.setStar(record.starCount)
    const havePillsChanged = this.setPills(record)
    this.fight = record.fight
    this.setSkills(record)
    this.attList = record.properties.map(({ id, value }) => new PropertyValue(id, value))
    if (hasStarChanged) {
      facade.dispatcher.dispatchEvent(new GameEvent(EventNames.advance_infoUpdate, this, this))
    }
    if (havePillsChanged) this.tell(EventNames.advance_danUpdate, this)
    if (!hasStarChanged && !havePillsChanged) this.tell(EventNames.adavnce_propertyUpdate, this)
  }

  /** Fires no event for the worn shapes that the server sends at login. */
  setCurrentUseStar(star: number) {
    this.currentUseStar = star
    if (!gameData.fashionInfo.isFirstUpdate) this.tell(EventNames.advance_useStarUpdate, star)
  }

  setSoulLevel(level: number) {
    this.soulLevel = level
  }

  /** Called after the pet has used a skill, so that its skills take turns. */
  moveAFKSkillToBack(skillId: number) {
    const index = this.afkSkillList.findIndex(skill => skill.id === skillId)
    if (index >= 0) this.afkSkillList.push(...this.afkSkillList.splice(index, 1))
  }

  setEquip(place: number, equip: AdvanceEquipInfo) {
    this.equipList.get(place)?.dispose()
    this.equipList.set(place, equip)
  }

  override dispose() {
    for (const equip of this.equipList.values()) equip.dispose()
    this.equipList.clear()
    this.skillList.clear()
    this.afkSkillList = []
    this.attList = []
    this.template = null
    this.type = this.starCount = this.qiangNeng = this.wuxing = 0
    this.fight = this.currentUseStar = this.soulLevel = 0
    super.dispose()
  }

  private setStar(starCount: number) {
    const hasChanged = starCount !== this.starCount
    this.starCount = starCount
    this.template = gameData.allTemplates.advanceTemplateList.getStarInfo(this.type, starCount) ?? null
    if (!this.template) {
      console.log('+++++进阶系统-服务器发的总星数在模板表找不到匹配的数据+++++', this.type, starCount)
    }
    return hasChanged
  }

  private setPills({ qiangNeng, wuxing }: AdvanceRecord) {
    const hasChanged = qiangNeng !== this.qiangNeng || wuxing !== this.wuxing
    this.qiangNeng = qiangNeng
    this.wuxing = wuxing
    return hasChanged
  }

  private setSkills({ skills }: AdvanceRecord) {
    this.skillList = new Map()
    for (const { id, level } of skills) {
      const skill = new SkillItem()
      skill.setSkill(id)
      skill.level = level
      this.skillList.set(skill.id, skill)
      if (!skill.template) console.log('+++++进阶系统-技能在模板表找不到匹配的数据+++++', skill.id)
    }
    this.afkSkillList = [...this.skillList.values()].filter(skill => skill.template?.isAFKUse)
  }
}
