import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { BossTemplateInfo } from '../../../src/data/templates/BossTemplateList'
import { WorldBossStates } from '../../../src/features/copy/BossItemList'
import {
  OwnWorldBossDamage,
  WorldBossDamage,
  WorldBossState,
} from '../../../src/features/copy/WorldBossCopyInfo'
import { filled } from '../../../src/net/wire'
import { around, cavePlaces } from '../../content/places'
import { worldBosses } from '../../content/worldBosses'
import { deliver } from '../goods'
import { announce } from '../notices'
import type { Playing } from '../Player'
import { findMonsterRow, rowsOf } from '../rows'
import type { World } from '../World'
import { bring } from '../world/bring'
import { leaveLoot } from '../world/drops'
import type { Hero } from '../world/Hero'
import { Monster } from '../world/Monster'
import { measure, soften } from '../world/measure'
import { Wayfarer } from '../world/Wayfarer'
import { findPeers } from '../world/wayfarers'
import { Zone } from '../world/Zone'
import { findMapRow } from '../world/Zones'
import { nextReturn } from './copies/generals'

/** Who comes sees the boss at once, and is not seen yet. */
const ARRIVAL = { x: 1400, y: 640 }
const WINNERS = 5
const HELPERS = 4
/** Of the places around the boss, the one that faces the players' way to him: helpers leave it free. */
const PLAYERS_PLACE = 2
const helperPlaces = around(cavePlaces.throne, HELPERS + 1, 150).filter((_, i) => i !== PLAYERS_PLACE)
/** They are much stronger than the others, and a little weaker than a player. */
const HELPER_STRENGTH = 0.7
/** How hard a boss strikes, compared with those whom one fells alone: it takes five some minutes. */
const EASE = 0.3
const SECOND = 1000
const MINUTE = 60

/** The bosses whom everybody fights together. Each returns at his hours. */
export default function addWorldBosses(world: World) {
  const lairs = worldBosses.map(({ id, mapId }) => new Lair(world, mapId, id))
  for (const lair of lairs) world.zones.add(lair)
  const tellStates = (player: Playing, news: readonly Lair[] = lairs) => {
    const bosses = news.map(({ boss }) => ({ bossId: boss.row.id, fleshState: boss.isDead ? 0 : 1 }))
    const states = filled(WorldBossStates, { bosses: bosses as WorldBossStates['bosses'] })
    player.send(ProtocolCodes.BOSS_UPDATE, out => states.writeTo(out))
  }
  const tellEverybody = (lair: Lair) => {
    for (const player of world.playing()) tellStates(player, [lair])
  }
  world.ownData.addDaily('BOSS_UPDATE', tellStates)
  world.register(ProtocolCodes.BOSS_UPDATE, player => {
    if (player.isPlaying()) tellStates(player)
  })
  for (const lair of lairs) lair.fell.follow(fighter => fighter === lair.boss && tellEverybody(lair))
  world.hour.follow(() => {
    const back = lairs.filter(lair => lair.reopen())
    for (const lair of back) tellEverybody(lair)
    if (back.length > 0) announce(world.playing(), 46, [])
  })
  // Time may be skipped, which a longer wait would miss.
  world.clock.every(MINUTE * SECOND, () => {
    const minutesLeft = Math.ceil((nextReturn(world) - world.clock.seconds) / MINUTE)
    if (minutesLeft === 5 && lairs.some(({ boss }) => boss.isDead)) announce(world.playing(), 45, [])
  })
}

/** The map of a world boss. */
class Lair extends Zone {
  boss: Boss
  private returnsAt = 0

  constructor(
    world: World,
    mapId: number,
    private readonly bossId: number,
  ) {
    super(world, findMapRow(mapId)!, ARRIVAL)
    this.boss = this.makeBoss()
  }

  /** Who comes first finds him as strong as befits him and those who fight along, and as he was left. */
  override enter(hero: Hero) {
    const isFirst = hero.player && ![...this.heroes].some(({ player }) => player)
    const { boss } = this
    if (isFirst && !boss.isDead) {
      this.boss = this.makeBoss(hero)
      this.boss.takeOver(boss)
    }
    super.enter(hero)
    if (isFirst && !this.boss.isDead) this.callHelpers(hero)
    // There are prizes for five: helpers make room for players.
    else if (this.heroes.size > WINNERS) [...this.heroes].find(each => each instanceof Wayfarer)?.comeHome()
  }

