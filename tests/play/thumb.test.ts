import { expect, vi } from 'vitest'
import { dice } from '../../sandbox/dice'
import { facade, gameData } from '../../src/core/roots'
import { type Reminder, ReminderType } from '../../src/data/ReminderType'
import { describe, listAllButtons } from '../support/buttons'
import { Finger } from '../support/Finger'
import type { Game } from '../support/Game'
import { holdAnswers } from '../support/holdAnswers'
import { listOpenings } from '../support/openings'
import { play } from '../support/play'

const PRESSES = 500
/** So often the line becomes slow, or well again. */
const TURNS = 0.05
/** Frames between two presses, at most. */
const PAUSE = 40
/** Frames after which nobody waits for an answer any more. */
const PATIENCE = 660
/** Frames until everything that waits for a player is counted after his login. */
const COUNTING = 400

/** Who presses what he finds, reads nothing and waits for no answer. The same seed brings the same presses. */
class Thumb {
  /** They say how it came to a fault. */
  readonly steps: string[] = []
  private readonly chance: () => number
  private answer: (() => void) | null = null

  constructor(
    private readonly game: Game,
    private readonly name: string,
    seed: number,
  ) {
    this.chance = dice(seed)
    vi.spyOn(Math, 'random').mockImplementation(dice(seed))
  }

  async press() {
    if (!this.player) await this.comeBack()
    if (this.chance() < TURNS) this.turnLine()
    if (facade.layerManager.hasWindow) {
      const button = this.pick(listAllButtons(this.game.scene))
      this.steps.push(describe(button))
      new Finger().press(button)
    } else {
      const { name, open } = this.pick(listOpenings().filter(({ name }) => name.startsWith('tab')))
      this.steps.push(name)
      open()
    }
    await this.game.step(Math.floor(this.chance() * PAUSE))
  }

  /** All answers are there, and he is in no copy. */
  async rest() {
    this.hear()
    await this.game.step(PATIENCE)
    if (!this.player || gameData.copyInfo.currentId > 0) await this.comeBack()
  }

  async comeBack() {
    this.hear()
    facade.sdk.logout()
    await this.game.until('the login', () => this.game.find('accountField'))
    await this.game.enter(this.name)
    await this.game.step(COUNTING)
  }

  /** Nobody between two maps, or at the login. */
  get player() {
    return this.game.world.playing().find(({ hero }) => hero.zone)
  }

  private turnLine() {
    if (this.answer) this.hear()
    else this.answer = holdAnswers(this.player!)
  }

  private hear() {
    this.answer?.()
    this.answer = null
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

/** But for the award for being there, whose icon counts down by itself. */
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
    `${name} presses whatever there is (${seed}), and knows in the end what a new login tells him`,
    async game => {
      await game.enter(name)
      const thumb = new Thumb(game, name, seed)
      for (let i = 0; i < PRESSES; i++) await thumb.press()
      await thumb.rest()
      const way = thumb.steps.slice(-20).join(', ')
      expect(readClient(), way).toEqual(readServer(thumb.player!.role))
      const dots = readDots()
      await thumb.comeBack()
      expect(dots, way).toEqual(readDots())
    },
  )
}
