import { maps } from '../../sandbox/content/ids'
import { valleyPlaces } from '../../sandbox/content/places'
import { seededRandom } from '../../sandbox/seededRandom'
import type { ActivePlayer } from '../../sandbox/server/Player'
import type { Monster } from '../../sandbox/server/world/Monster'
import { isInSight } from '../../sandbox/server/world/space'
import { gameData } from '../../src/core/roots'
import type { Point } from '../../src/engine/geometry'
import { SkillPadItem } from '../../src/features/hud/pad/SkillPadItem'
import type { FighterObjectInfo } from '../../src/scene/models/FighterObjectInfo'
import type { MonsterInfo } from '../../src/scene/models/MonsterInfo'
import { FaultReport } from '../support/FaultReport'
import { Finger } from '../support/Finger'
import { findNode } from '../support/findNode'
import type { Game } from '../support/Game'
import { MenuDriver } from '../support/MenuDriver'
import { muteLog } from '../support/muteLog'
import { play } from '../support/play'

const ROUNDS = 300
/** The player comes to rest, and is compared with the server, after so many actions. */
const ROUNDS_BETWEEN_RESTS = 50
/** The longest pause between two actions, in frames. */
const MAX_PAUSE = 40
/** Frames for which a figure may still show its last animation. */
const LATE_ANIMATION_FRAMES = 20
/** Frames until everybody has come to rest. */
const REST_FRAMES = 120
/** How far away the player looks for monsters, in points. */
const MAX_MONSTER_DISTANCE = 450
/** The distance between the middle of the joystick and the thumb, in points. */
const JOYSTICK_RADIUS = 70
/** The last actions that the report of a fault lists. */
const REPORTED_ACTIONS = 6
const ADVICE =
  'Figures walk in src/scene/walk and src/scene/models, and on the server in sandbox/server/world. The same seed repeats the fight.'

const distance = (a: Readonly<Point>, b: Readonly<Point>) => Math.hypot(a.x - b.x, a.y - b.y)
const describePoint = ({ x, y }: Readonly<Point>) => `${Math.round(x)}, ${Math.round(y)}`

/** A player who fights with random actions, and watches whether all figures are where the server has them. */
class RandomFighter {
  readonly faults = new FaultReport()
  private readonly actions: string[] = []
  private readonly menuDriver: MenuDriver
  private readonly random: () => number
  /** The finger on the joystick, or null while the player does not steer. */
  private thumb: Finger | null = null
  /** The last place of each figure, and for how many frames its animation has contradicted its movement. */
  private readonly seen = new Map<FighterObjectInfo, Point & { wrongFrames: number }>()

  constructor(
    private readonly game: Game,
    private readonly player: ActivePlayer,
    seed: number,
  ) {
    this.menuDriver = new MenuDriver(game)
    this.random = seededRandom(seed)
  }

  /** Does something to the nearest monster, or walks home if there is none. */
  async act(home: Readonly<Point>) {
    const [monster] = this.listMonsters()
    if (!monster) {
      this.actions.push('walks home')
      this.scene.walkTester.walkToPoint(gameData.currentMapId, home)
      await this.playAndWatch(REST_FRAMES)
      return
    }
    const choice = this.random()
    if (choice < 0.3) this.steer(monster)
    else if (choice < 0.4) this.releaseJoystick()
    else if (choice < 0.8) this.pressSkill()
    else if (choice < 0.95) this.attack(monster)
    else await this.fightAutomatically()
    await this.playAndWatch(Math.floor(this.random() * MAX_PAUSE))
  }

  /**
   * Stops all actions, waits, and compares the screen with the server. A difference counts only if it lasts, since
   * messages may be on their way.
   */
  async restAndCompare() {
    this.releaseJoystick()
    this.scene.attackTester.stopAFK()
    await this.playAndWatch(REST_FRAMES)
    const before = this.findDifferences()
    await this.playAndWatch(LATE_ANIMATION_FRAMES)
    for (const [figure, difference] of this.findDifferences())
      if (before.get(figure)?.kind === difference.kind) this.addFault(`${figure} ${difference.text}`)
  }

  private get scene() {
    return this.menuDriver.scene
  }

  private get self() {
    return this.scene.sceneInfo.scenePlayerList.selfPlayer!
  }

  private addFault(fault: string) {
    this.faults.add(fault, `after the player ${this.actions.slice(-REPORTED_ACTIONS).join(', ')}`)
  }

  /** Lists the monsters around the player that he can attack, the nearest first. */
  private listMonsters() {
    const { sceneInfo, attackTester } = this.scene
    const distanceTo = (monster: FighterObjectInfo) => distance(monster.getPos(), this.self.getPos())
    return [...sceneInfo.sceneMonsterList.monsterList.values()]
      .filter(monster => attackTester.targetCanBeAttack(monster, false))
      .filter(monster => distanceTo(monster) < MAX_MONSTER_DISTANCE)
      .sort((one, other) => distanceTo(one) - distanceTo(other))
  }

  // ---- actions

  /** Steers in a random direction. The angle is measured from the direction to the monster. */
  private steer(monster: FighterObjectInfo) {
    const { x, y } = this.menuDriver.menu.joystick
    const here = this.self.getPos()
    const there = monster.getPos()
    // In the scene y grows downwards, on the joystick upwards.
    const directionToMonster = Math.atan2(here.y - there.y, there.x - here.x)
    const angle = directionToMonster + (this.random() - 0.5) * 2 * Math.PI
    this.thumb ??= new Finger().down(x, y)
    this.thumb.move([x + JOYSTICK_RADIUS * Math.cos(angle), y + JOYSTICK_RADIUS * Math.sin(angle)])
    this.actions.push('steers')
  }

