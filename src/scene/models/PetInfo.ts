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

/** It appears somewhere near its owner. */
const SPREAD = 120
/** The owner is looked after only so often. */
const MOVES_PER_LOOK = 4

/** What the rows of fashions and of advance stages have in common. */
interface PetLook {
  readonly name: string
  readonly figureId: number
}

/** A player's pet. It follows its owner by itself, and carries its owner's id. */
export class PetInfo extends FighterObjectInfo {
  template: PetLook | null = null
  figureTemplate: FigureTemplateInfo | null = null
  /** Made with the first look. */
  characterInfo: CharacterInfo | null = null
  ownerId = 0
  private owner: ScenePlayerInfo | null = null
  private ownerMoveCount = 0

  /** A fashion hides the stage that the pet was raised to. */
  initTemplate(stageId = 0, fashionId = 0) {
    const { advanceTemplateList, fashionTemplateList, figureTemplateList } = gameData.allTemplates
    if (fashionId !== 0) this.template = fashionTemplateList.getFashion(fashionId) ?? null
    else if (stageId !== 0) {
      this.template = advanceTemplateList.getStageInfo(CommonStaticType.style_Pet, stageId) ?? null
    }
    const figureId = this.template?.figureId
    const figure = figureId ? figureTemplateList.getFigure(figureId) : undefined
    if (figureId && figure) {
      this.figureTemplate = figure
      const kind = figure.getType()
      this.characterInfo ??= new CharacterInfo(kind, AnimaTypeTable.stand)
      this.characterInfo.updateStyle({ [kind]: figureId })
    }
    this.tell(EventNames.sceneInfo_petUpdate)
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

  getFollower() {
    return this.owner
  }

  /** Whom the pet follows. */
  setFollower(owner: ScenePlayerInfo | null) {
    if (this.owner === owner) return
    this.owner?.removeEventListener(EventNames.playerInfo_move, this.followerMoveHandler, this)
    this.owner?.removeEventListener(EventNames.playerInfo_dispose, this.followerDisposeHandler, this)
    this.owner = owner
    owner?.addEventListener(EventNames.playerInfo_move, this.followerMoveHandler, this)
    owner?.addEventListener(EventNames.playerInfo_dispose, this.followerDisposeHandler, this)
  }

  appear() {
    if (!this.owner) return
    const { x, y } = this.owner.getPos()
    const spread = () => (Math.random() * 2 - 1) * SPREAD
    this.putTo({ x: x + spread(), y: y + spread() })
  }

  /** Its owner is somewhere else all at once. */
  catchUp() {
    if (this.isLeftBehind()) this.appear()
  }

  /** Left behind, it walks straight up to a few steps from its owner. */
  followerMoveHandler() {
    if (!this.owner || ++this.ownerMoveCount % MOVES_PER_LOOK !== 0 || !this.isLeftBehind()) return
    const from = this.getPos()
    const to = this.owner.getPos()
    const path = [
      { x: from.x, y: from.y },
      { x: to.x, y: to.y },
    ]
    this.setPath(this.sceneModule.walkTester.cutPathEnd(path, gameData.petFollowDistance))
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
