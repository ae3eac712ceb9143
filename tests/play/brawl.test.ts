import { expect } from 'vitest'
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
import { Finger } from '../support/Finger'
import { findNode } from '../support/findNode'
import type { Game } from '../support/Game'
import { MenuDriver } from '../support/MenuDriver'
import { play } from '../support/play'

const ROUNDS = 300
/** The longest pause between two actions, in frames. */
const PAUSE = 40
/** Frames for which a figure may still show its last animation. */
const PATIENCE = 20
/** Frames until everybody has come to rest. */
const REST = 120

const distance = (a: Readonly<Point>, b: Readonly<Point>) => Math.hypot(a.x - b.x, a.y - b.y)

/** Plays with two thumbs, one on the joystick and one on the skills, and notes everything that looks wrong. */
class Brawler {
  /** What looked wrong, each with the actions before it. */
  readonly faults: string[] = []
  private readonly actions: string[] = []
  private readonly menuHand: MenuDriver
  private readonly chance: () => number
  private thumb: Finger | null = null
  /** The last place of each figure, and for how many frames its animation has contradicted its movement. */
  private readonly seen = new Map<FighterObjectInfo, Point & { wrongFrames: number }>()

  constructor(
    private readonly game: Game,
    private readonly player: ActivePlayer,
    seed: number,
  ) {
    this.menuHand = new MenuDriver(game)
    this.chance = seededRandom(seed)
  }

  async act(home: Readonly<Point>) {
    const [foe] = this.listFoes()
    if (!foe) {
      this.addAction('goes home')
      this.scene.walkTester.walkToPoint(gameData.currentMapId, home)
      await this.playAndWatch(REST)
      return
    }
    const choice = this.chance()
    if (choice < 0.3) this.steer(foe)
    else if (choice < 0.4) this.releaseJoystick()
    else if (choice < 0.8) this.pressSkill()
    else if (choice < 0.95) this.attack(foe)
    else await this.fightAutomatically()
    await this.playAndWatch(Math.floor(this.chance() * PAUSE))
  }

  /** Stops all actions, waits, and compares the screen with the server. */
  async rest() {
    this.releaseJoystick()
    this.scene.attackTester.stopAFK()
    await this.playAndWatch(REST)
    const before = this.listDifferences()
    await this.playAndWatch(PATIENCE)
    for (const what of this.listDifferences()) if (before.includes(what)) this.addFault(what)
  }

  private get scene() {
    return this.menuHand.scene
  }

  private get self() {
    return this.scene.sceneInfo.scenePlayerList.selfPlayer!
  }

  private addAction(action: string) {
    this.actions.push(action)
  }

  private addFault(what: string) {
    this.faults.push(`${what} after: ${this.actions.slice(-6).join(', ')}`)
  }

  /** Lists the monsters around the player that he can attack, the nearest first. */
  private listFoes() {
    const { sceneInfo, attackTester } = this.scene
    const gap = (foe: FighterObjectInfo) => distance(foe.getPos(), this.self.getPos())
    return [...sceneInfo.sceneMonsterList.monsterList.values()]
      .filter(foe => attackTester.targetCanBeAttack(foe, false) && gap(foe) < 450)
      .sort((one, other) => gap(one) - gap(other))
  }

  // ---- actions

  /** Steers in a random direction, counted from that to the enemy. */
  private steer(foe: FighterObjectInfo) {
    const { x, y } = this.menuHand.menu.joystick
    const here = this.self.getPos()
    const there = foe.getPos()
    // In the scene y grows downwards, on the joystick upwards.
    const directionToFoe = Math.atan2(here.y - there.y, there.x - here.x)
    const angle = directionToFoe + (this.chance() - 0.5) * 2 * Math.PI
    this.thumb ??= new Finger().down(x, y)
    this.thumb.move([x + 70 * Math.cos(angle), y + 70 * Math.sin(angle)])
    this.addAction('steers')
  }

  private releaseJoystick() {
    this.thumb?.up(0, 0)
    this.thumb = null
    this.addAction('releases the joystick')
  }

