import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import type { BuffInfo } from '../../data/BuffInfo'
import { EventNames } from '../../data/EventNames'
import type { BuffStateTemplateInfo } from '../../data/templates/BuffStateTemplateList'

// Values of `BuffStateTemplateInfo.states`
const ROOTED = 1
const DISARMED = 2
const SILENCED = 4
const HIDDEN = 5
const AFRAID = 6
const INVINCIBLE = 7
const TRANSLUCENT = 8
const CANNOT_COLLECT = 9

// Values of `BuffStateTemplateInfo.type`: `effect` is the id of a visible effect, or the size of the figure in percent
const VISIBLE_EFFECT_TYPE = 1
const FIGURE_SIZE_TYPE = 3

/** A fighter's buffs, and what they do to it: a visible effect, another size, forbidden actions. */
export class BuffInfoList extends EventDispatcher {
  /** Id of the effect on the figure; 0 means none. */
  effect = 0
  /** The scale of the figure. */
  scale = 1
  private readonly _buffList = new Map<number, BuffInfo>()
  private readonly stateItems = new Map<number, BuffStateTemplateInfo>()
  private readonly _stateFlags = new Set<number>()

  addBuff(buff: BuffInfo) {
    this._buffList.set(buff.templateId, buff)
    this.tell(EventNames.playerInfo_addBuff, buff)
  }

  removeBuff(templateId: number) {
    const buff = this._buffList.get(templateId)
    if (!buff) return
    this._buffList.delete(templateId)
    this.tell(EventNames.playerInfo_removeBuff, buff)
    buff.dispose()
  }

  getBuff(templateId: number) {
    return this._buffList.get(templateId)
  }

  // After changing states one by one, call `updateStates`.

  addBuffStateItem(stateId: number) {
    console.log('添加buff状态', stateId)
    const row = gameData.allTemplates.buffStateTemplateList.getTemplate(stateId)
    if (row) this.stateItems.set(stateId, row)
  }

  removeBuffStateItem(stateId: number) {
    this.stateItems.delete(stateId)
  }

  getBuffStateItem(stateId: number) {
    return this.stateItems.get(stateId)
  }

  clearBuffStateItems() {
    this.stateItems.clear()
  }

  replaceBuffStates(stateIds: readonly number[]) {
    this.clearBuffStateItems()
    for (const id of stateIds) this.addBuffStateItem(id)
    this.updateStates()
  }

  /**
   * Applies the states in the order of their ids. An effect or a size counts only if its priority is higher than that of
   * every effect and size before it.
   */
  updateStates() {
    this._stateFlags.clear()
    this.effect = 0
    this.scale = 1
    let highestPriority = -1
    const rows = [...this.stateItems.values()].sort((one, other) => one.id - other.id)
    for (const { states, effect, priority, type } of rows) {
      for (const state of states) this._stateFlags.add(state)
      if (effect === 0 || priority <= highestPriority) continue
      highestPriority = priority
      if (type === VISIBLE_EFFECT_TYPE) this.effect = effect
      else if (type === FIGURE_SIZE_TYPE) this.scale = effect / 100
    }
    this.tell(EventNames.playerInfo_updateBuff)
  }

  getCanMove() {
    return !this._stateFlags.has(ROOTED)
  }

  canAttack() {
    return !this._stateFlags.has(DISARMED)
  }

  getCanUseSkill() {
    return !this._stateFlags.has(SILENCED)
  }

  getIsHide() {
    return this._stateFlags.has(HIDDEN)
  }

  getIsFear() {
    return this._stateFlags.has(AFRAID)
  }

  /** Invincible (无敌). */
  getIsWudi() {
    return this._stateFlags.has(INVINCIBLE)
  }

  getIsAlpha() {
    return this._stateFlags.has(TRANSLUCENT)
  }

  getCanCollect() {
    return !this._stateFlags.has(CANNOT_COLLECT)
  }

  clearBuffs() {
    for (const buff of this._buffList.values()) buff.dispose()
    this._buffList.clear()
  }

  override dispose() {
    this.clearBuffs()
    this.stateItems.clear()
    this._stateFlags.clear()
    super.dispose()
  }
}
