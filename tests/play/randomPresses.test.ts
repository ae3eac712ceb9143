import { expect, vi } from 'vitest'
import { seededRandom } from '../../sandbox/seededRandom'
import type { Role } from '../../sandbox/server/Role'
import { findItemRow } from '../../sandbox/server/rows'
import { facade, gameData } from '../../src/core/roots'
import { type Reminder, ReminderType } from '../../src/data/ReminderType'
import { describeButton, listAllButtons } from '../support/buttons'
import { Finger } from '../support/Finger'
import type { Game } from '../support/Game'
import { holdAnswers } from '../support/holdAnswers'
import { muteLog } from '../support/muteLog'
import { listPanels } from '../support/panelEntries'
import { play } from '../support/play'

const PRESSES = 500
/** The last presses that the report of a fault lists. */
const REPORTED_PRESSES = 20
/** The chance with each press that the connection becomes slow, or fast again. */
const CONNECTION_CHANGE_CHANCE = 0.05
/** The longest pause between two presses, in frames. */
const MAX_PAUSE = 40
/** Frames after which the client no longer waits for an answer. */
const ANSWER_TIMEOUT = 660
/** Frames after a login until all red dots are counted. */
const DOT_COUNTING_FRAMES = 400

/** A player who presses buttons at random, and waits for no answer. The same seed leads to the same presses. */
class RandomPlayer {
  private readonly presses: string[] = []
  private readonly random: () => number
  /** Delivers the server's messages while they are held back, and is null while the connection is fast. */
  private releaseAnswers: (() => void) | null = null

  constructor(
    private readonly game: Game,
    private readonly roleName: string,
    seed: number,
  ) {
    this.random = seededRandom(seed)
    vi.spyOn(Math, 'random').mockImplementation(seededRandom(seed))
  }

  /** The player on the server. Undefined at the login, and while he changes the map. */
  get player() {
    return this.game.world.activePlayers().find(({ hero }) => hero.zone)
  }

  get lastPresses() {
    return this.presses.slice(-REPORTED_PRESSES).join(', ')
  }

  /** Presses a button of the open windows, or opens a tab if there is no window. */
  async press() {
    if (!this.player) await this.logInAgain()
    if (this.random() < CONNECTION_CHANGE_CHANCE) this.changeConnection()
    if (facade.layerManager.hasWindow) {
      const button = this.pick(listAllButtons(this.game.scene))
      this.presses.push(describeButton(button))
      new Finger().press(button)
    } else {
      const tab = this.pick(listPanels().filter(({ isTab }) => isTab))
      this.presses.push(tab.name)
      tab.open()
    }
    await this.game.step(Math.floor(this.random() * MAX_PAUSE))
  }

  /** Waits until all answers are there, and leaves the copy if the player is in one. */
  async waitForAnswers() {
    this.endSlowConnection()
    await this.game.step(ANSWER_TIMEOUT)
    // The player may have picked up an item in the last frame. The server's answer arrives without another frame.
    await this.game.step(0)
    if (!this.player || gameData.copyInfo.currentId > 0) await this.logInAgain()
  }

  async logInAgain() {
    this.endSlowConnection()
    facade.sdk.logout()
    await this.game.until('the login', () => this.game.find('accountField'))
    await this.game.enter(this.roleName)
    await this.game.step(DOT_COUNTING_FRAMES)
  }

  private changeConnection() {
    if (this.releaseAnswers) this.endSlowConnection()
    else this.releaseAnswers = holdAnswers(this.player!)
  }

  private endSlowConnection() {
    this.releaseAnswers?.()
    this.releaseAnswers = null
  }

  private pick<T>(list: readonly T[]) {
    return list[Math.floor(this.random() * list.length)]!
  }
}

// ---- what the client and the server know about the player

const readClient = () => ({
  level: gameData.selfPlayerInfo!.level,
  money: gameData.selfPlayerInfo!.moneyInfo.list,
  items: listItems([...gameData.itemInfoList.list.values()]),
})

const readServer = ({ self, inventory }: Role) => ({
  level: self.level,
  money: self.money.amounts,
  items: listItems(inventory.listAll()),
})

const listItems = (items: readonly { id: number; templateId: number; count: number }[]) =>
  items
    .map(({ id, templateId, count }) => `${id}: ${count} ${findItemRow(templateId)?.name} (${templateId})`)
    .sort()

/** The red dots that are on, but for the online award, which comes by itself after some time. */
const listRedDots = () =>
  (Object.keys(ReminderType) as Reminder[]).filter(
    name => name !== 'onlineNum' && facade.playerInfoTester![name] > 0,
  )

for (const [roleName, seed] of [
  ['云中鹤', 1],
  ['云中鹤', 2],
  ['听雪楼主', 32],
  ['听雪楼主', 506],
] as const) {
  play(
    `the role ${roleName} presses random buttons, and the client still knows what the server has (seed ${seed})`,
    async game => {
      muteLog()
      await game.enter(roleName)
      const randomPlayer = new RandomPlayer(game, roleName, seed)
      for (let i = 0; i < PRESSES; i++) await randomPlayer.press()
      await randomPlayer.waitForAnswers()
      const { player, lastPresses } = randomPlayer
      const known = readClient()
      const wrongData = `the client does not know what the player has on the server, after ${lastPresses}`
      expect(known, wrongData).toEqual(readServer(player!.role))

      const redDots = listRedDots()
      await randomPlayer.logInAgain()
      const wrongDots = `the red dots change with a new login, so they were wrong after ${lastPresses}`
      expect(redDots, wrongDots).toEqual(listRedDots())
    },
  )
}