  private pressSkill() {
    const buttons: SkillPadItem[] = []
    findNode(this.game.scene, node => {
      if (node instanceof SkillPadItem && node.getSkill()) buttons.push(node)
      return false
    })
    new Finger().press(buttons[Math.floor(this.chance() * buttons.length)]!)
    this.addAction('uses a skill')
  }

  private attack(foe: FighterObjectInfo) {
    this.scene.sceneInfo.targeting.attackObject(foe)
    this.addAction('attacks')
  }

  private async fightAutomatically() {
    this.releaseJoystick()
    this.scene.attackTester.startAFK()
    this.addAction('fights automatically')
    await this.playAndWatch(4 * REST)
  }

  // ---- observations

  private async playAndWatch(frames: number) {
    for (let i = 0; i < frames; i++) {
      await this.game.step()
      const { sceneMonsterList, scenePetList } = this.scene.sceneInfo
      for (const role of [this.self, scenePetList.selfPet, ...sceneMonsterList.monsterList.values()]) {
        if (role) this.checkAnimation(role)
      }
    }
  }

  /** A figure must show its walking animation while it moves, and only then. */
  private checkAnimation(role: FighterObjectInfo) {
    const { x, y } = role.getPos()
    const former = this.seen.get(role)
    const moves = former !== undefined && distance(former, { x, y }) > 0.5
    const isWalking = this.showsWalking(role)
    const isRight = isWalking === null || isWalking === moves || role.stateInfo.jumping
    const wrongFrames = isRight ? 0 : (former?.wrongFrames ?? 0) + 1
    this.seen.set(role, { x, y, wrongFrames })
    if (wrongFrames === PATIENCE)
      this.addFault(`${role.getName()} ${moves ? 'glides' : 'marches on the spot'}`)
  }

  /** Whether the figure shows its walking or riding animation, or null while its pictures are missing. */
  private showsWalking(role: FighterObjectInfo) {
    const view = this.scene.getView(role)
    if (!view?.isShown() || !view.character?.hasPicture) return null
    const [body] = Reflect.get(view.character, 'sprites')
    return /_[27]_\d+\.png$/.test(body.getSpriteFrame().name)
  }

  private listDifferences() {
    const { hero } = this.player
    const { self } = this
    const differences: string[] = []
    if (!self.isWalking && distance(self.getPos(), hero.pos) > 5) differences.push('he stands elsewhere')
    const figures = this.scene.sceneInfo.sceneMonsterList.monsterList
    for (const monster of hero.zone!.monsters.values()) {
      if (!isInSight(monster.pos, hero.pos)) continue
      const difference = findDifference(monster, figures.get(monster.id))
      if (difference) differences.push(`${monster.row.name} ${monster.id} ${difference}`)
    }
    return differences
  }
}

function findDifference(monster: Monster, figure?: MonsterInfo) {
  // The figure of a killed monster stays for a moment, while its body flies away.
  const isShownAlive = figure !== undefined && figure.getHp() > 0
  if (monster.isDead === isShownAlive) return 'is alive on one side only'
  if (!isShownAlive || monster.isWalking || figure.isWalking) return null
  return distance(figure.getPos(), monster.pos) > 6 ? 'stands elsewhere' : null
}

for (const [level, career, place, seed] of [
  [1, 1, 'bambooGrove', 1],
  [30, 2, 'wolfDen', 2],
  [60, 1, 'foxWood', 3],
  [100, 2, 'quarry', 4],
] as const) {
  play(
    `in a fight at level ${level} all figures are where the server has them (seed ${seed})`,
    async game => {
      const home = { ...valleyPlaces[place] }
      const role = game.world.addRole('青云', 301, '青云', career, level)
      Object.assign(role, { mapId: maps.valley.id, place: home })
      const player = (await game.enter('青云')) as ActivePlayer
      await game.step(REST)
      const brawler = new Brawler(game, player, seed)
      for (let round = 1; round <= ROUNDS; round++) {
        await brawler.act(home)
        if (round % 50 === 0) await brawler.rest()
      }
      expect(brawler.faults).toEqual([])
    },
  )
}
