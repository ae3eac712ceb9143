import { seededRandom } from '../../sandbox/seededRandom'
import { Clock } from '../../sandbox/server/Clock'
import { skipWelcome } from '../../sandbox/server/features/newcomerGifts'
import { Guest } from '../../sandbox/server/Guest'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import type { Player } from '../../sandbox/server/Player'
import { addVeterans } from '../../sandbox/server/veterans'
import { WebService } from '../../sandbox/server/WebService'
import { World } from '../../sandbox/server/World'
import { facade } from '../../src/core/roots'
import { PanelTabType } from '../../src/data/PanelTabType'
import { engine, STEP } from '../../src/engine/engine'
import { overlap, type Point } from '../../src/engine/geometry'
import { noKeyboard } from '../../src/engine/Keyboard'
import type { Label } from '../../src/engine/Label'
import { Node } from '../../src/engine/Node'
import { PictureNode } from '../../src/engine/PictureNode'
import type { TextField } from '../../src/engine/TextField'
import { enterCopyRequest } from '../../src/features/copy/copyMessages'
import { startGame } from '../../src/game/game'
import { worldScripts } from '../../src/game/world'
import { makeGameConfig } from '../../src/host/GameConfig'
import { GameScene } from '../../src/host/GameScene'
import { type HostPage, noPage } from '../../src/host/HostPage'
import { answerTime, delayMessages } from './connectionDelay'
import { expectTouched } from './expectTouched'
import { Finger } from './Finger'
import { findCell, findNode, findTextNode } from './findNode'
import { LocalSocket } from './LocalSocket'
import { NOON } from './noon'
import { readScreen } from './readScreen'

const HOST = 'localhost:8640'
/** Frames that a play waits for something before it fails. */
const MAX_WAIT = 900
/**
 * A `step` of at least this many frames goes on until the answers to all earlier requests have arrived, also on a slow
 * connection.
 */
const ANSWER_FRAMES = 5
/** Frames between the two taps of a double tap, and after the second one. */
export const DOUBLE_TAP_FRAMES = 9
const FINGER_ID = 0

export interface GameOptions {
  /** The query of the page's address, such as "build=desktop". */
  query?: string
  /** What the page around the game does, such as its answers to questions. */
  page?: Partial<HostPage>
  /** Whether new roles get the welcome gift, whose window covers everything else. */
  hasWelcome?: boolean
  /** Another client, whose server this one joins. Each client must have its own modules. */
  host?: Game
}

interface GuestOptions {
  level?: number
  career?: number
  mapId?: number
  copyId?: number
}

/** Draws a play and takes its pictures. */
export interface Screen {
  open(scene: GameScene): Promise<void>
  photograph(name: string): Promise<void>
}

/** The whole client, played against a world in the same process, frame by frame, with or without a screen. */
export class Game {
  static screen: Screen | null = null
  /** The latest game. A play that has timed out may still be running when the next one begins. */
  private static current: Game | null = null

  readonly clock: Clock
  readonly world: World
  readonly scene: GameScene
  /** All clients at this server. They play their frames together. */
  private readonly clients: Game[]
  private readonly service: WebService
  private readonly originalGlobals = {
    WebSocket: globalThis.WebSocket,
    fetch: globalThis.fetch,
    now: engine.now,
    random: Math.random,
  }

  /** The text field that was tapped last, into which the keyboard writes. */
  private field: TextField | null = null

  private constructor({ query, page, host }: GameOptions) {
    this.clock = host?.clock ?? new Clock(NOON)
    this.world = host?.world ?? new World(this.clock)
    this.service = host?.service ?? new WebService(this.clock, this.world)
    this.clients = host?.clients ?? []
    this.clients.push(this)
    engine.now = () => this.clock.time
    if (!host) {
      Object.assign(globalThis, { WebSocket: this.makeSocketClass(), fetch: this.fetch })
      // A play that fails once by chance could not be repeated.
      Math.random = seededRandom(1)
    }
    const config = makeGameConfig(new URLSearchParams(query), `http://${HOST}`)
    this.scene = new GameScene(config, { ...noPage, ...page })
    engine.scene = this.scene
  }

  /**
   * Starts the client at its login screen. Closes the previous client first, because `gameData` and `facade` are
   * global, so a process can run only one.
   */
  static async start(options: GameOptions = {}) {
    await Game.current?.close()
    delayMessages(0)
    // The client loads the world's scripts during the login. Here that takes only a few frames, so they are loaded
    // before.
    await Promise.all(worldScripts.map(load => load()))
    const game = new Game(options)
    Game.current = game
    if (!options.host) {
      addVeterans(game.world)
      if (!options.hasWelcome) skipWelcome(game.world)
    }
    await Game.screen?.open(game.scene)
    if (!engine.files.exists('res/GameUI/luaGameUI0.png'))
      throw new Error('There is no content to play with: npm run content')
    engine.keyboard = { ...noKeyboard, open: field => (game.field = field) }
    startGame(game.scene)
    await game.step()
    return game
  }

