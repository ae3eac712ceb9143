import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { removeItem } from '../../scene/models/removeItem'
import { SkillItem } from './SkillItem'

/** The skill state of a player who carries the crystal in the club war. */
const CARRIES_CRYSTAL = 1

/** The local player's skills. In the club war and the imp hunt fixed skills replace them. */
export class SkillItemList extends EventDispatcher {
  readonly skillList = new Map<number, SkillItem>()
  /** The basic attack. */
  defaultSkill: SkillItem | null = null
  /** The skills for automatic fighting (AFK), the next one first. */
  readonly afkList: SkillItem[] = []

  // The fixed skills of the club war (家族大战) and the imp hunt (捉妖)
  jiazuwar_speed!: SkillItem // runs faster
  jiazuwar_blood!: SkillItem // heals
  zhuoYao_pugong!: SkillItem // the normal attack
  zhuoYao_qungong!: SkillItem // hits several targets
  zhuoYao_lianji!: SkillItem // several hits in a row
  /** The skills for automatic fighting in the imp hunt. The first one that is ready is used. */
  private _zhuoYaoAfk: SkillItem[] = []
  private _state = 0

  /** Creates the fixed skills. Called once the template tables are loaded. */
  templateComplete() {
    const { skillTemplateList } = gameData.allTemplates
    this.jiazuwar_speed = createFixedSkill(skillTemplateList.JIAZUWAR_SPEED)
    this.jiazuwar_blood = createFixedSkill(skillTemplateList.JIAZUWAR_BLOOD)
    this.zhuoYao_pugong = createFixedSkill(skillTemplateList.ZHUOYAO_PUGONG)
    this.zhuoYao_qungong = createFixedSkill(skillTemplateList.ZHUOYAO_QUNGONG)
    this.zhuoYao_lianji = createFixedSkill(skillTemplateList.ZHUOYAO_LIANJI)
    this._zhuoYaoAfk = [this.zhuoYao_pugong, this.zhuoYao_qungong, this.zhuoYao_lianji]
  }

  addSkill(skill: SkillItem) {
    this.skillList.set(skill.id, skill)
    if (skill.template?.isDefault) this.defaultSkill = skill
    else if (skill.template?.isAFKUse && !this.afkList.includes(skill)) this.afkList.push(skill)
    this.tell(EventNames.playerInfo_addSkill, skill)
  }

  updateSkill(skill: SkillItem) {
    this.tell(EventNames.playerInfo_skillUpdate, skill)
  }

  skillListUpdate() {
    this.tell(EventNames.playerInfo_skillListUpdate)
  }

  getSkill(id: number) {
    return this.skillList.get(id)
  }

  getSkillLevel(id: number) {
    return this.skillList.get(id)?.level ?? 0
  }

  removeSkill(id: number) {
    const skill = this.skillList.get(id)
    if (!skill) return
    this.tell(EventNames.playerInfo_removeSkill, skill)
    this.skillList.delete(id)
    if (this.defaultSkill === skill) this.defaultSkill = null
    removeItem(this.afkList, skill)
    skill.dispose()
  }

  /** The skills on the skill pad, sorted by id. The first one is the basic attack; null leaves its place empty. */
  getSkillByCopyId(copyId: number): (SkillItem | null)[] {
    const { copyTemplateList } = gameData.allTemplates
    if (copyId === copyTemplateList.JIAZUWAR_COPYID && this._state === CARRIES_CRYSTAL) {
      return [null, this.jiazuwar_blood, this.jiazuwar_speed]
    }
    const isImpHunt = copyId === copyTemplateList.ZUOYAO_COPYID
    const skills = isImpHunt ? this._zhuoYaoAfk : [...this.skillList.values()]
    return skills.toSorted((one, other) => one.id - other.id)
  }

  getDefaultSkillByCopyId(copyId: number) {
    return copyId === gameData.allTemplates.copyTemplateList.ZUOYAO_COPYID
      ? this.zhuoYao_pugong
      : this.defaultSkill
  }

  /** Sets the skill state: `CRYSTAL_CARRIER_STATE`, or 0 for the player's usual skills. */
  setState(state: number) {
    if (this._state === state) return
    this._state = state
    this.tell(EventNames.playerInfo_skillStateChange)
  }

  getState() {
    return this._state
  }

  /** The next skill for automatic fighting, or undefined while all are on cooldown. */
  getAFKSkill() {
    return this.getCurrentAfkList().find(skill => skill.getCanAFKUse())
  }

  /** Called after automatic fighting has used a skill, so that the other skills come first. */
  moveAFKSkillToBack(id: number) {
    const skill = this.skillList.get(id)
    const list = this.getCurrentAfkList()
    if (!skill?.getCanAFKUseWithoutCD() || !removeItem(list, skill)) return
    list.push(skill)
  }

  clearData() {
    this.defaultSkill = null
    for (const skill of this.skillList.values()) skill.dispose()
    this.skillList.clear()
    this.afkList.length = 0
    this._state = 0
  }

  private getCurrentAfkList() {
    const isImpHunt = gameData.copyInfo.currentId === gameData.allTemplates.copyTemplateList.ZUOYAO_COPYID
    return isImpHunt ? this._zhuoYaoAfk : this.afkList
  }
}

/** Fixed skills always have level 1. */
function createFixedSkill(id: number) {
  const skill = new SkillItem()
  skill.setSkill(id)
  skill.level = 1
  return skill
}
