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
import { listVisible } from './buttons'
import { Finger } from './Finger'
import { findCell, findNode } from './findNode'
import type { Game } from './Game'
import { MenuDriver } from './MenuDriver'
import { Traveller } from './Traveller'

/** The buttons in the windows with gifts, tasks, awards, results and congratulations. */
const WINDOW_BUTTONS = ['openBtn', 'okBtn', 'taskBtn', 'getBtn', 'outBtn', 'OKBtn', 'OKBtn_Copy0']
/** The button in the follow panel of a tutorial copy that sends the player to a plant. */
const PLANT_BUTTON = 'ImageView_974199__3'
/** The title of a task begins with its kind: this is a main task. */
const MAIN_TASK = '[主]'
/** Frames between two decisions. */
const DECISION_INTERVAL = 10
/** Frames after which the player taps again if nothing happens. */
const RETRY_FRAMES = 120
/** The play fails after so many seconds without any progress, while there is a task and while there is none. */
const MAX_SECONDS_ON_TASK = 60
const MAX_SECONDS_WITHOUT_TASK = 180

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
  /** The kind of the task that the player tapped last, such as '[主]'. */
  private followedKind = ''
  private idleFrames = 0
  /** How long a window has been open since the player's last tap. */
  private windowFrames = 0
  /** What the player has reached, as a text, and the time at which it last changed. */
  private progress = ''
  private lastProgressTime = 0
  private deaths = 0
  /** Whether the player was dead at the last decision. */
  private wasDead = false

  constructor(
    private readonly game: Game,
    private readonly player: ActivePlayer,
    private readonly options: NewcomerOptions = {},
  ) {
    this.traveller = new Traveller(game)
  }

  /** Plays until the condition holds. Fails if the player dies too often, or if he makes no progress for too long. */
  async playUntil(isOver: () => boolean) {
    this.lastProgressTime = this.game.clock.now
    while (!isOver()) {
      // Single frames, because a longer `step` waits for answers, and a newcomer taps again before they are there.
      for (let frame = 0; frame < DECISION_INTERVAL; frame++) await this.game.step()
      if (!this.player.hero.zone || !this.traveller.isOnMap) continue
      this.countDeaths()
      this.checkProgress()
      if (!this.player.hero.isDead) this.tapWhatIsOffered()
    }
  }

  private get level() {
    return this.player.role.self.level
  }

  private describePlayer() {
    return `at level ${this.level} the player reads ${this.game.texts().join(' / ')}`
  }

  private countDeaths() {
    const { isDead } = this.player.hero
    if (isDead && !this.wasDead) this.deaths++
    this.wasDead = isDead
    expect(this.deaths, `deaths; ${this.describePlayer()}`).toBeLessThanOrEqual(this.options.maxDeaths ?? 0)
  }

  /** Fails if the player has reached nothing new for too long. */
  private checkProgress() {
    const { now } = this.game.clock
    const progress = this.readProgress()
    if (progress !== this.progress) this.lastProgressTime = now
    this.progress = progress
    const hasTask = gameData.copyInfo.currentId > 0 || this.findTask() !== undefined
    const seconds = (now - this.lastProgressTime) / 1000
    if (seconds > (hasTask ? MAX_SECONDS_ON_TASK : MAX_SECONDS_WITHOUT_TASK))
      throw new Error(`No progress for ${seconds} seconds: ${this.describePlayer()}`)
  }

  /** Reads the player's tasks and their counts, and in a copy the wave and the hit points of the monsters. */
  private readProgress() {
    const { openTasks, lastFinished } = tasksOf(this.player.role)
    const { currentId, currentCopyInfo } = gameData.copyInfo
    const monsters = currentId > 0 ? [...this.player.hero.zone!.monsters.values()] : []
    return JSON.stringify({
      open: [...openTasks.values()].map(({ row, missing }) => [row.id, ...missing]),
      finished: [...lastFinished.values()].map(({ row }) => row.id),
      copy: [currentId, currentCopyInfo?.currentWave],
      monsters: monsters.map(({ hp }) => hp),
    })
  }

  private tapWhatIsOffered() {
    const { self } = this.traveller
    const isActing = self.isWalking || self.stateInfo.getAttacking() || self.getCollectId() >= 0
    const isIdle = !isActing && !self.stateInfo.getAFK()
    this.idleFrames = isIdle ? this.idleFrames + DECISION_INTERVAL : 0
    const hasTapped = this.answerWindow() || (!isActing && this.gatherPlant())
    if (hasTapped) this.idleFrames = this.windowFrames = 0
    else if (this.game.find('closeBtn')) this.closeWindow()
    else if (gameData.copyInfo.currentId <= 0) this.followTask()
    else if (this.idleFrames >= RETRY_FRAMES) this.startAutomaticFighting()
  }

  /** Closes a window that a tutorial has left open, after some time without a further step. */
  private closeWindow() {
    this.windowFrames += DECISION_INTERVAL
    if (this.windowFrames < RETRY_FRAMES) return
    this.windowFrames = 0
    new Finger().press(this.game.find('closeBtn')!)
  }

  /** Answers the window, conversation or tutorial that lies over the world. Returns false if there is none. */
  private answerWindow() {
    const { scene } = this.game
    if (this.followTutorial()) return true
    const isTalk = this.game.find('jumpBtn') !== null
    if (isTalk && this.options.readsConversations) return true
    const names = isTalk ? ['bg'] : WINDOW_BUTTONS
    const button = findNode(scene, node => names.includes(node.name)) ?? this.findDialogOption()
    if (button) new Finger().press(button)
    return button !== null
  }

  /** Swipes or taps as the tutorial asks. Returns false if it asks for nothing. */
  private followTutorial() {
    const { scene } = this.game
    const x = gameData.winWidth / 2
    const y = gameData.winHeight / 2
    const asksForSwipe = findNode(scene, node => node instanceof GuideRiderView) !== null
    const asksForTap = findNode(scene, node => node instanceof GuideClickContainer) !== null
    if (asksForSwipe) new Finger().down(x, y - 100).up(x, y + 100)
    else if (asksForTap) new Finger().tap(x, y)
    return asksForSwipe || asksForTap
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
    if (!task) return
    const kind = readKind(task)
    const isFollowed = kind === this.followedKind && (kind !== MAIN_TASK || isSelected(task))
    if (isFollowed && this.idleFrames < RETRY_FRAMES) return
    this.idleFrames = 0
    new Finger().press(task)
    // Checked because the tap may have hit a window that opened just now.
    if (isSelected(task)) this.followedKind = kind
  }

  /** The first task in the tracker that the player's level allows. */
  private findTask() {
    const rows = listVisible(this.game.scene).filter(node => node instanceof SceneTaskItem)
    const needsHigherLevel = (row: SceneTaskItem) => readText(row, 'styleLabel').endsWith('级)')
    return rows.sort((one, other) => other.y - one.y).find(row => !needsHigherLevel(row))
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
/** The kind of a task, such as '[主]', with which its title begins. */
const readKind = (task: Node) => readText(task, 'titleLabel').slice(0, MAIN_TASK.length)
const readText = (row: Node, name: string) => (row.getChildByName(name) as QVLabel).text