  /**
   * Plays frames, between which files and messages arrive. With five frames or more, it goes on until the answers to
   * all earlier requests are there.
   */
  async step(frames = 1) {
    const answeredAt = frames < ANSWER_FRAMES ? 0 : answerTime(this.clock)
    for (let i = 0; i < frames || this.clock.time < answeredAt; i++) {
      await this.settle()
      if (Game.current !== this) throw new Error('This play is over')
      this.clock.advance(STEP * 1000)
      for (const client of this.clients) client.playFrame()
    }
    await this.settle()
  }

  /** Each client has an engine of its own. */
  private playFrame() {
    engine.step()
  }

  /** Plays until the condition returns something truthy, and returns that. `what` names it in the error. */
  async until<T>(
    what: string | (() => string),
    condition: () => T,
    maxFrames = MAX_WAIT,
  ): Promise<NonNullable<T>> {
    for (let frame = 0; frame < maxFrames; frame++) {
      const result = condition()
      if (result) return result
      await this.step()
    }
    const wanted = typeof what === 'string' ? what : what()
    throw new Error(`Waited in vain for ${wanted}. The player reads: ${this.texts().join(' / ')}`)
  }

  /** All visible texts, in the order in which they are drawn. */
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

  /** Taps on the screen, never as the second tap of a double tap. `check` runs while the finger is down. */
  async touch(x: number, y: number, check?: () => void) {
    engine.touches.endTapSeries()
    engine.touches.began(FINGER_ID, { x, y })
    check?.()
    await this.step()
    engine.touches.ended(FINGER_ID, { x, y })
    await this.step()
  }

  /**
   * Waits for a node and taps on its middle: the top-most node of that name, or a cell in the list of that name. Fails
   * if the node does not take the touch.
   */
  async press(target: Node | string, cell?: number) {
    if (typeof target !== 'string') return this.pressNode(`"${target.name}"`, () => target)
    if (cell === undefined) return this.pressNode(`"${target}"`, () => this.find(target))
    return this.pressNode(`cell ${cell} of "${target}"`, () => findCell(this.find(target), cell))
  }

  /** Waits for a text and taps on it. */
  pressText(text: string) {
    return this.pressNode(`"${text}"`, () => findTextNode(this.scene, text))
  }

  /**
   * Taps twice on the middle of a node, or on a point of the screen. The second tap comes before the player can see what
   * the first one did.
   */
  async doubleTap(target: Node | Readonly<Point>) {
    const isNode = target instanceof Node
    const { x, y } = isNode ? target.toScene({ x: target.width / 2, y: target.height / 2 }) : target
    const finger = new Finger()
    for (let tap = 0; tap < 2; tap++) {
      finger.tap(x, y)
      await this.step(DOUBLE_TAP_FRAMES)
    }
  }

  /** Replaces the text of the field that was tapped last, and closes the keyboard. */
  async write(text: string) {
    this.field?.write(text)
    this.field?.detach()
    await this.step()
  }

  /**
   * Logs in and enters the world, until the player sees his map. Plays the role with this name, such as 云中鹤, which has
   * been played for a long time. Without such a role, the name is that of an account: its best role plays, or a new one
   * of the first career. Returns the player on the server.
   */
  async enter(name = '青云') {
    const knownRole = this.findRole(name)
    const account = knownRole?.account ?? name
    await this.logIn(account)
    const isCreation = this.find('randomBtn') !== null
    if (knownRole) await this.pressText(name)
    else if (isCreation) await this.press('roleBtn1')
    await this.press('enterBtn')
    const isOwn = (player: Player) => player.account === account
    const player = await this.until('the world', () => this.world.activePlayers().find(isOwn))
    await this.until('the map', () => player.hero?.zone)
    await this.arrive()
    return player
  }

  /** Logs in, until the player sees the list of his roles or the creation of a new one. */
  private async logIn(account: string) {
    await this.press('accountField')
    await this.write(account)
    await this.until('a server', () => this.find<Label>('serverLabel')?.text.endsWith('服'))
    await this.press('enterBtn')
    await this.until('the roles', () => this.find('itemLayer') ?? this.find('randomBtn'))
  }

  /** Waits until the map is loaded and shown. */
  arrive() {
    return this.until('the map', () => facade.panelQuote.getLoadingPercent() === 0)
  }

