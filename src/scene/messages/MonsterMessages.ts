import { gameData } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { MonsterInfo } from '../models/MonsterInfo'
import type { SceneMessageSender } from '../SceneMessageSender'
import type { SceneModule } from '../SceneModule'
import { leadsSomewhere } from './paths'
import { MonsterMoveRecord, MonsterRecord } from './sceneRecords'

/** Handles the server's messages about monsters. */
export class MonsterMessages {
  constructor(
    private readonly sceneModule: SceneModule,
    private readonly sender: SceneMessageSender,
  ) {}

  monsterUpdateReturn(bytes: ByteArray) {
    for (let left = bytes.readInt(); left > 0; left--) this.updateMonster(new MonsterRecord().readFrom(bytes))
  }

  monsterMoveReturn(bytes: ByteArray) {
    const id = bytes.readInt()
    const monster = this.monsterList.getMonster(id)
    if (!monster) {
      // The server answers with all data of the monster, including its path.
      this.sender.sendMonsterMove(id)
      return
    }
    const { from, speed, path } = new MonsterMoveRecord().readFrom(bytes)
    monster.speed = speed / gameData.speedOffset
    if (monster.getHp() > 0) monster.setPath(leadsSomewhere(from, path) ? [from, ...path] : null)
  }

  monsterRemoveReturn(bytes: ByteArray) {
    const id = bytes.readInt()
    console.log('删除怪物', id)
    this.monsterList.removeMonster(id)
  }

  private get monsterList() {
    return this.sceneModule.sceneInfo.sceneMonsterList
  }

  /** A monster that is already on the map keeps its position. A dead monster's id may belong to a new one by now. */
  private updateMonster(record: MonsterRecord) {
    const known = this.findLivingMonster(record.id)
    if (!known && record.hp <= 0) return
    const monster = known ?? this.makeMonster(record.id)
    monster.warState = record.warState
    monster.setTemplateId(record.templateId)
    monster.setHP(record.hp, record.maxHp)
    monster.speed = record.speed / gameData.speedOffset
    monster.setServerState(record.serverState)
    monster.buffInfo.replaceBuffStates(record.buffStates)
    if (!known) {
      monster.setPos(record)
      this.monsterList.addMonster(monster)
    }
    const path = leadsSomewhere(record, record.path) ? record.path : null
    if (monster.getHp() > 0) monster.setPath(path)
  }

  private findLivingMonster(id: number) {
    const monster = this.monsterList.getMonster(id)
    return monster && monster.getHp() > 0 ? monster : null
  }

  private makeMonster(id: number) {
    const monster = new MonsterInfo(this.sceneModule)
    monster.setObjId(id)
    return monster
  }
}
