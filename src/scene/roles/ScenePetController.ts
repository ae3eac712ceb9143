import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SceneController } from '../map/SceneController'
import type { PetInfo } from '../models/PetInfo'
import { ObjectViewController } from './ObjectViewController'
import { ScenePet } from './ScenePet'
import { SelfScenePet } from './SelfScenePet'

/** Shows the pets of all players that are shown. */
export class ScenePetController extends ObjectViewController<PetInfo, ScenePet> {
  /** The view of the local player's pet. */
  selfPet: SelfScenePet | null = null

  constructor(sceneController: SceneController) {
    const { scenePetList } = sceneController.sceneInfo
    super(sceneController, scenePetList, EventNames.sceneInfo_addPet, EventNames.sceneInfo_removePet)
  }

  /** A pet has its owner's id. */
  getPet(ownerId: number) {
    const info = this.sceneInfo.scenePetList.getPet(ownerId)
    return info && this.getView(info)
  }

  /** Shows or hides each pet. Called when players have become visible or invisible. */
  updateFigureList() {
    for (const [info, view] of this.views) view.setShown(this.checkShow(info))
  }

  protected override makeView(info: PetInfo) {
    if (info.ownerId !== gameData.selfPlayerInfo?.userId) return new ScenePet()
    this.selfPet = new SelfScenePet()
    return this.selfPet
  }

  protected override checkShow(info: PetInfo) {
    return this.sceneModule.roleVisibleTester.checkPetShow(info)
  }

  protected override removeView(info: PetInfo) {
    if (this.selfPet && this.getView(info) === this.selfPet) this.selfPet = null
    super.removeView(info)
  }
}
