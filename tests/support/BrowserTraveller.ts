import type { Player } from '../../sandbox/server/Player'
import type { Hero } from '../../sandbox/server/world/Hero'
import type { Monster } from '../../sandbox/server/world/Monster'
import type { Point, Rect } from '../../src/engine/geometry'
import type { Node } from '../../src/engine/Node'
import type { BrowserGame } from './BrowserGame'

/** A finger is put down so far from the edges of the window. */
const MARGIN = { x: 90, y: 110 }
const BODY = 40
const FIGURE = { width: 2 * BODY, height: 130 }
const SWIPE = 160
const STEP_TIME = 1000

/** Plays in the world on a page, with one finger: the server knows where everything is, the page where he looks. */
export class BrowserTraveller {
  constructor(
    private readonly game: BrowserGame,
    readonly player: Player,
  ) {}

  get hero(): Hero {
    return this.player.hero!
  }

  /** Taps his way there, past monsters; on another map he has arrived, too. Dead he goes nowhere. */
  async walkTo(place: Readonly<Point>) {
    const { ownZone } = this.hero
    const isThere = () =>
      this.hero.isDead || this.hero.ownZone !== ownZone || distance(this.hero.pos, place) < 80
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

  /** One monster, until it lies there. Who misses it walks, and points at it again. */
  async slay() {
    const monster = this.findMonster()
    while (!monster.isDead) {
      // Its whole den strikes at him.
      this.hero.hp = this.hero.maxHp
      this.hero.tellLife()
      const { x, y } = monster.pos
      await this.tapAt({ x, y: y - BODY })
      await this.wait(2 * STEP_TIME, () => monster.isDead)
    }
  }

  /** So many milliseconds of the game's time, unless something happens. */
  async wait(time: number, isOver = () => false) {
    const end = this.now + time
    await this.game.until('the next step', () => isOver() || this.now > end)
  }

  /** All money and things that he has. */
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

  /** The nearest of the weakest: a pack of wolves would kill a newcomer. */
  private findMonster(): Monster {
    const away = ({ pos }: Monster) => distance(pos, this.hero.pos)
    const alive = [...this.hero.zone!.monsters.values()].filter(monster => !monster.isDead)
    return alive.sort((one, other) => one.level - other.level || away(one) - away(other))[0]!
  }

  /** As far in that direction as the window reaches, and nearer where the menu or somebody else is under the finger. */
  private async tapAt(place: Readonly<Point>, others: readonly Readonly<Point>[] = []) {
    const look = `(${lookAround})(gameScene, ${JSON.stringify(this.hero.role.self.nick)})`
    const { corner, icons } = (await this.game.page.evaluate(look)) as ReturnType<typeof lookAround>
    const { width, height } = await this.game.getSize()
    const { x, y } = this.hero.pos
    const goal = {
      x: Math.min(width - MARGIN.x, Math.max(MARGIN.x, corner.x + place.x)),
      y: Math.min(height - MARGIN.y, Math.max(MARGIN.y, corner.y - place.y)),
    }
    const bodies = others.map(({ x, y }) => ({ x: corner.x + x - BODY, y: corner.y - y, ...FIGURE }))
    for (let way = 1; way > 0; way -= 0.1) {
      const spot = {
        x: corner.x + x + (goal.x - corner.x - x) * way,
        y: corner.y - y + (goal.y - corner.y + y) * way,
      }
      if ([...icons, ...bodies].some(box => isOn(spot, box))) continue
      await this.game.tap(spot.x, spot.y)
      return
    }
  }
}

function isOn({ x, y }: Readonly<Point>, box: Readonly<Rect>) {
  return x > box.x && x < box.x + box.width && y > box.y && y < box.y + box.height
}

/** Where the map's upper left corner lies in the window, and what of the menu lies over it; runs inside the page. */
function lookAround(scene: Node, nick: string) {
  const MENU_ORDER = 5
  const THUMB = 15
  const icons: Rect[] = []
  const gather = (node: Node) => {
    if (!node.visible) return
    const { x, y, width, height } = node.getSceneBox()
    if (width > 0 && width < 400) {
      icons.push({ x: x - THUMB, y: y - THUMB, width: width + 2 * THUMB, height: height + 2 * THUMB })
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
