import { expect } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { valleyPlaces } from '../../sandbox/content/places'
import { dice } from '../../sandbox/dice'
import type { Playing } from '../../sandbox/server/Player'
import { isInSight } from '../../sandbox/server/world/space'
import { gameData } from '../../src/core/roots'
import type { Point } from '../../src/engine/geometry'
import { SkillPadItem } from '../../src/features/hud/pad/SkillPadItem'
import type { FighterObjectInfo } from '../../src/scene/models/FighterObjectInfo'
import { Finger } from '../support/Finger'
import { findNode } from '../support/findNode'
import type { Game } from '../support/Game'
import { MenuHand } from '../support/MenuHand'
import { play } from '../support/play'

const ROUNDS = 300
/** Frames between two touches, at most. */
const PAUSE = 40
/** So many frames a figure may still show what it did before. */
const PATIENCE = 20
/** Until everybody stands where he is. */
const REST = 120

const distance = (a: Readonly<Point>, b: Readonly<Point>) => Math.hypot(a.x - b.x, a.y - b.y)

/** Steers with one thumb, strikes with the other, and believes his eyes. */
class Brawler {
  /** What no player would believe, with what he had done before. */
  readonly faults: string[] = []
  private readonly steps: string[] = []
  private readonly hand: MenuHand
  private readonly chance: () => number
  private thumb: Finger | null = null
  /** Where each was seen last, and for how many frames its figure has belied it. */
  private readonly seen = new Map<FighterObjectInfo, Point & { lies: number }>()

  constructor(
    private readonly game: Game,
    private readonly player: Playing,
    seed: number,
  ) {
    this.hand = new MenuHand(game)
    this.chance = dice(seed)
  }

  async act(home: Readonly<Point>) {
    const { self } = this
    const [foe] = this.listFoes()
    if (!foe) {
      this.note('goes home')
      this.scene.walkTester.walkToPoint(gameData.currentMapId, home)
      await this.watch(REST)
      return
    }
    const luck = this.chance()
    if (luck < 0.3) this.steer(Math.atan2(self.getPos().y - foe.getPos().y, foe.getPos().x - self.getPos().x))
    else if (luck < 0.4) this.letGo()
    else if (luck < 0.8) this.cast()
    else if (luck < 0.95) this.pointAt(foe)
    else await this.fightAlone()
    await this.watch(Math.floor(this.chance() * PAUSE))
  }

  /** He lets go of everything, and compares what he sees with what the server has. */
  async rest() {
    this.letGo()
    this.scene.attackTester.stopAFK()
    await this.watch(REST)
    const before = this.listDifferences()
    await this.watch(PATIENCE)
    for (const what of this.listDifferences()) if (before.includes(what)) this.complain(what)
  }

  private get scene() {
    return this.hand.scene
  }

  private get self() {
    return this.scene.sceneInfo.scenePlayerList.selfPlayer!
  }

  private note(step: string) {
    this.steps.push(step)
  }

  private complain(what: string) {
    this.faults.push(`${what} after: ${this.steps.slice(-6).join(', ')}`)
  }

  /** The nearest first. */
  private listFoes() {
    const { sceneInfo, attackTester } = this.scene
    const gap = (foe: FighterObjectInfo) => distance(foe.getPos(), this.self.getPos())
    return [...sceneInfo.sceneMonsterList.monsterList.values()]
      .filter(foe => attackTester.targetCanBeAttack(foe, false) && gap(foe) < 450)
      .sort((one, other) => gap(one) - gap(other))
  }

  // ---- what his thumbs do

  private steer(towardsFoe: number) {
    const { x, y } = this.hand.menu.joystick
    const angle = towardsFoe + (this.chance() - 0.5) * 2 * Math.PI
    this.thumb ??= new Finger().down(x, y)
    this.thumb.move([x + 70 * Math.cos(angle), y + 70 * Math.sin(angle)])
    this.note('steers')
  }

  private letGo() {
    this.thumb?.up(0, 0)
    this.thumb = null
    this.note('lets go')
  }

  private cast() {
    const buttons: SkillPadItem[] = []
    findNode(this.game.scene, node => {
      if (node instanceof SkillPadItem && node.getSkill()) buttons.push(node)
      return false
    })
    new Finger().press(buttons[Math.floor(this.chance() * buttons.length)]!)
    this.note('casts')
  }

  private pointAt(foe: FighterObjectInfo) {
    this.scene.sceneInfo.fightOrder.pointAt(foe)
    this.note('points at a foe')
  }

  private async fightAlone() {
    this.letGo()
    this.scene.attackTester.startAFK()
    this.note('fights by himself')
    await this.watch(4 * REST)
  }

  // ---- what he sees

  private async watch(frames: number) {
    for (let i = 0; i < frames; i++) {
      await this.game.step()
      const { sceneMonsterList, scenePetList } = this.scene.sceneInfo
      for (const role of [this.self, scenePetList.selfPet, ...sceneMonsterList.monsterList.values()]) {
        if (role) this.lookAt(role)
      }
    }
  }

  /** Whoever moves shows his steps, and nobody else does. */
  private lookAt(role: FighterObjectInfo) {
    const { x, y } = role.getPos()
    const former = this.seen.get(role)
    const moves = former !== undefined && distance(former, { x, y }) > 0.5
    const steps = this.showsSteps(role)
    const isTrue = steps === null || steps === moves || role.stateInfo.jumping
    const lies = isTrue ? 0 : (former?.lies ?? 0) + 1
    this.seen.set(role, { x, y, lies })
    if (lies === PATIENCE) this.complain(`${role.getName()} ${moves ? 'glides' : 'marches on the spot'}`)
  }

  /** By the pictures of its figure; null while there are none. */
  private showsSteps(role: FighterObjectInfo) {
    const view = this.scene.getView(role)
    if (!view?.isShown() || !view.character?.isThere) return null
    const [body] = Reflect.get(view.character, 'sprites')
    return /_[27]_\d+\.png$/.test(body.getSpriteFrame().name)
  }

  private listDifferences() {
    const { hero } = this.player
    const { self } = this
    const differences: string[] = []
    if (!self.isWalking && distance(self.getPos(), hero.pos) > 5) differences.push('he stands elsewhere')
    const known = this.scene.sceneInfo.sceneMonsterList.monsterList
    for (const monster of hero.zone!.monsters.values()) {
      if (!isInSight(monster.pos, hero.pos)) continue
      const figure = known.get(monster.id)
      const name = `${monster.row.name} ${monster.id}`
      // A corpse flies away before the eyes of who slew it.
      const isSeen = figure !== undefined && figure.getHp() > 0
      if (monster.isDead === isSeen) differences.push(`${name} lives or not`)
      else if (
        isSeen &&
        !monster.isWalking &&
        !figure.isWalking &&
        distance(figure.getPos(), monster.pos) > 6
      )
        differences.push(`${name} stands elsewhere`)
    }
    return differences
  }
}

for (const [level, career, place, seed] of [
  [1, 1, 'bambooGrove', 1],
  [30, 2, 'wolfDen', 2],
  [60, 1, 'foxWood', 3],
  [100, 2, 'quarry', 4],
] as const) {
  play(
    `two thumbs in a fight at level ${level} find everybody where he seems to be (${seed})`,
    async game => {
      const home = { ...valleyPlaces[place] }
      const role = game.world.addRole('青云', 301, '青云', career, level)
      Object.assign(role, { mapId: maps.valley.id, place: home })
      const player = (await game.enter('青云')) as Playing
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
