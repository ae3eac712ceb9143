import { buffStates, collectPoints, maps } from '../../sandbox/content/ids'
import { valleyPlaces } from '../../sandbox/content/places'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import type { Fighter } from '../../sandbox/server/world/Fighter'
import type { Hero } from '../../sandbox/server/world/Hero'
import type { Monster } from '../../sandbox/server/world/Monster'
import { distance, isInSight } from '../../sandbox/server/world/space'
import type { Zone } from '../../sandbox/server/world/Zone'
import { gameData } from '../../src/core/roots'
import type { Point } from '../../src/engine/geometry'
import type { FighterObjectInfo } from '../../src/scene/models/FighterObjectInfo'
import { Game } from './Game'
import { holdAnswers } from './holdAnswers'
import { reconnectPlayer } from './reconnectPlayer'
import { Traveller } from './Traveller'

/** How far a player walks at once, in pixels. */
const MAX_WALK = { x: 450, y: 300 }
const DAZE_SECONDS = 3
/** How long a slow connection delivers nothing to the player. */
const SLOW_MS = 3000
/** The value of `place` in the request to revive in a safe place. */
const SAFE_PLACE = 1
/** Positions are rounded on their way to the server and back, and figures take whole steps. */
const MAX_GAP = 6

/**
 * A player with a client of his own, who acts at random and compares what he sees with the server. Several of them play
 * in one world, so this file is loaded anew for each of them: see `tests/play/severalPlayers.test.ts`.
 */
export class Wanderer {
  private isConnectionSlow = false

  private constructor(
    readonly game: Game,
    readonly name: string,
    private readonly random: () => number,
  ) {}

  /** Enters the world of another player's game, or a new one. */
  static async enter(name: string, level: number, random: () => number, host?: Game) {
    const game = await Game.start({ host })
    const role = game.world.addRole(name, HOME_SERVER, name, 1, level)
    Object.assign(role, { mapId: maps.valley.id, pos: { ...valleyPlaces.herbBank } })
    await game.enter(name)
    return new Wanderer(game, name, random)
  }

  private get player() {
    return this.game.world.activePlayers().find(({ role }) => role.self.nick === this.name)!
  }

  private get scene() {
    return new Traveller(this.game).scene
  }

  private get self() {
    return new Traveller(this.game).self
  }

  // ---- actions

  private readonly actions: Readonly<Record<string, () => unknown>> = {
    walks: () => this.walk(),
    'stops on his way': () => this.scene.walkTester.walkStop(),
    attacks: () => {
      const { sceneMonsterList, targeting } = this.scene.sceneInfo
      const monster = sceneMonsterList.getNearlyCanattack(this.self.getPos())
      if (monster) targeting.attackObject(monster)
    },
    'fights automatically': () => this.scene.attackTester.startAFK(),
    'gathers herbs': () => this.scene.walkTester.walkToCollectByTemplateId(collectPoints.herb),
    mounts: () => this.scene.walkTester.doRider(true),
    'is dazed': () => {
      const { hero } = this.player
      hero.addBuff(buffStates.dazed, DAZE_SECONDS, this.game.clock.now, hero)
    },
    'is killed': () => {
      const { hero } = this.player
      hero.hurt(hero.hp, hero)
      hero.broadcastHp()
      hero.broadcastState()
    },
    revives: () => {
      // On a slow connection the player may not know that he is dead.
      const { isDead } = describeFigure(this.self)
      if (isDead) this.scene.sceneMessageSender.sendPlayerRelive(SAFE_PLACE)
    },
    'has a slow connection': () => this.slowDown(),
    'loses the connection': () => reconnectPlayer(this.game, this.player),
  }

  /** Does something, or lets something happen to the player, and returns what it was. */
  async act() {
    // A walk may have led him through a gate.
    if (!new Traveller(this.game).isOnMap) return `${this.name} changes the map`
    const names = Object.keys(this.actions)
    const name = names[Math.floor(this.random() * names.length)]!
    await this.actions[name]!()
    return `${this.name} ${name}`
  }

