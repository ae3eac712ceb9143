import { type Garden, gardenOf } from '../../sandbox/server/features/home/Garden'
import { befriend } from '../../sandbox/server/friends'
import type { Guest } from '../../sandbox/server/Guest'
import { addMoney, countMoney } from '../../sandbox/server/money'
import type { Role } from '../../sandbox/server/Role'
import { facade } from '../../src/core/roots'
import { ModuleIds } from '../../src/data/ModuleIds'
import type { Sprite } from '../../src/engine/Sprite'
import { GardenAction, gardenRequest } from '../../src/features/home/homeMessages'
import type { Game } from './Game'

const DIAMONDS = 1000
const LANDS = 20

/** Plays a role with a new garden and a friend who has one, too. */
export class GardenDriver {
  private constructor(
    readonly game: Game,
    readonly role: Role,
    readonly friend: Guest,
  ) {}

  /** Logs in; `prepare` may change the garden on the server before. */
  static async meet(game: Game, prepare: (garden: Garden) => unknown = () => {}) {
    const role = game.world.addRole('青云', 301, '青云', 1, 60)
    addMoney(role, 'diamonds', DIAMONDS)
    const friend = game.addGuest('甲', { level: 60 })
    befriend(role, friend.role)
    prepare(gardenOf(role))
    await game.enter('青云')
    return new GardenDriver(game, role, friend)
  }

  /** The player's garden as the server has it. */
  get garden() {
    return gardenOf(this.role)
  }

  get friendGarden() {
    return gardenOf(this.friend.role)
  }

  get spent() {
    return DIAMONDS - countMoney(this.role, 'anyDiamonds')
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
    await this.game.step(5)
    await this.game.step(40)
  }

  /** The clock moves on without a frame, as when a phone puts the page to sleep. */
  async sleep(seconds: number) {
    const { clock } = this.game
    clock.advanceTo(clock.time + seconds * 1000)
    await this.game.step(3)
  }

  /** Skips time on the server's clock. */
  async pass(seconds: number) {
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

  /** The numbers in the names of the crops' pictures, for all lands that can be seen. */
  listCrops() {
    const lands = Array.from({ length: LANDS }, (_, i) => this.game.find(`land${i + 1}`))
    return lands
      .flatMap(land => land?.children ?? [])
      .map(child => Number((child as Sprite).getSpriteFrame()?.name.match(/7_210_(\d+)/)?.[1]))
      .filter(number => number >= 0)
  }
}
