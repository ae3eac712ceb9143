import { facade, gameData } from '../../core/roots'
import { bool, i8, i16, i32, list, record, str, u8, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { getText } from '../getText'
import { NameType } from '../NameType'
import { TemplateList } from './TemplateList'

// Values of `targetType`
const SELECTED_TARGET_TYPE = 0
const CASTER_TARGET_TYPES: readonly number[] = [1, 2, 3]
const POINT_IN_FRONT_TARGET_TYPE = 4

/** A level of a skill. */
export class SkillLevel extends wireRecord({
  /** What the skill level requires: a player level, or for a companion's skill a number of stars of the companion. */
  needLevel: i16,
  /** The values for the skill's description. */
  descriptText: str,
}) {}

/** A skill: its targets, its effects with their timing, and its levels. */
export class SkillTemplateInfo extends wireRecord({
  templateId: i32,
  iconPath: str,
  name: str,
  /** The kind of target: the selected one, the caster, or a point in front of him. */
  targetType: i8,
  /** 1 for skills of the character, 3 to 9 for skills of the companion of that type. */
  skillType: i8,
  activeType: i8, // unused
  /** The cooldown in milliseconds. */
  cd: i32,
  /** Skills with this flag share a short cooldown after each use. */
  commonCD: bool,
  /** The effect at the attacker. */
  attackEffect: i32,
  showWeaponEffect: bool, // unused
  /** The effect at each target. */
  behitEffect: i32,
  /** Whether the skill is the normal attack, which the character can always use. */
  isDefault: bool,
  showSkillName: bool,
  /** The range in points. */
  distance: i16,
  place: i8, // unused
  needCareer: i8, // unused
  affectCount: i8, // the number of targets; only read by the server
  sound: i16,
  /** Whether the map shakes when the skill hits. */
  isShake: bool,
  autoSelectTarget: bool, // unused
  /** Whether automatic fighting uses the skill. */
  isAFKUse: bool,
  /** Whether the attacker plays his attack animation. */
  playAction: bool,
  // Frames from the start of the cast to the effects, the damage numbers, the shaking of the map and the knockback
  hitEffectDelay: u8,
  behitEffectDelay: u8,
  bloodDelay: u8,
  shakeDelay: u8,
  hitBackDelay: u8,
  levels: list(i16, record(SkillLevel)),
}) {
  /** What each skill level requires. Index 0 is level 1. */
  get needLevel() {
    return this.levels.map(level => level.needLevel)
  }

  get descriptText() {
    return this.levels.map(level => level.descriptText)
  }

  get totalLevel() {
    return this.levels.length
  }

  getPicPath() {
    return this.iconPath
  }

  isToSelf() {
    return CASTER_TARGET_TYPES.includes(this.targetType)
  }

  /** Whether the skill hits a point in front of the caster. */
  isForeword() {
    return this.targetType === POINT_IN_FRONT_TARGET_TYPE
  }

  /** Whether the skill attacks the selected target. */
  isStartAttack() {
    return this.targetType === SELECTED_TARGET_TYPE
  }

  /** Whether the skill's effect is a flash. Flashes are shown when the server has answered, other effects at once. */
  isFlash() {
    return gameData.allTemplates.effectTemplateList.isFlash(this.attackEffect)
  }
}

/** A god weapon replaces the career skills. The new skill has the old id plus this offset, by type of god weapon. */
const GOD_WEAPON_SKILL_OFFSETS: Readonly<Record<number, number>> = { 1: 400, 2: 500, 3: 600 }

export class SkillTemplateList extends TemplateList {
  // Skills that all players have during the club war and the imp hunt
  readonly JIAZUWAR_BLOOD = 3960 // heals
  readonly JIAZUWAR_SPEED = 3961 // runs faster
  readonly ZHUOYAO_PUGONG = 3940 // the normal attack
  readonly ZHUOYAO_LIANJI = 3941 // several hits in a row
  readonly ZHUOYAO_QUNGONG = 3942 // hits several targets

  readonly skillList = new Map<number, SkillTemplateInfo>()
  readonly skillListByType = new Map<number, SkillTemplateInfo[]>()
  // Empty until the table is read
  private firstCareerSkills: number[] = []
  private otherCareerSkills: number[] = []

  override parseItem() {
    const info = new SkillTemplateInfo().readFrom(this._data)
    this.skillList.set(info.templateId, info)
    addToList(this.skillListByType, info.skillType, info)
  }

  override finishParse() {
    super.finishParse()
    // The first skill of each career is its normal attack.
    this.firstCareerSkills = [3101, 4111, 4112, 4113, 4114]
    this.otherCareerSkills = [3103, 4121, 4122, 4123, 4124]
  }

  getSkill(id: number) {
    return this.skillList.get(id)
  }

  getList(type: number) {
    return this.skillListByType.get(type)
  }

  /** The id of the skill that replaces a career skill while a god weapon of this type is in use; type 0 is none. */
  getChangeSkillId(skillId: number, godType: number) {
    const isCareerSkill = this.firstCareerSkills.includes(skillId) || this.otherCareerSkills.includes(skillId)
    return isCareerSkill ? skillId + (GOD_WEAPON_SKILL_OFFSETS[godType] ?? 0) : skillId
  }

  getSkillName(skillId: number, godType: number) {
    return this.getSkill(this.getChangeSkillId(skillId, godType))?.name ?? ''
  }

  getSkillIconPath(skillId: number, godType: number) {
    return this.getSkill(this.getChangeSkillId(skillId, godType))?.iconPath ?? ''
  }

  getSkillFullPath(skillId: number, godType: number) {
    return facade.resPath.getSkillIconPath(this.getSkillIconPath(skillId, godType))
  }

  /** The list is shared: copy it before you change it. */
  getSkillListByCareer(career: number) {
    return career === 1 ? this.firstCareerSkills : this.otherCareerSkills
  }

  getSkillTypeName(type: number) {
    if (type === 1) return getText('uiPanel.typeTitle35')
    return NameType.getAdvanceName(type) || getText('itemTip.categoryType1')
  }
}
