import { facade, gameData } from '../../core/roots'
import { AnimaTypeTable } from '../../data/AnimaTypeTable'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { FigureTemplateInfo } from '../../data/templates/FigureTemplateList'
import type { MonsterTemplateInfo } from '../../data/templates/MonsterTemplateList'
import type { Color, Point } from '../../engine/geometry'
import type { CharacterInfo } from '../../render/CharacterInfo'
import { FighterObjectInfo } from './FighterObjectInfo'
import { hasFigure } from './hasFigure'

/** A monster on the map. */
export class MonsterInfo extends FighterObjectInfo {
  templateId = 0
  /** Null if the table does not have the monster. It is shown then, but can be neither selected nor attacked. */
  template: MonsterTemplateInfo | null = null
  // Both are null for a monster that is drawn as an effect.
  figureTemplate: FigureTemplateInfo | null = null
  characterInfo: CharacterInfo | null = null
  private deadTickCount = 0

  setTemplateId(templateId: number) {
    if (this.template && this.templateId === templateId) return
    this.templateId = templateId
    const { monsterTemplateList, figureTemplateList } = gameData.allTemplates
    this.template = monsterTemplateList.getMonster(templateId) ?? null
    this.figureTemplate = null
    this.characterInfo = null
    if (!this.template) {
      console.log('MonsterInfo', '找不到怪物ID', templateId)
      return
    }
    if (!hasFigure(this.template)) return
    const { figureId } = this.template
    this.figureTemplate = figureTemplateList.getFigure(figureId) ?? null
    this.characterInfo = facade.getCharacterInfo(figureId, AnimaTypeTable.stand)
  }

  override getHitPos(): Readonly<Point> {
    const { x, y } = this.getPos()
    return { x, y: y + this.getHitOffsetY() }
  }

  override getObjType(): number {
    return CommonStaticType.soType_monster
  }

  override getNameColor(): Readonly<Color> {
    return this.template?.isBoss ? ColorType.namePurple : ColorType.white
  }

  override getName() {
    return this.template?.name ?? ''
  }

  override getLevel() {
    return this.template?.level ?? 1
  }

  override canBeSelect() {
    return super.canBeSelect() && (this.template?.canBeSelect ?? false)
  }

  override canBeAttacked() {
    return super.canBeAttacked() && (this.template?.canBeAttack ?? false)
  }

  addDeadTickCount(count: number) {
    this.deadTickCount += count
  }

  /** Whether the corpse has been shown long enough. */
  ifDeadRemove() {
    return this.deadTickCount >= gameData.monsterDeadRemoveCount
  }

  /** Death ends the walk. `sceneInfo_monsterDead` is sent again with each later hit on the corpse. */
  override setHP(current: number, total: number) {
    super.setHP(current, total)
    if (this.getHp() > 0) return
    this.walkStop()
    const { dispatcher } = facade
    dispatcher.tell(EventNames.sceneInfo_monsterDead, this.getObjId())
  }

  override getObjServerId() {
    return this.sceneModule.sceneInfo.sceneMonsterList.changeMonsterId(this.getObjId())
  }

  override dispose() {
    super.dispose()
    this.characterInfo?.dispose()
  }

  private getHitOffsetY() {
    if (this.figureTemplate) return this.figureTemplate.getHitPosY()
    if (!this.template || hasFigure(this.template)) return 0
    return gameData.allTemplates.effectTemplateList.getEffect(this.template.figureId)?.hitPosY ?? 0
  }
}
