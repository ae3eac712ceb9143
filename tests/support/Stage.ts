import { maps } from '../../sandbox/content/ids'
import { gameData } from '../../src/core/roots'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import type { Point } from '../../src/engine/geometry'
import { FigurePlayerInfo } from '../../src/features/player/FigurePlayerInfo'
import { SelfPlayerInfo } from '../../src/features/player/SelfPlayerInfo'
import type { StyleList } from '../../src/render/CharacterInfo'
import { CollectInfo } from '../../src/scene/models/CollectInfo'
import { DropInfo } from '../../src/scene/models/DropInfo'
import { MonsterInfo } from '../../src/scene/models/MonsterInfo'
import { PetInfo } from '../../src/scene/models/PetInfo'
import { ScenePlayerInfo } from '../../src/scene/models/ScenePlayerInfo'
import { SelfPetInfo } from '../../src/scene/models/SelfPetInfo'
import { SelfScenePlayerInfo } from '../../src/scene/models/SelfScenePlayerInfo'
import { SceneModule } from '../../src/scene/SceneModule'

export const SELF_ID = 7

interface Looks {
  nick?: string
  career?: number
  styles?: StyleList
}

/**
 * The game's scene on one of the sandbox's maps, without a server: the test adds the figures. `gameData`, `facade` and
 * the template tables must exist before.
 */
export class Stage {
  readonly scene = new SceneModule()
  readonly selfInfo = new SelfPlayerInfo()
  private lastObjectId = 100

  /** Pass null to begin without a map. */
  constructor(map: keyof typeof maps | null = 'valley') {
    this.selfInfo.userId = SELF_ID
    this.selfInfo.level = 10
    gameData.selfPlayerInfo = this.selfInfo
    this.scene.setup()
    if (map) this.enterMap(map)
  }

  /** Takes the player to a map, as the server's answer does. */
  enterMap(map: keyof typeof maps) {
    this.scene.mapEntry.enterMap(maps[map].id)
    this.scene.intoMap(0, 0)
  }

  addSelf(place: Readonly<Point>, looks: Looks = {}) {
    dress(this.selfInfo, looks)
    const self = new SelfScenePlayerInfo(this.selfInfo, this.scene)
    self.speed = 6
    self.setHP(100, 100)
    self.setPos(place)
    this.scene.sceneInfo.scenePlayerList.addPlayer(self)
    return self
  }

  addPlayer(place: Readonly<Point>, looks: Looks = {}, id = ++this.lastObjectId) {
    const figureInfo = new FigurePlayerInfo()
    figureInfo.userId = id
    dress(figureInfo, looks)
    const player = new ScenePlayerInfo(figureInfo, this.scene)
    player.speed = 6
    player.setHP(100, 100)
    player.setPos(place)
    this.scene.sceneInfo.scenePlayerList.addPlayer(player)
    return player
  }

  /** Adds a player's pet, with the look that is in the player's style list. */
  addPet(owner: ScenePlayerInfo) {
    const isOwn = owner.getObjId() === SELF_ID
    const pet = isOwn ? new SelfPetInfo(this.scene) : new PetInfo(this.scene)
    const styles = owner.figureInfo.characterInfo.getStyleList()
    pet.initTemplate(0, Number(styles?.[CommonStaticType.style_fashion_pet] ?? 0))
    pet.ownerId = owner.getObjId()
    pet.setObjId(owner.getObjId())
    pet.setFollower(owner)
    pet.speed = owner.speed
    const { x, y } = owner.getPos()
    pet.setPos({ x: x + 60, y: y + 20 })
    this.scene.sceneInfo.scenePetList.addPet(pet)
    return pet
  }

  addMonster(templateId: number, place: Readonly<Point>, id = ++this.lastObjectId) {
    const monster = new MonsterInfo(this.scene)
    monster.setObjId(id)
    monster.setTemplateId(templateId)
    monster.speed = 3
    monster.setHP(100, 100)
    monster.setPos(place)
    this.scene.sceneInfo.sceneMonsterList.addMonster(monster)
    return monster
  }

  addDrop(itemId: number, place: Readonly<Point>, id = ++this.lastObjectId) {
    const drop = new DropInfo(this.scene)
    drop.setObjId(id)
    drop.initTemplate(itemId)
    drop.setPos(place)
    this.scene.sceneInfo.sceneDropList.addDrop(drop)
    return drop
  }

  addCollect(templateId: number, place: Readonly<Point>, id = ++this.lastObjectId) {
    const collect = new CollectInfo(this.scene)
    collect.setObjId(id)
    collect.initTemplate(templateId)
    collect.setPos(place)
    this.scene.sceneInfo.sceneCollectList.addCollect(collect)
    return collect
  }
}

function dress(info: FigurePlayerInfo, { nick = '青云', career = 1, styles = {} }: Looks) {
  info.nick = nick
  info.career = career
  info.characterInfo.updateStyle(styles)
}
