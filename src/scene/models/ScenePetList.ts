import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SceneInfo } from '../SceneInfo'
import type { PetInfo } from './PetInfo'
import { removeItem, takeFirst } from './removeItem'
import { SceneObjectTable } from './SceneObjectTable'

/** Waiting pets appear one by one, at this interval. */
const TICKS_PER_APPEARANCE = 7

/** The players' pets, by the ids of their owners. Each pet is shown after its owner. */
export class ScenePetList extends EventDispatcher {
  selfPet: PetInfo | null = null
  private readonly petList = new SceneObjectTable<PetInfo>()
  /** Pets on the map that are not shown yet. */
  private readonly waitingList: PetInfo[] = []
  private _frameCount = 0

  constructor(private readonly sceneInfo: SceneInfo) {
    super()
    facade.ticker.addTick(this.tick, this)
  }

  addPet(pet: PetInfo) {
    if (!gameData.allTemplates.copyTemplateList.isShowPet(gameData.copyInfo.currentId)) {
      pet.dispose()
      return
    }
    this.petList.set(pet.getObjId(), pet)
    if (pet.ownerId === gameData.selfPlayerInfo?.userId) {
      this.selfPet = pet
      this.tell(EventNames.sceneInfo_addPet, pet)
    } else this.waitingList.push(pet)
  }

  removePet(id: number) {
    const pet = this.petList.get(id)
    if (!pet) return
    removeItem(this.waitingList, pet)
    this.petList.delete(id)
    if (this.selfPet === pet) this.selfPet = null
    this.tell(EventNames.sceneInfo_removePet, pet)
    pet.dispose()
  }

  getPet(id: number) {
    return this.petList.get(id)
  }

  tick() {
    if (++this._frameCount < TICKS_PER_APPEARANCE) return
    this._frameCount = 0
    const pet = this.getSceneHasAdd()
    if (pet) this.tell(EventNames.sceneInfo_addPet, pet)
  }

  /** Takes the first pet whose owner is already shown off the waiting list. */
  getSceneHasAdd() {
    const { scenePlayerList } = this.sceneInfo
    return takeFirst(this.waitingList, pet => scenePlayerList.playerNotInWaiting(pet.ownerId))
  }

  clear() {
    this.waitingList.length = 0
    this.selfPet = null
    this.petList.disposeAll()
  }
}
