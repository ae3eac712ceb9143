import type { Player } from '../../sandbox/server/Player'
import type { Hero } from '../../sandbox/server/world/Hero'
import type { Monster } from '../../sandbox/server/world/Monster'
import type { Point, Rect } from '../../src/engine/geometry'
import type { Node } from '../../src/engine/Node'
import type { BrowserGame } from './BrowserGame'

/** Taps stay this far from the edges of the window, where the menu lies. */
const MARGIN = { x: 90, y: 110 }
/** A figure is tapped this far above its feet. */
const BODY_HEIGHT = 40
/** A tap in this area hits a figure. */
const FIGURE = { width: 2 * BODY_HEIGHT, height: 130 }
/** A swipe upwards of this length mounts. */
const SWIPE = 160
/** Milliseconds of game time between two taps. */
const STEP_TIME = 1000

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
   * Taps on the ground until the player is there, beside the monsters on his way. It also ends when he comes to another
   * map or dies.
   */
  async walkTo(place: Readonly<Point>) {
    const { assignedZone } = this.hero
    const isThere = () =>
      this.hero.isDead || this.hero.assignedZone !== assignedZone || distance(this.hero.pos, place) < 80
    for (let taps = 0; !isThere(); taps++) {
      if (taps > 90) throw new Error(`No way to ${place.x}, ${place.y}`)
      const monsters = this.hero.zone?.monsters.values() ?? []
      await this.tapAt(
        place,
        Array.from(monsters, monster => monster.pos),
      )
      await this.wait(STEP_TIME, isThere)
    }
  }

  /** Attacks a monster until it is dead. A tap that misses it makes the player walk, so he taps again. */
  async slay() {
    const monster = this.findMonster()
    while (!monster.isDead) {
      // Other monsters attack the player as well, so he is healed between the taps.
      this.hero.hp = this.hero.maxHp
      this.hero.broadcastHp()
      const { x, y } = monster.pos
      await this.tapAt({ x, y: y - BODY_HEIGHT })
      await this.wait(2 * STEP_TIME, () => monster.isDead)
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
    await this.game.swipe(width / 2, 200, SWIPE)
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
    const script = `(${lookAround})(gameScene, ${JSON.stringify(this.hero.role.self.nick)})`
    const { corner, icons } = (await this.game.page.evaluate(script)) as ReturnType<typeof lookAround>
    const { width, height } = await this.game.getSize()
    const toWindow = ({ x, y }: Readonly<Point>) => ({ x: corner.x + x, y: corner.y - y })
    const self = toWindow(this.hero.pos)
    const target = toWindow(place)
    const farthest = {
      x: Math.min(width - MARGIN.x, Math.max(MARGIN.x, target.x)),
      y: Math.min(height - MARGIN.y, Math.max(MARGIN.y, target.y)),
    }
    const bodies = figures.map(toWindow).map(({ x, y }) => ({ x: x - BODY_HEIGHT, y, ...FIGURE }))
    const covers = [...icons, ...bodies]
    for (let part = 1; part > 0; part -= 0.1) {
      const x = self.x + (farthest.x - self.x) * part
      const y = self.y + (farthest.y - self.y) * part
      if (covers.some(box => isInside({ x, y }, box))) continue
      await this.game.tap(x, y)
      return
    }
  }
}

function isInside({ x, y }: Readonly<Point>, box: Readonly<Rect>) {
  return x > box.x && x < box.x + box.width && y > box.y && y < box.y + box.height
}

/**
 * Finds where the map's upper left corner lies in the window, and which icons of the menu lie over it. This runs inside
 * the page.
 */
function lookAround(scene: Node, nick: string) {
  /** The z-order of the menu's layer. */
  const MENU_ORDER = 5
  /** A tap keeps this far from the icons. */
  const MARGIN = 15
  const icons: Rect[] = []
  const gather = (node: Node) => {
    if (!node.visible) return
    const { x, y, width, height } = node.getSceneBox()
    if (width > 0 && width < 400) {
      icons.push({ x: x - MARGIN, y: y - MARGIN, width: width + 2 * MARGIN, height: height + 2 * MARGIN })
    }
    node.children.forEach(gather)
  }
  for (const layer of scene.children) if (layer.zOrder === MENU_ORDER) gather(layer)
  const find = (node: Node): Node | null => {
    if ('text' in node && node.text === nick) return node.parent
    for (const child of node.children) {
      const found = find(child)
      if (found) return found
    }
    return null
  }
  const self = find(scene)
  if (!self) throw new Error(`"${nick}" is not to be seen`)
  const { x, y } = self.toScene({ x: 0, y: 0 })
  return { corner: { x: x - self.x, y: y - self.y }, icons }
}

function distance(a: Readonly<Point>, b: Readonly<Point>) {
  return Math.hypot(a.x - b.x, a.y - b.y)
}
