import { Clock } from '../../sandbox/server/Clock'
import { skipWelcome } from '../../sandbox/server/features/newcomerGifts'
import { Guest } from '../../sandbox/server/Guest'
import type { Player } from '../../sandbox/server/Player'
import { addVeterans } from '../../sandbox/server/veterans'
import { WebService } from '../../sandbox/server/WebService'
import { World } from '../../sandbox/server/World'
import { facade } from '../../src/core/roots'
import { PanelTabType } from '../../src/data/PanelTabType'
import { engine, STEP } from '../../src/engine/engine'
import type { Point } from '../../src/engine/geometry'
import { noKeyboard } from '../../src/engine/Keyboard'
import type { Label } from '../../src/engine/Label'
import type { Node } from '../../src/engine/Node'
import { PictureNode } from '../../src/engine/PictureNode'
import type { TextField } from '../../src/engine/TextField'
import { enterCopyRequest } from '../../src/features/copy/copyMessages'
import { startGame } from '../../src/game/game'
import { scripts } from '../../src/game/world'
import { makeGameConfig } from '../../src/host/GameConfig'
import { GameScene } from '../../src/host/GameScene'
import { type HostPage, noPage } from '../../src/host/HostPage'
import { findCell, findNode, findTextNode } from './findNode'
import { LocalSocket } from './LocalSocket'
import { NOON } from './noon'
import { answerTime, delayLine } from './phoneLine'
import { readScreen } from './readScreen'
import { expectTouched } from './touched'

const HOST = 'localhost:8640'
/** Frames that a player waits for something before the test gives up. */
const PATIENCE = 900
/** Who plays so many means to hear an answer, also on a slow line. */
const ANSWER = 5
const FINGER = 0
const SERVER_ID = 301

export interface GameOptions {
  /** As in the page's address: "build=desktop". */
  query?: string
  /** The player's answers to what the application asks. */
  page?: Partial<HostPage>
  /** Newcomers find the gift that greets them, which stands before everything else. */
  hasWelcome?: boolean
}

interface GuestOptions {
  level?: number
  career?: number
  mapId?: number
  copyId?: number
}

/** Where a play is shown, when somebody looks. */
export interface Screen {
  open(scene: GameScene): Promise<void>
  photograph(name: string): Promise<void>
}

/** The whole client, played against a world in the same process, frame by frame, with or without a screen. */
export class Game {
  static screen: Screen | null = null
  /** The one that runs: a test that took too long may still be under way when the next one begins. */
  private static current: Game | null = null

  readonly clock = new Clock(NOON)
  readonly world = new World(this.clock)
  readonly scene: GameScene
  private readonly service = new WebService(this.clock, this.world)
  private readonly before = { WebSocket: globalThis.WebSocket, fetch: globalThis.fetch, now: engine.now }

  /** Where the player writes. */
  private field: TextField | null = null

  private constructor({ query, page }: GameOptions) {
    engine.now = () => this.clock.time
    Object.assign(globalThis, { WebSocket: this.socketClass(), fetch: this.fetch })
    const config = makeGameConfig(new URLSearchParams(query), `http://${HOST}`)
    this.scene = new GameScene(config, { ...noPage, ...page })
    engine.scene = this.scene
  }

  /** One client a process at a time: its roots are global. */
  static async start(options: GameOptions = {}) {
    await Game.current?.close()
    delayLine(0)
    // The scripts of the world are there as soon as the game asks for them, which is a matter of frames here.
    await Promise.all(scripts.map(load => load()))
    const game = new Game(options)
    Game.current = game
    addVeterans(game.world)
    if (!options.hasWelcome) skipWelcome(game.world)
    await Game.screen?.open(game.scene)
    if (!engine.files.exists('res/GameUI/luaGameUI0.png'))
      throw new Error('There is no content to play with: npm run content')
    engine.keyboard = { ...noKeyboard, open: field => (game.field = field) }
    startGame(game.scene)
    await game.step()
    return game
  }

  /** Plays frames; files and packets arrive between them. From five on, whatever was asked before is answered. */
  async step(frames = 1) {
    const answered = frames < ANSWER ? 0 : answerTime(this.clock)
    for (let i = 0; i < frames || this.clock.time < answered; i++) {
      await this.settle()
      if (Game.current !== this) throw new Error('This play is over')
      this.clock.advanceTo(this.clock.time + STEP * 1000)
      engine.step()
    }
    await this.settle()
  }

  /** Plays on until the condition holds, and gives what it gave. */
  async until<T>(what: string, condition: () => T, patience = PATIENCE): Promise<NonNullable<T>> {
    for (let frame = 0; frame < patience; frame++) {
      const result = condition()
      if (result) return result
      await this.step()
    }
    throw new Error(`${what} did not happen. The player reads: ${this.texts().join(' / ')}`)
  }

  /** All texts on the screen, bottom-most first. */
  texts() {
    return readScreen(this.scene)
      .map(seen => seen.text)
      .filter(text => text !== '')
  }

  /** Waits until a text is on the screen; a part of it is enough. */
  see(text: string) {
    return this.until(`"${text}"`, () => this.texts().find(shown => shown.includes(text)))
  }

  /** The top-most visible node of that name. */
  find<T extends Node = Node>(name: string): T | null {
    return findNode(this.scene, node => node.name === name) as T | null
  }

  /** Looks, puts a finger on the screen and lifts it. */
  async touch(x: number, y: number, check?: () => void) {
    engine.touches.endSeries()
    engine.touches.began(FINGER, { x, y })
    check?.()
    await this.step()
    engine.touches.ended(FINGER, { x, y })
    await this.step()
  }

