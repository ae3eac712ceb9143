import { expect } from 'vitest'
import type { Playing } from '../../sandbox/server/Player'
import { tasksOf } from '../../sandbox/server/TaskBook'
import { gameData } from '../../src/core/roots'
import type { Node } from '../../src/engine/Node'
import { GuideClickContainer } from '../../src/features/tasks/guide/GuideClickContainer'
import { GuideRiderView } from '../../src/features/tasks/story/GuideRiderView'
import { SceneTaskItem } from '../../src/features/tasks/track/SceneTaskItem'
import { QVImageView } from '../../src/ui/widgets/QVImageView'
import type { QVLabel } from '../../src/ui/widgets/QVLabel'
import { Finger } from './Finger'
import { findCell, findNode } from './findNode'
import type { Game } from './Game'
import { MenuHand } from './MenuHand'
import { Traveller } from './Traveller'

/** Of gifts, tasks, awards, results and congratulations. */
const BUTTONS = ['openBtn', 'okBtn', 'taskBtn', 'getBtn', 'outBtn', 'OKBtn', 'OKBtn_Copy0']
/** Where the panel of a newcomer's copy points. */
const PLANT = 'ImageView_974199__3'
/** Before the titles of the main story. */
const MAIN = '[主]'
/** Frames between two looks, and those after which a player who sees nothing happen touches again. */
const [STEP, PATIENCE] = [10, 120]
/** In seconds: how long nothing may come forward, and how long there may be nothing to do. */
const [STILL, IDLE] = [60, 180]

interface Nature {
  /** He reads each talk to its end, without a touch. */
  isReader?: boolean
  /** So often he dies without a complaint. */
  falls?: number
}

/**
 * Touches only what he is offered: gifts and talks, what the finger points at, the track, and in copies the automatic
 * fight. He touches what he sees at that moment, and whether anybody took it shows in what comes of it.
 */
export class Newcomer {
  private readonly traveller: Traveller
  /** The kind of task that he has touched last. */
  private pursued = ''
  private idle = 0
  private standing = ''
  private movedAt = 0
  private falls = 0
  private isDown = false

  constructor(
    private readonly game: Game,
    private readonly player: Playing,
    private readonly nature: Nature = {},
  ) {
    this.traveller = new Traveller(game)
  }

  /** Fails with what newcomers complain about: a death, a count that stands still, and nothing to do. */
  async playUntil(isOver: () => boolean) {
    this.movedAt = this.game.clock.now
    while (!isOver()) {
      // One by one: he touches again before there is an answer.
      for (let frame = 0; frame < STEP; frame++) await this.game.step()
      if (!this.player.hero.zone || !this.traveller.isThere) continue
      this.countFalls()
      this.watch()
      if (!this.isDown) this.act()
    }
  }

  private get level() {
    return this.player.role.self.level
  }

  private describe() {
    return `at level ${this.level} he reads ${this.game.texts().join(' / ')}`
  }

  private countFalls() {
    const { isDead } = this.player.hero
    if (isDead && !this.isDown) this.falls++
    this.isDown = isDead
    expect(this.falls, `his falls; ${this.describe()}`).toBeLessThanOrEqual(this.nature.falls ?? 0)
  }

  /** His tasks and their counts, and in a copy how far he is and what his foes have left of their lives. */
  private watch() {
    const { open, last } = tasksOf(this.player.role)
    const counts = [...open.values()].map(({ row, missing }) => [row.id, ...missing])
    const { currentId, currentCopyInfo } = gameData.copyInfo
    const standing = JSON.stringify([
      counts,
      [...last.values()].map(({ row }) => row.id),
      currentId,
      currentCopyInfo?.currentWave,
      currentId > 0 && [...this.player.hero.zone!.monsters.values()].map(({ hp }) => hp),
    ])
    const { now } = this.game.clock
    if (standing !== this.standing) this.movedAt = now
    this.standing = standing
    const isOffered = currentId > 0 || this.findTask() !== undefined
    const seconds = (now - this.movedAt) / 1000
    if (seconds > (isOffered ? STILL : IDLE)) throw new Error(`Nothing comes forward: ${this.describe()}`)
  }

  private act() {
    const { self } = this.traveller
    const isAtWork = self.isWalking || self.stateInfo.getAttacking() || self.getCollectId() >= 0
    const isBusy = isAtWork || self.stateInfo.getAFK()
    this.idle = isBusy ? 0 : this.idle + STEP
    if (this.answer() || (!isAtWork && this.gather())) this.idle = 0
    else if (gameData.copyInfo.currentId > 0) {
      if (this.idle >= PATIENCE) this.fight()
    } else this.pursue()
  }

  /** What stands over the world and waits for him. */
  private answer() {
    const { scene } = this.game
    const { x, y } = { x: gameData.winWidth / 2, y: gameData.winHeight / 2 }
    if (findNode(scene, node => node instanceof GuideRiderView)) {
      new Finger().down(x, y - 100).up(x, y + 100)
      return true
    }
    if (findNode(scene, node => node instanceof GuideClickContainer)) {
      new Finger().tap(x, y)
      return true
    }
    const isTalk = this.game.find('jumpBtn') !== null
    if (isTalk && this.nature.isReader) return true
    const names = isTalk ? ['bg'] : BUTTONS
    const button = findNode(scene, node => names.includes(node.name)) ?? this.findOffer()
    if (button) new Finger().press(button)
    return button !== null
  }

  /** The first thing that somebody has for him. */
  private findOffer() {
    return this.game.find('dialogLabel') && findCell(this.game.find('itemLayer'), 0)
  }

  private gather() {
    const plant = this.game.find(PLANT)
    if (!(plant instanceof QVImageView) || !plant.isTouchEnabled()) return false
    new Finger().press(plant)
    return true
  }

  /** The main task comes first, as soon as he has its level; he leaves anything else for it. */
  private pursue() {
    const task = this.findTask()
    const kind = task && readText(task, 'titleLabel').slice(0, 3)
    const isPursued = kind === this.pursued && (kind !== MAIN || isSelected(task!))
    if (!task || (isPursued && this.idle < PATIENCE)) return
    this.idle = 0
    new Finger().press(task)
    // Something may have come before it.
    if (isSelected(task)) this.pursued = kind!
  }

  private findTask() {
    const rows: SceneTaskItem[] = []
    findNode(this.game.scene, node => {
      if (node instanceof SceneTaskItem) rows.push(node)
      return false
    })
    const isOpen = (row: SceneTaskItem) => !readText(row, 'styleLabel').endsWith('级)')
    return rows.sort((one, other) => other.y - one.y).find(isOpen)
  }

  private fight() {
    this.idle = 0
    const hand = new MenuHand(this.game)
    if (!hand.isThere('afk')) return
    const { x, y } = hand.menu.icons.get('afk')!
    new Finger().tap(x, y)
  }
}

const isSelected = (task: Node) => task.getChildByName('selectFrame')?.visible === true
const readText = (row: Node, name: string) => (row.getChildByName(name) as QVLabel).text
