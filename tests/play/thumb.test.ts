import { expect, vi } from 'vitest'
import { seededRandom } from '../../sandbox/seededRandom'
import { facade, gameData } from '../../src/core/roots'
import { type Reminder, ReminderType } from '../../src/data/ReminderType'
import { describe, listAllButtons } from '../support/buttons'
import { Finger } from '../support/Finger'
import type { Game } from '../support/Game'
import { holdAnswers } from '../support/holdAnswers'
import { listPanels } from '../support/panelEntries'
import { play } from '../support/play'

const PRESSES = 500
/** The chance with each press that the connection becomes slow, or fast again. */
const CONNECTION_CHANGES = 0.05
/** The longest pause between two presses, in frames. */
const PAUSE = 40
/** Frames after which the client no longer waits for an answer. */
const PATIENCE = 660
/** Frames after a login until all red dots are counted. */
const COUNTING_TIME = 400

/** A player who presses buttons at random, and waits for no answer. The same seed leads to the same presses. */
class Thumb {
  /** The names of everything that was pressed, for the report of a fault. */
  readonly presses: string[] = []
  private readonly chance: () => number
  private heldAnswers: (() => void) | null = null

  constructor(
    private readonly game: Game,
    private readonly name: string,
    seed: number,
  ) {
    this.chance = seededRandom(seed)
    vi.spyOn(Math, 'random').mockImplementation(seededRandom(seed))
  }

  async press() {
    if (!this.player) await this.logInAgain()
    if (this.chance() < CONNECTION_CHANGES) this.changeConnection()
    if (facade.layerManager.hasWindow) {
      const button = this.pick(listAllButtons(this.game.scene))
      this.presses.push(describe(button))
      new Finger().press(button)
    } else {
      const { name, open } = this.pick(listPanels().filter(({ name }) => name.startsWith('tab')))
      this.presses.push(name)
      open()
    }
    await this.game.step(Math.floor(this.chance() * PAUSE))
  }

  /** Waits until all answers are there, and leaves the copy if the player is in one. */
  async rest() {
    this.releaseAnswers()
    await this.game.step(PATIENCE)
    if (!this.player || gameData.copyInfo.currentId > 0) await this.logInAgain()
  }

  async logInAgain() {
    this.releaseAnswers()
    facade.sdk.logout()
    await this.game.until('the login', () => this.game.find('accountField'))
    await this.game.enter(this.name)
    await this.game.step(COUNTING_TIME)
  }

  /** Undefined at the login, and while the player changes the map. */
  get player() {
    return this.game.world.activePlayers().find(({ hero }) => hero.zone)
  }

  private changeConnection() {
    if (this.heldAnswers) this.releaseAnswers()
    else this.heldAnswers = holdAnswers(this.player!)
  }

  private releaseAnswers() {
    this.heldAnswers?.()
    this.heldAnswers = null
  }

  private pick<T>(list: readonly T[]) {
    return list[Math.floor(this.chance() * list.length)]!
  }
}

const readClient = () => ({
  level: gameData.selfPlayerInfo!.level,
  money: gameData.selfPlayerInfo!.moneyInfo.list,
  things: listThings([...gameData.itemInfoList.list.values()]),
})

const readServer = ({ self, inventory }: NonNullable<Thumb['player']>['role']) => ({
  level: self.level,
  money: self.money.amounts,
  things: listThings(inventory.listAll()),
})

const listThings = (things: readonly { id: number; templateId: number; count: number }[]) =>
  things.map(({ id, templateId, count }) => `${id}: ${count} of ${templateId}`).sort()

/** The red dots that are on, but for the online award, which comes by itself after some time. */
const readDots = () =>
  (Object.keys(ReminderType) as Reminder[]).filter(
    name => name !== 'onlineNum' && facade.playerInfoTester![name] > 0,
  )

for (const [name, seed] of [
  ['云中鹤', 1],
  ['云中鹤', 2],
  ['听雪楼主', 32],
  ['听雪楼主', 506],
] as const) {
  play(
    `${name} presses buttons at random, and the client still knows what the server has (seed ${seed})`,
    async game => {
      await game.enter(name)
      const thumb = new Thumb(game, name, seed)
      for (let i = 0; i < PRESSES; i++) await thumb.press()
      await thumb.rest()
      const lastPresses = thumb.presses.slice(-20).join(', ')
      expect(readClient(), lastPresses).toEqual(readServer(thumb.player!.role))
      const dots = readDots()
      await thumb.logInAgain()
      expect(dots, lastPresses).toEqual(readDots())
    },
  )
}