  /**
   * Waits for a node and touches its middle: the top-most of that name, or a cell of the list that has the name. It
   * fails when nobody there takes the touch.
   */
  async press(target: Node | string, cell?: number) {
    if (typeof target !== 'string') return this.pressNode(`"${target.name}"`, () => target)
    if (cell === undefined) return this.pressNode(`"${target}"`, () => this.find(target))
    return this.pressNode(`cell ${cell} of "${target}"`, () => findCell(this.find(target), cell))
  }

  /** Waits for a text and touches it. */
  pressText(text: string) {
    return this.pressNode(`"${text}"`, () => findTextNode(this.scene, text))
  }

  /** Writes into the field that was touched last, in place of what it held, and puts the keyboard away. */
  async write(text: string) {
    this.field?.write(text)
    this.field?.detach()
    await this.step()
  }

  /**
   * From the login screen into the world, as a player does it, until he sees his map: as the role of that name
   * (云中鹤, for instance, who has played for long), else with that account's best role or a new one of the first
   * career. Gives him as the server sees him.
   */
  async enter(name = '青云') {
    const known = this.findRole(name)
    const account = known?.account ?? name
    await this.press('accountField')
    await this.write(account)
    await this.until('a server', () => this.find<Label>('serverLabel')?.text.endsWith('服'))
    await this.press('enterBtn')
    await this.until('the roles', () => this.find('itemLayer') ?? this.find('randomBtn'))
    if (known) await this.pressText(name)
    else if (this.find('randomBtn')) await this.press('roleBtn1')
    await this.press('enterBtn')
    const isIn = (player: Player) => player.account === account
    const player = await this.until('the world', () => this.world.playing().find(isIn))
    await this.until('the map', () => player.hero?.zone)
    await this.arrive()
    return player
  }

  /** Until the player sees the map to which he is led. */
  arrive() {
    return this.until('the map', () => facade.panelQuote.getLoadingPercent() === 0)
  }

  /** Opens a tab of the large window (`PanelTabType`), beside those that stand with it. */
  async openTab(tab: number, data?: unknown) {
    const group = PanelTabType.allTabs.find(tabs => tabs.includes(tab)) ?? [tab]
    facade.layerManager.uiPanelContainer!.initTabs(group, tab, data)
    await this.step()
  }

  /** A picture of what the player sees, if there is a screen (`npm run look`). */
  async photograph(name: string) {
    await this.step()
    await Game.screen?.photograph(name)
  }

  /** Another player, who stands on a map, or in a copy, already. */
  addGuest(nick: string, { level = 1, career = 1, mapId, copyId }: GuestOptions = {}) {
    const { world } = this
    const role = this.findRole(nick) ?? world.addRole(nick, SERVER_ID, nick, career, level)
    role.mapId = mapId ?? role.mapId
    const guest = new Guest(world, role)
    guest.arrive()
    if (!copyId) return guest
    guest.post(enterCopyRequest, { copyId, mission: 1 })
    guest.arrive()
    if (guest.player.hero.zone?.copyId !== copyId) throw new Error(`${nick} may not enter the copy ${copyId}`)
    return guest
  }

  /** The world moves on by so many hours, and every new hour and day on the way happens. */
  async skip(hours: number) {
    this.world.calendar.skipTo(this.clock.seconds + hours * 3600)
    await this.step(ANSWER)
  }

  /** Ends the connection and everything that would run on. */
  async close() {
    if (Game.current !== this) return
    Game.current = null
    facade.messageManager.close()
    await this.settle()
    engine.scene = null
    engine.now = this.before.now
    engine.keyboard = noKeyboard
    Object.assign(globalThis, { WebSocket: this.before.WebSocket, fetch: this.before.fetch })
  }

  private findRole(nick: string) {
    return [...this.world.roles.values()].find(({ self }) => self.nick === nick)
  }

  /** A thing on its way, in a panel that is opening for one, is not hit, and what is switched off may wait for him. */
  private async pressNode(what: string, find: () => Node | null | undefined) {
    let last: Readonly<Point> = { x: Number.NaN, y: 0 }
    const resting = await this.until(`${what} at rest`, () => {
      const node = find()
      if (!node || isOff(node)) return null
      const place = node.toScene({ x: node.width / 2, y: node.height / 2 })
      const isResting = Math.hypot(place.x - last.x, place.y - last.y) < 1
      last = place
      return isResting ? node : null
    })
    await this.touch(last.x, last.y, () => expectTouched(resting, FINGER))
  }

  private async settle() {
    do await new Promise(setImmediate)
    while (engine.files.pending > 0)
  }

  private socketClass() {
    const { world } = this
    return class extends LocalSocket {
      static readonly OPEN = 1

      constructor(url: string) {
        super(new URL(url).host === HOST ? world : undefined)
      }
    }
  }

  private readonly fetch = async (address: string | URL, options?: RequestInit) => {
    // What was shipped with the page.
    const { fetch } = this.before
    if (!URL.canParse(address)) return fetch(address, options)
    const { pathname, searchParams } = new URL(address)
    const body = new Uint8Array(await new Response(options?.body).arrayBuffer())
    const reply = await this.service.answer(pathname, searchParams, body, HOST)
    return new Response(reply as BodyInit, { status: reply === undefined ? 404 : 200 })
  }
}

/** A button that is grey, and hears nobody. */
const isOff = (node: Node) =>
  node instanceof PictureNode &&
  Boolean(node.view.program) &&
  Reflect.get(node, 'isTouchEnabled')?.call(node) === false
