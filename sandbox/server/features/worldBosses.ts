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
import type { ActivePlayer } from '../Player'
import { findMonsterRow, rowsOf } from '../rows'
import type { World } from '../World'
import { Bot } from '../world/Bot'
import { findBotsByLevel } from '../world/bots'
import { dropLoot } from '../world/drops'
import type { Hero } from '../world/Hero'
import { Monster } from '../world/Monster'
import { scaleMonster, weakenAttack } from '../world/monsterStats'
import { moveToZone } from '../world/moveToZone'
import { Zone } from '../world/Zone'
import { findMapRow } from '../world/Zones'
import { nextRespawn } from './copies/generals'

const VICTORY_NOTICE = 42
const SOON_NOTICE = 45
const RESPAWN_NOTICE = 46
/** From here a player sees the boss at once, but it does not notice him yet. */
const ARRIVAL_POINT = { x: 1400, y: 640 }
const WINNER_COUNT = 5
const HELPER_COUNT = 4
/** The place around the boss that faces the arriving players. The bots leave it free. */
const FREE_PLACE = 2
const botPlaces = around(cavePlaces.throne, HELPER_COUNT + 1, 150).filter((_, i) => i !== FREE_PLACE)
/** Strength of the bots that help, compared with the player's. */
const HELPER_STRENGTH = 0.7
/** Five fighters need some minutes for a world boss, so it strikes with this share of the usual force. */
const ATTACK_SHARE = 0.3
const SECOND = 1000
const MINUTE = 60

/** Bosses that all players fight together. Each respawns at fixed hours. */
export default function addWorldBosses(world: World) {
  const lairs = worldBosses.map(({ id, mapId }) => new Lair(world, mapId, id))
  for (const lair of lairs) world.zones.add(lair)
  const tellStates = (player: ActivePlayer, news: readonly Lair[] = lairs) => {
    const bosses = news.map(({ boss }) => ({ bossId: boss.row.id, fleshState: boss.isDead ? 0 : 1 }))
    const states = filled(WorldBossStates, { bosses: bosses as WorldBossStates['bosses'] })
    player.send(ProtocolCodes.BOSS_UPDATE, out => states.writeTo(out))
  }
  const tellEverybody = (lair: Lair) => {
    for (const player of world.activePlayers()) tellStates(player, [lair])
  }
  world.loginData.addDaily('BOSS_UPDATE', tellStates)
  world.register(ProtocolCodes.BOSS_UPDATE, player => {
    if (player.isPlaying()) tellStates(player)
  })
  for (const lair of lairs) lair.died.listen(fighter => fighter === lair.boss && tellEverybody(lair))
  world.hourBegan.listen(() => {
    const back = lairs.filter(lair => lair.respawnBoss())
    for (const lair of back) tellEverybody(lair)
    if (back.length > 0) announce(world.activePlayers(), RESPAWN_NOTICE, [])
  })
  // A check every minute: a single long timer would miss the moment if time is skipped.
  world.clock.every(MINUTE * SECOND, () => {
    const minutesLeft = Math.ceil((nextRespawn(world) - world.clock.seconds) / MINUTE)
    if (minutesLeft === 5 && lairs.some(({ boss }) => boss.isDead))
      announce(world.activePlayers(), SOON_NOTICE, [])
  })
}

/** The map of a world boss. */
class Lair extends Zone {
  boss: Boss
  private respawnsAt = 0

  constructor(
    world: World,
    mapId: number,
    private readonly bossId: number,
  ) {
    super(world, findMapRow(mapId)!, ARRIVAL_POINT)
    this.boss = this.makeBoss()
  }

  /** For the first player, the boss is made anew: as strong as befits him, with the wounds that it had. */
  override enter(hero: Hero) {
    const isFirst = hero.player && ![...this.heroes].some(({ player }) => player)
    const { boss } = this
    if (isFirst && !boss.isDead) {
      this.boss = this.makeBoss(hero)
      this.boss.copyWoundsFrom(boss)
    }
    super.enter(hero)
    if (isFirst && !this.boss.isDead) this.callBots(hero)
    // Five fighters get prizes, so bots make room for players.
    else if (this.heroes.size > WINNER_COUNT) [...this.heroes].find(each => each instanceof Bot)?.comeHome()
  }

