import type { ByteArray } from '../../net/ByteArray'
import { CollectInfo } from '../models/CollectInfo'
import { DropInfo } from '../models/DropInfo'
import { NOT_GATHERING } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'
import { CollectRecord, DropRecord } from './sceneRecords'

/** Handles the server's messages about drops and collect points. */
export class GroundMessages {
  constructor(private readonly sceneModule: SceneModule) {}

  dropItemAddReturn(bytes: ByteArray) {
    for (let left = bytes.readInt(); left > 0; left--) {
      const record = new DropRecord().readFrom(bytes)
      const known = this.dropList.getDrop(record.id)
      const drop = known ?? new DropInfo(this.sceneModule)
      if (!known) drop.setObjId(record.id)
      drop.initTemplate(record.templateId)
      drop.ownerId = record.ownerId
      drop.setPos(record)
      this.dropList.addDrop(drop)
    }
  }

  dropItemRemoveReturn(bytes: ByteArray) {
    for (let left = bytes.readInt(); left > 0; left--) this.dropList.removeDrop(bytes.readInt())
  }

  dropItemUpdateReturn(bytes: ByteArray) {
    const drop = this.dropList.getDrop(bytes.readInt())
    if (drop) drop.ownerId = bytes.readNumber()
  }

  collectUpdateReturn(bytes: ByteArray) {
    for (let left = bytes.readShort(); left > 0; left--)
      this.updateCollectPoint(new CollectRecord().readFrom(bytes))
  }

  /** Tells which players are gathering, and what. A template id of 0 means that the player has stopped. */
  collectStateReturn(bytes: ByteArray) {
    const { scenePlayerList } = this.sceneModule.sceneInfo
    for (let left = bytes.readShort(); left > 0; left--) {
      const userId = bytes.readNumber()
      const templateId = bytes.readInt()
      scenePlayerList.getPlayer(userId)?.setCollectTemplateId(templateId)
      const { selfPlayer } = scenePlayerList
      if (templateId === 0 && selfPlayer?.getObjId() === userId) selfPlayer.setCollectId(NOT_GATHERING)
    }
  }

  private get dropList() {
    return this.sceneModule.sceneInfo.sceneDropList
  }

  private updateCollectPoint({ id, place }: CollectRecord) {
    const { sceneCollectList } = this.sceneModule.sceneInfo
    if (!place) {
      sceneCollectList.removeCollect(id, true)
      return
    }
    const known = sceneCollectList.getCollect(id)
    const collect = known ?? new CollectInfo(this.sceneModule)
    if (!known) {
      collect.setObjId(id)
      collect.initTemplate(place.templateId)
    }
    collect.warState = place.warState
    collect.setPos(place)
    sceneCollectList.addCollect(collect)
  }
}
