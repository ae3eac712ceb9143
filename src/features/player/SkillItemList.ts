import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { removeItem } from '../../scene/models/removeItem'
import { SkillItem } from './SkillItem'

/** While it carries the club war's crystal, the player has other skills. */
const CARRIES_CRYSTAL = 1

/** The own player's skills, and those that two copies put in their place. */
export class SkillItemList extends EventDispatcher {
  readonly skillList = new Map<number, SkillItem>()
  /** The plain attack. */
  defaultSkill: SkillItem | null = null
  /** What automatic fighting uses, in this order. */
  readonly afkList: SkillItem[] = []

  // The fixed skills of the club war and of the demon hunt
  jiazuwar_speed!: SkillItem
  jiazuwar_blood!: SkillItem
  zhuoYao_pugong!: SkillItem
  zhuoYao_qungong!: SkillItem
  zhuoYao_lianji!: SkillItem
  private _zhuoYaoAfk: SkillItem[] = []
  private _state = 0

  /** The tables are in memory: the fixed skills can be made. */
  templateComplete() {
    const { skillTemplateList } = gameData.allTemplates
    this.jiazuwar_speed = makeFixedSkill(skillTemplateList.JIAZUWAR_SPEED)
    this.jiazuwar_blood = makeFixedSkill(skillTemplateList.JIAZUWAR_BLOOD)
    this.zhuoYao_pugong = makeFixedSkill(skillTemplateList.ZHUOYAO_PUGONG)
    this.zhuoYao_qungong = makeFixedSkill(skillTemplateList.ZHUOYAO_QUNGONG)
    this.zhuoYao_lianji = makeFixedSkill(skillTemplateList.ZHUOYAO_LIANJI)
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

  /** What the skill pad shows, by rising id. The first entry is for the default slot, null leaves that empty. */
  getSkillByCopyId(copyId: number): (SkillItem | null)[] {
    const { copyTemplateList } = gameData.allTemplates
    if (copyId === copyTemplateList.JIAZUWAR_COPYID && this._state === CARRIES_CRYSTAL) {
      return [null, this.jiazuwar_blood, this.jiazuwar_speed]
    }
    const isDemonHunt = copyId === copyTemplateList.ZUOYAO_COPYID
    const skills = isDemonHunt ? this._zhuoYaoAfk : [...this.skillList.values()]
    return skills.toSorted((one, other) => one.id - other.id)
  }

  getDefaultSkillByCopyId(copyId: number) {
    return copyId === gameData.allTemplates.copyTemplateList.ZUOYAO_COPYID
      ? this.zhuoYao_pugong
      : this.defaultSkill
  }

  /** 1 while the player carries the club war's crystal, else 0. */
  setState(value: number) {
    if (this._state === value) return
    this._state = value
    this.tell(EventNames.playerInfo_skillStateChange)
  }

  getState() {
    return this._state
  }

  /** The next skill for automatic fighting; none while all have to rest. */
  getAFKSkill() {
    return this.getCurrentAfkList().find(skill => skill.getCanAFKUse())
  }

  /** A used skill waits until the others had their turn. */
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
    const isDemonHunt = gameData.copyInfo.currentId === gameData.allTemplates.copyTemplateList.ZUOYAO_COPYID
    return isDemonHunt ? this._zhuoYaoAfk : this.afkList
  }
}

function makeFixedSkill(id: number) {
  const skill = new SkillItem()
  skill.setSkill(id)
  skill.level = 1
  return skill
}
