import { type Garden, gardenOf } from '../../sandbox/server/features/home/Garden'
import { befriend } from '../../sandbox/server/friends'
import type { Guest } from '../../sandbox/server/Guest'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import { addMoney, countMoney } from '../../sandbox/server/money'
import type { Role } from '../../sandbox/server/Role'
import { facade } from '../../src/core/roots'
import { ModuleIds } from '../../src/data/ModuleIds'
import type { Sprite } from '../../src/engine/Sprite'
import { GardenAction, gardenRequest } from '../../src/features/home/homeMessages'
import type { Game } from './Game'

const START_DIAMONDS = 1000
const LAND_COUNT = 20
/** The level at which players get a garden, or higher. */
const LEVEL = 60
const GARDENER = '青云'

const CROP_PICTURE = /7_210_(\d+)/

/** Plays a role with a new garden, whose friend has a garden, too. */
export class GardenDriver {
  private constructor(
    readonly game: Game,
    readonly role: Role,
    readonly friend: Guest,
  ) {}

  /** Enters the world. Before that, `prepare` can change the garden on the server. */
  static async start(game: Game, prepare: (garden: Garden) => unknown = () => {}) {
    const role = game.world.addRole(GARDENER, HOME_SERVER, GARDENER, 1, LEVEL)
    addMoney(role, 'diamonds', START_DIAMONDS)
    const friend = game.addGuest('甲', { level: LEVEL })
    befriend(role, friend.role)
    prepare(gardenOf(role))
    await game.enter(GARDENER)
    return new GardenDriver(game, role, friend)
  }

  /** The player's garden as the server has it. */
  get garden() {
    return gardenOf(this.role)
  }

  get friendGarden() {
    return gardenOf(this.friend.role)
  }

  get spentDiamonds() {
    return START_DIAMONDS - countMoney(this.role, 'anyDiamonds')
  }

  async open() {
    facade.moduleManager.openModule(ModuleIds.home)
    await this.game.step(10)
  }

  /** Plants a seed with the same request as the seed window. */
  async sow(seedId: number) {
    facade.homeMessageSender.sendPlant(GardenAction.plant, seedId)
    await this.game.step(20)
  }

  /** Sends a garden request of the friend, by default with the player's id as its argument. */
  async friendDoes(action: keyof typeof GardenAction, argument = this.role.id) {
    this.friend.post(gardenRequest, { operation: GardenAction[action], argument })
    // First the answers arrive, and then the garden shows them.
    await this.game.step(5)
    await this.game.step(40)
  }

  /** Lets time pass without a frame, as when a phone puts the page to sleep. */
  async sleep(seconds: number) {
    const { clock } = this.game
    clock.advance(seconds * 1000)
    await this.game.step(3)
  }

  /** Skips time on the server, with everything that happens meanwhile. */
  async skipTime(seconds: number) {
    await this.game.skip(seconds / 3600)
    await this.game.step(3)
  }

  /** Opens the drawer with the friends by its handle, the only part that can be seen. */
  async openDrawer() {
    const drawer = this.game.find('friendBtn')!
    const { x, y } = drawer.toScene({ x: drawer.width / 2, y: drawer.height - 20 })
    await this.game.touch(x, y)
    await this.game.step(40)
  }

  /** Lists the numbers in the names of the crops' pictures, for all lands that can be seen. */
  listCrops() {
    const lands = Array.from({ length: LAND_COUNT }, (_, i) => this.game.find(`land${i + 1}`))
    const pictures = lands.flatMap(land => land?.children ?? []) as Sprite[]
    const names = pictures.map(picture => picture.getSpriteFrame()?.name ?? '')
    return names.flatMap(name => name.match(CROP_PICTURE)?.[1] ?? []).map(Number)
  }
}
