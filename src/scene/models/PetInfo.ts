import { facade, gameData } from '../../core/roots'
import { AnimaTypeTable } from '../../data/AnimaTypeTable'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { FigureTemplateInfo } from '../../data/templates/FigureTemplateList'
import type { Color } from '../../engine/geometry'
import { CharacterInfo } from '../../render/CharacterInfo'
import { FighterObjectInfo } from './FighterObjectInfo'
import type { ScenePlayerInfo } from './ScenePlayerInfo'

/** Pets appear at a random place near their owner, at most this far away in x and in y. */
const MAX_OFFSET_FROM_OWNER = 120
/** After how many moves of its owner a pet checks the distance to him. */
const OWNER_MOVES_PER_CHECK = 4

/** The common columns of the tables for fashions and for upgrade stages. */
interface PetLook {
  readonly name: string
  readonly figureId: number
}

/** A player's pet. It follows its owner by itself, and has its owner's id. */
export class PetInfo extends FighterObjectInfo {
  template: PetLook | null = null
  figureTemplate: FigureTemplateInfo | null = null
  /** Created by `initTemplate`. */
  characterInfo: CharacterInfo | null = null
  ownerId = 0
  private owner: ScenePlayerInfo | null = null
  private ownerMoveCount = 0

  /** A fashion replaces the look that belongs to the pet's upgrade stage. */
  initTemplate(stageId = 0, fashionId = 0) {
    const { advanceTemplateList, fashionTemplateList } = gameData.allTemplates
    const { style_Pet } = CommonStaticType
    if (fashionId !== 0) this.template = fashionTemplateList.getFashion(fashionId) ?? null
    else if (stageId !== 0) this.template = advanceTemplateList.getStageInfo(style_Pet, stageId) ?? null
    if (this.template) this.updateFigure(this.template.figureId)
    this.tell(EventNames.sceneInfo_petUpdate)
  }

  /** A pet whose figure is unknown keeps its previous one. */
  private updateFigure(figureId: number) {
    const figure = gameData.allTemplates.figureTemplateList.getFigure(figureId)
    if (!figure) return
    this.figureTemplate = figure
    const kind = figure.getType()
    this.characterInfo ??= new CharacterInfo(kind, AnimaTypeTable.stand)
    this.characterInfo.updateStyle({ [kind]: figureId })
  }

  override getName() {
    return this.template?.name ?? ''
  }

  override getNameColor(): Readonly<Color> {
    return ColorType.nameBlue
  }

  override getObjType(): number {
    return CommonStaticType.soType_pet
  }

  override getLevel() {
    return this.owner?.getLevel() ?? 0
  }

  override canBeSelect() {
    return false
  }

  getOwner() {
    return this.owner
  }

  /** Sets the owner, whom the pet follows. */
  setFollower(owner: ScenePlayerInfo | null) {
    if (this.owner === owner) return
    this.owner?.removeEventListener(EventNames.playerInfo_move, this.followerMoveHandler, this)
    this.owner?.removeEventListener(EventNames.playerInfo_dispose, this.followerDisposeHandler, this)
    this.owner = owner
    owner?.addEventListener(EventNames.playerInfo_move, this.followerMoveHandler, this)
    owner?.addEventListener(EventNames.playerInfo_dispose, this.followerDisposeHandler, this)
  }

  placeNearOwner() {
    if (!this.owner) return
    const { x, y } = this.owner.getPos()
    const randomOffset = () => (Math.random() * 2 - 1) * MAX_OFFSET_FROM_OWNER
    this.teleport({ x: x + randomOffset(), y: y + randomOffset() })
  }

  /** Called when the owner was teleported. */
  teleportIfLeftBehind() {
    if (this.isLeftBehind()) this.placeNearOwner()
  }

  /** A pet that was left behind walks straight to its owner, and stops a few steps before him. */
  followerMoveHandler() {
    this.ownerMoveCount++
    if (this.ownerMoveCount % OWNER_MOVES_PER_CHECK !== 0) return
    if (!this.owner || !this.isLeftBehind()) return
    const straightPath = [{ ...this.getPos() }, { ...this.owner.getPos() }]
    this.setPath(this.sceneModule.walkTester.cutPathEnd(straightPath, gameData.petFollowDistance))
  }

  private isLeftBehind() {
    if (!this.owner) return false
    const distance = facade.stringUtils.getDistance(this.getPos(), this.owner.getPos())
    return distance > gameData.petFollowMaxDistance
  }

  followerDisposeHandler() {
    this.setFollower(null)
  }

  override dispose() {
    this.setFollower(null)
    super.dispose()
    this.characterInfo?.dispose()
  }
}