  private walk() {
    const { x, y } = this.self.getPos()
    const within = (limit: number) => (2 * this.random() - 1) * limit
    const goal = { x: x + within(MAX_WALK.x), y: y + within(MAX_WALK.y) }
    this.scene.walkTester.walkToPoint(gameData.currentMapId, goal)
  }

  /** From now on the server's messages arrive late, all at once. */
  private slowDown() {
    if (this.isConnectionSlow) return
    this.isConnectionSlow = true
    const release = holdAnswers(this.player)
    this.game.clock.after(SLOW_MS, () => {
      this.isConnectionSlow = false
      release()
    })
  }

  /** Ends the player's walk and his fight. */
  rest() {
    if (!new Traveller(this.game).isOnMap) return
    this.scene.attackTester.stopAFK()
    this.scene.walkTester.walkStop()
  }

  // ---- observations

  /** Lists where the client's view of the map differs from the server. */
  listDifferences() {
    const { hero } = this.player
    const zone = hero.zone!
    const isNear = ({ pos }: { pos: Readonly<Point> }) => isInSight(pos, hero.pos)
    return [
      ...[...zone.heroes].filter(isNear).flatMap(other => this.compareWithFigure(other)),
      ...this.compareThings(zone, isNear),
    ].map(difference => `${this.name} sees ${difference}`)
  }

  private compareWithFigure(hero: Hero) {
    const { nick } = hero.role.self
    const figure = this.scene.sceneInfo.scenePlayerList.getPlayer(hero.id)
    // The server shows only some of the bots.
    if (!figure) return hero.player ? [`no ${nick}`] : []
    const shown = describeFigure(figure)
    const actual = { hp: hero.hp, maxHp: hero.maxHp, level: hero.level, isDead: hero.isDead }
    return [
      ...(JSON.stringify(shown) === JSON.stringify(actual) ? [] : [`${nick} with other values`]),
      ...(isElsewhere(figure, hero) ? [`${nick} in another place`] : []),
    ]
  }

  /** Compares monsters, drops and plants. */
  private compareThings(zone: Zone, isNear: (thing: { pos: Readonly<Point> }) => boolean) {
    const { role } = this.player
    const { sceneMonsterList, sceneDropList, sceneCollectList } = this.scene.sceneInfo
    const isMisplaced = (monster: Monster) => {
      const figure = sceneMonsterList.getMonster(monster.id)
      return figure !== undefined && !monster.isDead && isElsewhere(figure, monster)
    }
    const isShownAlive = (id: number) => (sceneMonsterList.getMonster(id)?.getHp() ?? 0) > 0
    const monsters = [...zone.monsters.values()].filter(isNear)
    const drops = [...zone.drops.values()].filter(isNear)
    const plants = [...zone.plants.values()].filter(isNear)
    const isShownRipe = (id: number) => sceneCollectList.getCollect(id) !== undefined
    return [
      ...monsters
        .filter(({ id, isDead }) => isShownAlive(id) === isDead)
        .map(({ id, isDead }) => (isDead ? `the dead monster ${id} alive` : `no monster ${id}`)),
      ...monsters.filter(isMisplaced).map(({ id }) => `monster ${id} in another place`),
      ...drops.filter(({ id }) => !sceneDropList.getDrop(id)).map(({ id }) => `no drop ${id}`),
      ...plants
        .filter(plant => plant.isRipeFor(role) !== isShownRipe(plant.id))
        .map(({ id }) => (isShownRipe(id) ? `the gathered plant ${id}` : `no plant ${id}`)),
    ]
  }
}

/** Whether a figure that has come to rest is not where the server has it. */
const isElsewhere = (figure: FighterObjectInfo, fighter: Fighter) =>
  !figure.isWalking && !fighter.isWalking && distance(figure.getPos(), fighter.pos) > MAX_GAP

const describeFigure = (figure: FighterObjectInfo) => ({
  hp: figure.getHp(),
  maxHp: figure.getMaxHp(),
  level: figure.getLevel(),
  isDead: figure.stateInfo.getIsDead(),
})