  override leave(hero: Hero) {
    super.leave(hero)
    if (hero.player && ![...this.heroes].some(({ player }) => player)) this.sendBotsHome()
  }

  /** Returns whether the boss has respawned. */
  respawnBoss() {
    if (!this.boss.isDead || this.world.clock.seconds < this.respawnsAt) return false
    const [hero] = [...this.heroes].filter(({ player }) => player)
    this.boss = this.makeBoss(hero)
    this.showMonster(this.boss)
    this.tellRanking()
    for (const each of this.heroes) this.tellOwnDamage(each, 0)
    if (hero) this.callBots(hero)
    return true
  }

  tellRanking() {
    const { boss } = this
    const state = filled(WorldBossState, {
      monsterCurHp: boss.hp,
      damageRankList: boss.damageRanking.map(({ hero, damage }) =>
        filled(WorldBossDamage, { userId: hero.id, nick: hero.role.self.nick, damage }),
      ),
    })
    for (const { player } of this.heroes) {
      player?.send(ProtocolCodes.BOSS_HURT_UPFATE, out => state.writeTo(out))
    }
    for (const { hero, damage } of boss.damageRanking)
      if (hero.zone === this) this.tellOwnDamage(hero, damage)
  }

  /** The five best fighters get what the boss's window shows. */
  protected override removeCorpse(monster: Monster) {
    dropLoot(this, monster)
    const { items } = rowsOf(BossTemplateInfo).find(({ monsterId }) => monsterId === this.bossId)!
    const letter = { title: '世界BOSS奖励', text: '你在讨伐中名列前五，奖励随信附上。' }
    const winners = monster.damageRanking.slice(0, WINNER_COUNT).map(({ hero }) => hero)
    for (const { player, role } of winners) if (player) deliver(role, items, letter)
    const [best] = winners
    const awards = items.map(([id = 0, count = 0]): [number, number, number, number] => [id, count, 0, 0])
    if (best) announce(this.world.activePlayers(), VICTORY_NOTICE, [this.bossId, best.role.self.nick, awards])
    this.sendBotsHome()
  }

  override scheduleCorpseRemoval(monster: Monster) {
    this.respawnsAt = nextRespawn(this.world)
    this.tellRanking()
    super.scheduleCorpseRemoval(monster)
  }

  private tellOwnDamage({ id, player, role }: Hero, damage: number) {
    const { nick, serverId } = role.self
    const own = filled(OwnWorldBossDamage, { userId: id, damage, nick, serverId })
    player?.send(ProtocolCodes.BOSS_SELFDAMAGE_UPDATE, out => own.writeTo(out))
  }

  private makeBoss(hero?: Hero) {
    this.monsters.clear()
    const row = findMonsterRow(this.bossId)!
    const boss = new Boss(
      this,
      row,
      cavePlaces.throne,
      hero && weakenAttack(scaleMonster(row, [hero]), ATTACK_SHARE),
    )
    this.addMonster(boss)
    return boss
  }

  private callBots(hero: Hero) {
    // Bots leave a respawned boss to the players for a moment, so the player can strike first.
    this.boss.respawnedAt = this.world.clock.now
    const bots = findBotsByLevel(hero).slice(0, HELPER_COUNT)
    for (const [i, bot] of bots.entries()) {
      bot.matchStrengthOf(hero, HELPER_STRENGTH)
      moveToZone(bot, this, this.ground.nearestOpen(botPlaces[i]))
    }
  }

  private sendBotsHome() {
    for (const hero of [...this.heroes]) if (hero instanceof Bot) hero.comeHome()
  }
}

/** Reports every second how much each fighter has hurt it. It never heals, so a player can leave and come back. */
class Boss extends Monster {
  protected override readonly healsOutOfCombat = false
  private nextNews = 0

  /** Bots only get the places that players leave free, and only while they are on the map. */
  override get damageRanking() {
    const all = super.damageRanking
    let places = WINNER_COUNT - all.filter(({ hero }) => hero.player).length
    return all.filter(({ hero }) => hero.player || (hero.zone === this.zone && places-- > 0))
  }

  override tick(now: number) {
    super.tick(now)
    if (now < this.nextNews || this.isDead || this.damageRanking.length === 0) return
    this.nextNews = now + SECOND
    if (this.zone instanceof Lair) this.zone.tellRanking()
  }
}