  override leave(hero: Hero) {
    super.leave(hero)
    if (hero.player && ![...this.heroes].some(({ player }) => player)) this.sendHome()
  }

  /** Answers whether he is back. */
  reopen() {
    if (!this.boss.isDead || this.world.clock.seconds < this.returnsAt) return false
    const [hero] = [...this.heroes].filter(({ player }) => player)
    this.boss = this.makeBoss(hero)
    this.showMonster(this.boss)
    this.tellRanking()
    for (const each of this.heroes) this.tellOwn(each, 0)
    if (hero) this.callHelpers(hero)
    return true
  }

  tellRanking() {
    const { boss } = this
    const state = filled(WorldBossState, {
      monsterCurHp: boss.hp,
      damageRankList: boss.ranking.map(({ hero, damage }) =>
        filled(WorldBossDamage, { userId: hero.id, nick: hero.role.self.nick, damage }),
      ),
    })
    for (const { player } of this.heroes) {
      player?.send(ProtocolCodes.BOSS_HURT_UPFATE, out => state.writeTo(out))
    }
    for (const { hero, damage } of boss.ranking) if (hero.zone === this) this.tellOwn(hero, damage)
  }

  /** The first five have what his window shows. */
  protected override bury(monster: Monster) {
    leaveLoot(this, monster)
    const { items } = rowsOf(BossTemplateInfo).find(({ monsterId }) => monsterId === this.bossId)!
    const letter = { title: '世界BOSS奖励', text: '你在讨伐中名列前五，奖励随信附上。' }
    const winners = monster.ranking.slice(0, WINNERS).map(({ hero }) => hero)
    for (const { player, role } of winners) if (player) deliver(role, items, letter)
    const [best] = winners
    const awards = items.map(([id = 0, count = 0]): [number, number, number, number] => [id, count, 0, 0])
    if (best) announce(this.world.playing(), 42, [this.bossId, best.role.self.nick, awards])
    this.sendHome()
  }

  override buryMonster(monster: Monster) {
    this.returnsAt = nextReturn(this.world)
    this.tellRanking()
    super.buryMonster(monster)
  }

  private tellOwn({ id, player, role }: Hero, damage: number) {
    const { nick, serverId } = role.self
    const own = filled(OwnWorldBossDamage, { userId: id, damage, nick, serverId })
    player?.send(ProtocolCodes.BOSS_SELFDAMAGE_UPDATE, out => own.writeTo(out))
  }

  private makeBoss(hero?: Hero) {
    this.monsters.clear()
    const row = findMonsterRow(this.bossId)!
    const boss = new Boss(this, row, cavePlaces.throne, hero && soften(measure(row, [hero]), EASE))
    this.addMonster(boss)
    return boss
  }

  private callHelpers(hero: Hero) {
    // Helpers spare a boss that has just come back for a moment: the player still has to walk to him.
    this.boss.backSince = this.world.clock.now
    const helpers = findPeers(hero).slice(0, HELPERS)
    for (const [i, helper] of helpers.entries()) {
      helper.matchWith(hero, HELPER_STRENGTH)
      bring(helper, this, this.ground.nearestOpen(helperPlaces[i]!))
    }
  }

  private sendHome() {
    for (const hero of [...this.heroes]) if (hero instanceof Wayfarer) hero.comeHome()
  }
}

/** Tells his map every second who hurts him. Whoever has to go away finds him no better. */
class Boss extends Monster {
  protected override readonly recovers = false
  private nextNews = 0

  /** Helpers who are there have the places that players leave them, also those who struck him and had to go. */
  override get ranking() {
    const all = super.ranking
    let places = WINNERS - all.filter(({ hero }) => hero.player).length
    return all.filter(({ hero }) => hero.player || (hero.zone === this.zone && places-- > 0))
  }

  override beat(now: number) {
    super.beat(now)
    if (now < this.nextNews || this.isDead || this.ranking.length === 0) return
    this.nextNews = now + SECOND
    if (this.zone instanceof Lair) this.zone.tellRanking()
  }
}