  /** Opens a tab of the large window (`PanelTabType`), together with the other tabs of its group. */
  async openTab(tab: number, data?: unknown) {
    const group = PanelTabType.allTabs.find(tabs => tabs.includes(tab)) ?? [tab]
    facade.layerManager.uiPanelContainer!.initTabs(group, tab, data)
    await this.step()
  }

  /** Takes a picture of the screen, if there is one (`npm run look`). */
  async photograph(name: string) {
    await this.step()
    await Game.screen?.photograph(name)
  }

  /** Adds another player, who has already arrived on a map or in a copy. */
  addGuest(nick: string, { level = 1, career = 1, mapId, copyId }: GuestOptions = {}) {
    const { world } = this
    const role = this.findRole(nick) ?? world.addRole(nick, HOME_SERVER, nick, career, level)
    role.mapId = mapId ?? role.mapId
    const guest = new Guest(world, role)
    guest.arrive()
    if (!copyId) return guest
    guest.post(enterCopyRequest, { copyId, mission: 1 })
    guest.arrive()
    if (guest.player.hero.zone?.copyId !== copyId) throw new Error(`${nick} may not enter the copy ${copyId}`)
    return guest
  }

  /** Skips hours in the world. Every full hour and midnight on the way takes place. */
  async skip(hours: number) {
    this.world.calendar.skipTo(this.clock.seconds + hours * 3600)
    await this.step(ANSWER_FRAMES)
  }

  /** Ends the connection, and restores the global functions. */
  async close() {
    if (Game.current !== this) return
    Game.current = null
    facade.messageManager.close()
    await this.settle()
    this.clients.splice(this.clients.indexOf(this), 1)
    engine.scene = null
    engine.now = this.originalGlobals.now
    Math.random = this.originalGlobals.random
    engine.keyboard = noKeyboard
    Object.assign(globalThis, {
      WebSocket: this.originalGlobals.WebSocket,
      fetch: this.originalGlobals.fetch,
    })
  }

  private findRole(nick: string) {
    return [...this.world.roles.values()].find(({ self }) => self.nick === nick)
  }

  /**
   * Waits until the node stands still, since panels move while they open, and until it is enabled. Then taps on its
   * middle.
   */
  private async pressNode(what: string, find: () => Node | null | undefined) {
    let middle: Readonly<Point> = { x: Number.NaN, y: 0 }
    let state = ''
    const describe = () => `${what}, which ${state}`
    const target = await this.until(describe, () => {
      const node = find()
      state = 'is not on the screen'
      if (!node) return null
      state = 'is disabled'
      if (isDisabled(node)) return null
      state = 'is moving'
      const before = middle
      middle = node.toScene({ x: node.width / 2, y: node.height / 2 })
      const standsStill = Math.hypot(middle.x - before.x, middle.y - before.y) < 1
      return standsStill ? node : null
    })
    await this.touch(middle.x, middle.y, () => expectTouched(target, FINGER_ID))
  }

  /** Lets all messages and files arrive that are on their way. */
  private async settle() {
    do await new Promise(setImmediate)
    while (this.clients.some(client => client.isLoading))
  }

  private get isLoading() {
    return engine.files.pending > 0
  }

  /** Makes a replacement for `WebSocket`. It leads into the world, and fails to connect to any other server. */
  private makeSocketClass() {
    const { world } = this
    return class extends LocalSocket {
      static readonly OPEN = 1

      constructor(url: string) {
        super(new URL(url).host === HOST ? world : undefined)
      }
    }
  }

  /** Replaces `fetch`. The world's own web service answers. */
  private readonly fetch = async (address: string | URL, options?: RequestInit) => {
    // A relative address is that of a file which was shipped with the page.
    const { fetch } = this.originalGlobals
    if (!URL.canParse(address)) return fetch(address, options)
    const { pathname, searchParams } = new URL(address)
    const body = new Uint8Array(await new Response(options?.body).arrayBuffer())
    const reply = await this.service.answer(pathname, searchParams, body, HOST)
    return new Response(reply as BodyInit, { status: reply === undefined ? 404 : 200 })
  }
}

/** Whether a node is a disabled button, or the text of one. The text is often a sibling of its button. */
function isDisabled(node: Node) {
  const { x, y } = node.getSceneBox()
  const siblings = 'text' in node ? (node.parent?.children ?? []) : []
  const buttonsBelow = siblings.filter(sibling =>
    overlap(sibling.getSceneBox(), { x, y, width: 0, height: 0 }),
  )
  return [node, ...buttonsBelow].some(isGreyButton)
}

/** Disabled buttons are grey and take no touches. */
function isGreyButton(node: Node) {
  const isGrey = node instanceof PictureNode && Boolean(node.view.program)
  return isGrey && Reflect.get(node, 'isTouchEnabled')?.call(node) === false
}