  private releaseJoystick() {
    this.thumb?.up(0, 0)
    this.thumb = null
    this.actions.push('releases the joystick')
  }

  private pressSkill() {
    const buttons: SkillPadItem[] = []
    findNode(this.game.scene, node => {
      if (node instanceof SkillPadItem && node.getSkill()) buttons.push(node)
      return false
    })
    new Finger().press(buttons[Math.floor(this.random() * buttons.length)]!)
    this.actions.push('uses a skill')
  }

  private attack(monster: FighterObjectInfo) {
    this.scene.sceneInfo.targeting.attackObject(monster)
    this.actions.push('attacks')
  }

  private async fightAutomatically() {
    this.releaseJoystick()
    this.scene.attackTester.startAFK()
    this.actions.push('fights automatically')
    await this.playAndWatch(4 * REST_FRAMES)
  }

  // ---- observations

  private async playAndWatch(frames: number) {
    for (let i = 0; i < frames; i++) {
      await this.game.step()
      const { sceneMonsterList, scenePetList } = this.scene.sceneInfo
      for (const figure of [this.self, scenePetList.selfPet, ...sceneMonsterList.monsterList.values()]) {
        if (figure) this.checkAnimation(figure)
      }
    }
  }

  /** A figure must show its walking animation while it moves, and only then. */
  private checkAnimation(figure: FighterObjectInfo) {
    const { x, y } = figure.getPos()
    const former = this.seen.get(figure)
    const isMoving = former !== undefined && distance(former, { x, y }) > 0.5
    const showsWalking = this.showsWalking(figure)
    const isRight = showsWalking === null || showsWalking === isMoving || figure.stateInfo.jumping
    const wrongFrames = isRight ? 0 : (former?.wrongFrames ?? 0) + 1
    this.seen.set(figure, { x, y, wrongFrames })
    if (wrongFrames !== LATE_ANIMATION_FRAMES) return
    this.addFault(`${figure.getName()} ${isMoving ? 'moves without walking' : 'walks on the spot'}`)
  }

  /** Whether the figure shows its walking or riding animation, or null while its pictures are missing. */
  private showsWalking(figure: FighterObjectInfo) {
    const view = this.scene.getView(figure)
    if (!view?.isShown() || !view.character?.hasPicture) return null
    const [body] = Reflect.get(view.character, 'sprites')
    return WALKING_PICTURE.test(body.getSpriteFrame().name)
  }

  /** Finds the figures that are not where the server has them, by their names. */
  private findDifferences() {
    const { hero } = this.player
    const { self } = this
    const differences = new Map<string, Difference>()
    if (!self.isWalking && distance(self.getPos(), hero.pos) > 5)
      differences.set('the player', comparePlaces(self.getPos(), hero.pos))
    const figures = this.scene.sceneInfo.sceneMonsterList.monsterList
    for (const monster of hero.zone!.monsters.values()) {
      if (!isInSight(monster.pos, hero.pos)) continue
      const difference = compareMonster(monster, figures.get(monster.id))
      if (difference) differences.set(`${monster.row.name} ${monster.id}`, difference)
    }
    return differences
  }
}

/** The pictures of the animations `playerWalk1`, `monsterWalk` and `petWalk` (2) and of riding (7). */
const WALKING_PICTURE = /_[27]_\d+\.png$/

interface Difference {
  kind: 'life' | 'place'
  text: string
}

function compareMonster(monster: Monster, figure?: MonsterInfo): Difference | null {
  // The figure of a killed monster stays for a moment, while its body flies away.
  const isShownAlive = figure !== undefined && figure.getHp() > 0
  if (monster.isDead && isShownAlive) return { kind: 'life', text: 'is dead, but the client shows it alive' }
  if (!monster.isDead && !isShownAlive)
    return { kind: 'life', text: 'is alive, but the client does not show it' }
  if (!isShownAlive || monster.isWalking || figure.isWalking) return null
  return distance(figure.getPos(), monster.pos) > 6 ? comparePlaces(figure.getPos(), monster.pos) : null
}

const comparePlaces = (shown: Readonly<Point>, actual: Readonly<Point>): Difference => ({
  kind: 'place',
  text: `stands at ${describePoint(shown)} on the client, and at ${describePoint(actual)} on the server`,
})

for (const [level, career, place, seed] of [
  [1, 1, 'bambooGrove', 1],
  [30, 2, 'wolfDen', 2],
  [60, 1, 'foxWood', 3],
  [100, 2, 'quarry', 4],
] as const) {
  play(
    `in a fight at level ${level} all figures are where the server has them (seed ${seed})`,
    async game => {
      muteLog()
      const home = { ...valleyPlaces[place] }
      const role = game.world.addRole('青云', 301, '青云', career, level)
      Object.assign(role, { mapId: maps.valley.id, pos: home })
      const player = (await game.enter('青云')) as ActivePlayer
      await game.step(REST_FRAMES)
      const fighter = new RandomFighter(game, player, seed)
      for (let round = 1; round <= ROUNDS; round++) {
        await fighter.act(home)
        if (round % ROUNDS_BETWEEN_RESTS === 0) await fighter.restAndCompare()
      }
      fighter.faults.expectNone(ADVICE)
    },
  )
}
