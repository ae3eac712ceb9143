import { expect } from 'vitest'
import type { ActivePlayer } from '../../sandbox/server/Player'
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
import { MenuDriver } from './MenuDriver'
import { Traveller } from './Traveller'

/** The buttons of gifts, tasks, awards, results and congratulations. */
const BUTTONS = ['openBtn', 'okBtn', 'taskBtn', 'getBtn', 'outBtn', 'OKBtn', 'OKBtn_Copy0']
/** The button in the follow panel of a tutorial copy that sends the player to a plant. */
const PLANT_BUTTON = 'ImageView_974199__3'
/** Stands in front of the titles of main tasks. */
const MAIN_TASK = '[主]'
/** Frames between two decisions. */
const DECISION_INTERVAL = 10
/** Frames after which a player taps again if nothing happens. */
const PATIENCE = 120
/** Seconds without any progress after which a play fails, while there is a task and while there is none. */
const MAX_STANDSTILL = 60
const MAX_IDLENESS = 180

interface NewcomerOptions {
  /** Waits until each conversation ends by itself, instead of tapping on. */
  readsConversations?: boolean
  /** How often the player may die before the play fails. */
  maxDeaths?: number
}

/**
 * Plays as a newcomer does, who taps only on what the game offers him: gifts, conversations, what the tutorial points
 * at, the task tracker, and in copies the automatic fighting. His taps are not checked like those of `Game.press`, but
 * the play fails if they lead nowhere.
 */
export class Newcomer {
  private readonly traveller: Traveller
  /** The mark in front of the title of the task that he tapped last, such as '[主]'. */
  private followedKind = ''
  private idleFrames = 0
  private progress = ''
  private progressAt = 0
  private deaths = 0
  private isKnownDead = false

  constructor(
    private readonly game: Game,
    private readonly player: ActivePlayer,
    private readonly temper: NewcomerOptions = {},
  ) {
    this.traveller = new Traveller(game)
  }

  /** Plays until the condition holds. Fails if the player dies too often, or if he makes no progress for too long. */
  async playUntil(isOver: () => boolean) {
    this.progressAt = this.game.clock.now
    while (!isOver()) {
      // Single frames, because a longer `step` waits for answers, and a newcomer taps again before they are there.
      for (let frame = 0; frame < DECISION_INTERVAL; frame++) await this.game.step()
      if (!this.player.hero.zone || !this.traveller.isOnMap) continue
      this.countDeaths()
      this.checkProgress()
      if (!this.isKnownDead) this.act()
    }
  }

  private get level() {
    return this.player.role.self.level
  }

  private describe() {
    return `at level ${this.level} he reads ${this.game.texts().join(' / ')}`
  }

  private countDeaths() {
    const { isDead } = this.player.hero
    if (isDead && !this.isKnownDead) this.deaths++
    this.isKnownDead = isDead
    expect(this.deaths, `his deaths; ${this.describe()}`).toBeLessThanOrEqual(this.temper.maxDeaths ?? 0)
  }

  /**
   * Compares his tasks and their counts, and in a copy the wave and the hit points of the monsters, with what they
   * were.
   */
  private checkProgress() {
    const { openTasks, lastFinished } = tasksOf(this.player.role)
    const counts = [...openTasks.values()].map(({ row, missing }) => [row.id, ...missing])
    const { currentId, currentCopyInfo } = gameData.copyInfo
    const progress = JSON.stringify([
      counts,
      [...lastFinished.values()].map(({ row }) => row.id),
      currentId,
      currentCopyInfo?.currentWave,
      currentId > 0 && [...this.player.hero.zone!.monsters.values()].map(({ hp }) => hp),
    ])
    const { now } = this.game.clock
    if (progress !== this.progress) this.progressAt = now
    this.progress = progress
    const hasTask = currentId > 0 || this.findTask() !== undefined
    const seconds = (now - this.progressAt) / 1000
    if (seconds > (hasTask ? MAX_STANDSTILL : MAX_IDLENESS))
      throw new Error(`No progress: ${this.describe()}`)
  }

  private act() {
    const { self } = this.traveller
    const isAtWork = self.isWalking || self.stateInfo.getAttacking() || self.getCollectId() >= 0
    const isBusy = isAtWork || self.stateInfo.getAFK()
    this.idleFrames = isBusy ? 0 : this.idleFrames + DECISION_INTERVAL
    if (this.answerWindow() || (!isAtWork && this.gatherPlant())) {
      this.idleFrames = 0
      return
    }
    const isInCopy = gameData.copyInfo.currentId > 0
    if (!isInCopy) this.followTask()
    else if (this.idleFrames >= PATIENCE) this.startAutomaticFighting()
  }

  /** Answers the window, conversation or lesson that lies over the world. Returns false if there is none. */
  private answerWindow() {
    const { scene } = this.game
    const x = gameData.winWidth / 2
    const y = gameData.winHeight / 2
    if (findNode(scene, node => node instanceof GuideRiderView)) {
      new Finger().down(x, y - 100).up(x, y + 100)
      return true
    }
    if (findNode(scene, node => node instanceof GuideClickContainer)) {
      new Finger().tap(x, y)
      return true
    }
    const isTalk = this.game.find('jumpBtn') !== null
    if (isTalk && this.temper.readsConversations) return true
    const names = isTalk ? ['bg'] : BUTTONS
    const button = findNode(scene, node => names.includes(node.name)) ?? this.findDialogOption()
    if (button) new Finger().press(button)
    return button !== null
  }

  /** The first option in the dialog with an NPC. */
  private findDialogOption() {
    return this.game.find('dialogLabel') && findCell(this.game.find('itemLayer'), 0)
  }

  private gatherPlant() {
    const plant = this.game.find(PLANT_BUTTON)
    if (!(plant instanceof QVImageView) || !plant.isTouchEnabled()) return false
    new Finger().press(plant)
    return true
  }

  /**
   * Taps on the first task in the tracker that his level allows, unless he already follows it. That is the main task,
   * if there is one.
   */
  private followTask() {
    const task = this.findTask()
    const kind = task && readText(task, 'titleLabel').slice(0, 3)
    const isFollowed = kind === this.followedKind && (kind !== MAIN_TASK || isSelected(task!))
    if (!task || (isFollowed && this.idleFrames < PATIENCE)) return
    this.idleFrames = 0
    new Finger().press(task)
    // The tap may have hit a window that opened just now.
    if (isSelected(task)) this.followedKind = kind!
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

  private startAutomaticFighting() {
    this.idleFrames = 0
    const driver = new MenuDriver(this.game)
    if (!driver.canPress('afk')) return
    const { x, y } = driver.menu.icons.get('afk')!
    new Finger().tap(x, y)
  }
}

const isSelected = (task: Node) => task.getChildByName('selectFrame')?.visible === true
const readText = (row: Node, name: string) => (row.getChildByName(name) as QVLabel).text
