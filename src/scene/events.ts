import type { BuffInfo } from '../data/BuffInfo'
import type { SkillItem } from '../features/player/SkillItem'
import type { CollectInfo } from './models/CollectInfo'
import type { DropInfo } from './models/DropInfo'
import type { GateInfo } from './models/GateInfo'
import type { MonsterInfo } from './models/MonsterInfo'
import type { NpcInfo } from './models/NpcInfo'
import type { PetInfo } from './models/PetInfo'
import type { RemovedCollect } from './models/SceneCollectList'
import type { ScenePlayerInfo } from './models/ScenePlayerInfo'

declare module '../data/EventData' {
  interface EventData {
    /** The `mapDataPath` of the loaded map. */
    sceneInfo_mapData: string
    sceneInfo_addNpc: NpcInfo
    sceneInfo_removeNpc: NpcInfo
    sceneInfo_addPlayer: ScenePlayerInfo
    sceneInfo_removePlayer: ScenePlayerInfo
    sceneInfo_chenZhuUpdate: ScenePlayerInfo
    sceneInfo_addMonster: MonsterInfo
    sceneInfo_removeMonster: MonsterInfo
    /** The monster's id in the scene. */
    sceneInfo_monsterDead: number
    sceneInfo_addPet: PetInfo
    sceneInfo_removePet: PetInfo
    sceneInfo_addDrop: DropInfo
    sceneInfo_removeDrop: DropInfo
    sceneInfo_addCollect: CollectInfo
    sceneInfo_removeCollect: RemovedCollect
    sceneInfo_addGate: GateInfo
    sceneInfo_removeGate: GateInfo
    /** Switches automatic fighting on or off. */
    sceneInfo_afkUpdate: boolean
    sceneInfo_sendSkillOnce: SkillItem
    /** Whether the player fights automatically now. */
    playerInfo_afkChange: boolean
    playerInfo_addBuff: BuffInfo
    playerInfo_removeBuff: BuffInfo

    trigger_walkToNpc: number
    trigger_walkToMonster: number
    trigger_walkToCollect: number
    /** Map id, x and y. */
    trigger_walkToPoint: readonly number[]
    trigger_flyToMap: number
  }
}
