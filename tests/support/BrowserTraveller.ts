import type { Player } from '../../sandbox/server/Player'
import type { Hero } from '../../sandbox/server/world/Hero'
import type { Monster } from '../../sandbox/server/world/Monster'
import type { Point, Rect } from '../../src/engine/geometry'
import type { Node } from '../../src/engine/Node'
import type { BrowserGame } from './BrowserGame'
import { BODY_HEIGHT, between, distance, MOUNTING_SWIPE, moveOffMenu } from './worldSpots'

/** A tap in this area hits a figure. */
const FIGURE_SIZE = { width: 2 * BODY_HEIGHT, height: 130 }
/** The player has arrived when he is this close to a place. */
const ARRIVAL_DISTANCE = 80
const MAX_TAPS = 90
/** The game time between two taps. */
const TAP_INTERVAL_MS = 1000

/**
 * Plays in the world in a browser, with one finger. It asks the server where everybody is, and the page which part of
 * the map is on the screen.
 */
export class BrowserTraveller {
  constructor(
    private readonly game: BrowserGame,
    readonly player: Player,
  ) {}

  get hero(): Hero {
    return this.player.hero!
  }

  /**
   * Taps on the ground, but not on monsters, until the player has arrived. It also ends when he comes to another map or
   * dies.
   */
  async walkTo(place: Readonly<Point>) {
    const { assignedZone } = this.hero
    const hasArrived = () => distance(this.hero.pos, place) < ARRIVAL_DISTANCE
    const isOver = () => this.hero.isDead || this.hero.assignedZone !== assignedZone || hasArrived()
    for (let taps = 0; !isOver(); taps++) {
      if (taps > MAX_TAPS) throw new Error(`The player finds no way to ${place.x}, ${place.y}`)
      const monsters = [...(this.hero.zone?.monsters.values() ?? [])]
      const monsterPlaces = monsters.map(({ pos }) => pos)
      await this.tapAt(place, monsterPlaces)
      await this.wait(TAP_INTERVAL_MS, isOver)
    }
  }

  /** Attacks a monster until it is dead. A tap that misses it makes the player walk, so he taps again. */
  async killNearestMonster() {
    const monster = this.findMonster()
    while (!monster.isDead) {
      // Other monsters attack the player as well, so he is healed between the taps.
      this.hero.hp = this.hero.maxHp
      this.hero.broadcastHp()
      const { x, y } = monster.pos
      await this.tapAt({ x, y: y - BODY_HEIGHT })
      await this.wait(2 * TAP_INTERVAL_MS, () => monster.isDead)
    }
  }

  /** Waits for this many milliseconds of game time, or until the condition holds. */
  async wait(time: number, isOver = () => false) {
    const end = this.now + time
    await this.game.until('the next step', () => isOver() || this.now > end)
  }

  /** The sum of all money and items that the player has. */
  get wealth() {
    const { self, inventory } = this.hero.role
    const counts = [...self.money.amounts, ...inventory.listAll().map(({ count }) => count)]
    return counts.reduce((sum, count) => sum + count, 0)
  }

  async mount() {
    const { width } = await this.game.getSize()
    await this.game.swipe(width / 2, 200, MOUNTING_SWIPE)
  }

  private get now() {
    return this.game.sandbox.world.clock.now
  }

  /** Finds the nearest of the weakest monsters, because a pack of wolves would kill a newcomer. */
  private findMonster(): Monster {
    const distanceTo = ({ pos }: Monster) => distance(pos, this.hero.pos)
    const alive = [...this.hero.zone!.monsters.values()].filter(monster => !monster.isDead)
    return alive.sort((one, other) => one.level - other.level || distanceTo(one) - distanceTo(other))[0]!
  }

  /**
   * Taps in the direction of a place, as far away as the window allows, but not on the menu or on one of the figures.
   */
  private async tapAt(place: Readonly<Point>, figures: readonly Readonly<Point>[] = []) {
    const { corner, icons } = await this.findMapAndIconsOnPage()
    const { width, height } = await this.game.getSize()
    const toWindow = ({ x, y }: Readonly<Point>) => ({ x: corner.x + x, y: corner.y - y })
    const self = toWindow(this.hero.pos)
    const farthest = moveOffMenu(toWindow(place), width, height)
    const bodies = figures.map(toWindow).map(({ x, y }) => ({ x: x - BODY_HEIGHT, y, ...FIGURE_SIZE }))
    const isCovered = (spot: Point) => [...icons, ...bodies].some(box => isInside(spot, box))
    // If the farthest spot is covered, nearer and nearer ones are tried.
    for (let share = 1; share > 0; share -= 0.1) {
      const spot = between(self, farthest, share)
      if (isCovered(spot)) continue
      await this.game.tap(spot.x, spot.y)
      return
    }
  }

  private findMapAndIconsOnPage() {
    const nick = JSON.stringify(this.hero.role.self.nick)
    return this.game.page.evaluate(`(${findMapAndIcons})(gameScene, ${nick})`) as Promise<
      ReturnType<typeof findMapAndIcons>
    >
  }
}

function isInside({ x, y }: Readonly<Point>, box: Readonly<Rect>) {
  return x > box.x && x < box.x + box.width && y > box.y && y < box.y + box.height
}

/**
 * Finds where the map's upper left corner lies in the window, and which icons of the menu lie over it. This runs inside
 * the page.
 */
function findMapAndIcons(scene: Node, nick: string) {
  /** The z-order of the menu's layer. */
  const MENU_ORDER = 5
  /** Wider nodes are not icons, but the containers around them. */
  const MAX_ICON_WIDTH = 400
  /** A tap keeps this far from the icons. */
  const MARGIN = 15

  const listIcons = (node: Node): Rect[] => {
    if (!node.visible) return []
    const { x, y, width, height } = node.getSceneBox()
    const box = { x: x - MARGIN, y: y - MARGIN, width: width + 2 * MARGIN, height: height + 2 * MARGIN }
    const isIcon = width > 0 && width < MAX_ICON_WIDTH
    return [...(isIcon ? [box] : []), ...node.children.flatMap(listIcons)]
  }
  const icons = scene.children.filter(layer => layer.zOrder === MENU_ORDER).flatMap(listIcons)

  /** The player's figure is the parent of the label with his name. */
  const findFigure = (node: Node): Node | null => {
    if ('text' in node && node.text === nick) return node.parent
    for (const child of node.children) {
      const figure = findFigure(child)
      if (figure) return figure
    }
    return null
  }
  const self = findFigure(scene)
  if (!self) throw new Error(`The figure of "${nick}" is not on the screen`)
  const { x, y } = self.toScene({ x: 0, y: 0 })
  return { corner: { x: x - self.x, y: y - self.y }, icons }
}
