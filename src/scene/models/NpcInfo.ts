import { facade, gameData } from '../../core/roots'
import { AnimaTypeTable } from '../../data/AnimaTypeTable'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { FigureTemplateInfo } from '../../data/templates/FigureTemplateList'
import type { NpcTemplateInfo } from '../../data/templates/NpcTemplateList'
import type { Color } from '../../engine/geometry'
import type { CharacterInfo } from '../../render/CharacterInfo'
import type { SceneModule } from '../SceneModule'
import { hasFigure } from './hasFigure'
import { SceneObjectInfo } from './SceneObjectInfo'

/** What an NPC's tasks offer the player, shown by the icon over its head. */
export const NpcTaskState = {
  none: 0,
  canSubmit: 1,
  canAccept: 2,
  notFinished: 3,
} as const

/** An NPC on the map. */
export class NpcInfo extends SceneObjectInfo {
  figureTemplate: FigureTemplateInfo | null = null
  private _characterInfo: CharacterInfo | null = null
  private taskState: number = NpcTaskState.none

  constructor(
    sceneModule: SceneModule,
    private readonly _template: NpcTemplateInfo,
  ) {
    super(sceneModule)
    if (!hasFigure(_template)) return
    const { figureId } = _template
    const figure = gameData.allTemplates.figureTemplateList.getFigure(figureId)
    this.figureTemplate = figure?.getFigureTemplate() ?? null
    this._characterInfo = facade.getCharacterInfo(figureId, AnimaTypeTable.stand)
  }

  getTemplate() {
    return this._template
  }

  getCharacterInfo() {
    return this._characterInfo
  }

  override getName() {
    return this._template.name
  }

  override getNameColor(): Readonly<Color> {
    return ColorType.lightGreen
  }

  override getObjId() {
    return this._template.templateId
  }

  override getObjType(): number {
    return CommonStaticType.soType_npc
  }

  /** One of `NpcTaskState`. */
  getTaskState() {
    return this.taskState
  }

  setTaskState(value: number) {
    if (this.taskState === value) return
    this.taskState = value
    this.tell(EventNames.sceneInfo_npcState)
  }

  override dispose() {
    super.dispose()
    this._characterInfo?.dispose()
  }
}
