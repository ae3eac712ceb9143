import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { BossTemplateInfo } from '../../../src/data/templates/BossTemplateList'
import { WorldBossStates } from '../../../src/features/copy/BossItemList'
import { BossRefreshInfo, WorldBossState } from '../../../src/features/copy/BossRefreshInfo'
import {
  OwnWorldBossDamage,
  WorldBossDamage,
  WorldBossRanking,
} from '../../../src/features/copy/WorldBossCopyInfo'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { filled } from '../../../src/net/wire'
import { worldBosses, worldBossPlace } from '../../content/worldBosses'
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

/**
 * Players arrive at the first of these points that is free. There they see the boss, but are outside its aggro range.
 * - No point is below the boss, where the menu's icons would cover it.
 * - No point is right above it, where it would hide players who attack from there.
 * - The first one is to the left: on a tablet, the ranking at the left edge covers what is to the left of the player.
 */
const ARRIVAL_POINTS = [
  { x: 590, y: 890 },
  { x: 930, y: 890 },
  { x: 480, y: 950 },
  { x: 1040, y: 950 },
  { x: 1100, y: 850 },
  { x: 500, y: 1090 },
] as const
const WINNER_COUNT = 5
/** Where bots help the players. None is directly in front of the boss, where a bot's name and title would hide him. */
const BOT_SPOTS = [
  { x: 1010, y: 1070 },
  { x: 510, y: 1070 },
  { x: 900, y: 1140 },
  { x: 620, y: 1140 },
] as const
/** Strength of the bots that help, compared with the player's. */
const HELPER_STRENGTH = 0.7
/** A world boss strikes with this share of the usual force, since the fight takes longer than others. */
const ATTACK_SHARE = 0.3
const DAMAGE_REPORT_INTERVAL_MS = 1000
/** The length of the damage ranking is sent as a signed byte. */
const MAX_RANKING_LENGTH = 100
const MINUTE = 60
/** The respawn of a world boss is announced this many minutes before. */
const ANNOUNCEMENT_MINUTES = 5

/** Bosses that all players fight together. Each respawns at fixed hours. */
export default function addWorldBosses(world: World) {
  const lairs = worldBosses.map(({ id, mapId }) => new Lair(world, mapId, id))
  const sendAllStates = (player: ActivePlayer) => sendBossStates(player, lairs)
  const sendStateToEverybody = (lair: Lair) => {
    for (const player of world.activePlayers()) sendBossStates(player, [lair])
  }
  for (const lair of lairs) {
    world.zones.add(lair)
    lair.died.listen(fighter => {
      if (fighter === lair.boss) sendStateToEverybody(lair)
    })
  }
  world.loginData.addDaily('BOSS_UPDATE', sendAllStates)
  world.answerCode(ProtocolCodes.BOSS_UPDATE, sendAllStates)
  world.hourBegan.listen(() => {
    const respawned = lairs.filter(lair => lair.respawnBossIfDue())
    for (const lair of respawned) sendStateToEverybody(lair)
    if (respawned.length > 0) announce(world.activePlayers(), NoticeType.worldBossBack, [])
  })
  // A check every minute: a single long timer would miss the moment if time is skipped.
  world.clock.every(MINUTE * 1000, () => {
    const minutesLeft = Math.ceil((nextRespawn(world) - world.clock.seconds) / MINUTE)
    if (minutesLeft === ANNOUNCEMENT_MINUTES && lairs.some(({ boss }) => boss.isDead))
      announce(world.activePlayers(), NoticeType.worldBossSoon, [])
  })
}

function sendBossStates(player: ActivePlayer, lairs: readonly Lair[]) {
  const bosses = lairs.map(({ boss }) =>
    filled(BossRefreshInfo, {
      bossId: boss.row.id,
      fleshState: boss.isDead ? WorldBossState.dead : WorldBossState.alive,
    }),
  )
  player.send(ProtocolCodes.BOSS_UPDATE, out => filled(WorldBossStates, { bosses }).writeTo(out))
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
    super(world, findMapRow(mapId)!, ARRIVAL_POINTS[0])
    this.boss = this.makeBoss()
  }

  private makeBoss(challenger?: Hero) {
    this.monsters.clear()
    const row = findMonsterRow(this.bossId)!
    const stats = challenger && weakenAttack(scaleMonster(row, [challenger]), ATTACK_SHARE)
    const boss = new Boss(this, row, worldBossPlace, stats)
    this.addMonster(boss)
    return boss
  }

  // ---- fighters

  protected override listPlacesBeside() {
    return ARRIVAL_POINTS
  }

  override enter(hero: Hero) {
    const isFirstPlayer = hero.player !== undefined && !this.findFirstPlayer()
    const beginsFight = isFirstPlayer && !this.boss.isDead
    if (beginsFight) this.scaleBossTo(hero)
    super.enter(hero)
    if (beginsFight) this.summonBots(hero)
    // Five fighters get prizes, so bots make room for players.
    else if (this.heroes.size > WINNER_COUNT) [...this.heroes].find(each => each instanceof Bot)?.comeHome()
  }

  override leave(hero: Hero) {
    super.leave(hero)
    if (hero.player && !this.findFirstPlayer()) this.sendBotsHome()
  }

  private findFirstPlayer() {
    return [...this.heroes].find(({ player }) => player)
  }

  /** Makes the boss a match for this player. It keeps its wounds. */
  private scaleBossTo(hero: Hero) {
    const former = this.boss
    this.boss = this.makeBoss(hero)
    this.boss.copyWoundsFrom(former)
  }

  private summonBots(hero: Hero) {
    // Bots leave a respawned boss to the players for a moment, so the player can strike first.
    this.boss.respawnedAt = this.world.clock.now
    const bots = findBotsByLevel(hero).slice(0, BOT_SPOTS.length)
    for (const [i, bot] of bots.entries()) {
      bot.matchStrengthOf(hero, HELPER_STRENGTH)
      moveToZone(bot, this, this.ground.nearestOpen(BOT_SPOTS[i]))
    }
  }

  private sendBotsHome() {
    for (const hero of [...this.heroes]) if (hero instanceof Bot) hero.comeHome()
  }

  // ---- death and respawn

  /** Until the boss respawns, there is nothing to pay a revival for. */
  override get isOver() {
    return this.boss.isDead
  }

  override scheduleCorpseRemoval(monster: Monster) {
    this.respawnsAt = nextRespawn(this.world)
    this.sendDamage()
    super.scheduleCorpseRemoval(monster)
  }

  protected override removeCorpse(monster: Monster) {
    dropLoot(this, monster)
    this.rewardWinners(monster)
    this.sendBotsHome()
  }

  /** The five best fighters get what the boss's window shows. */
  private rewardWinners({ damageRanking }: Monster) {
    const { items } = rowsOf(BossTemplateInfo).find(({ monsterId }) => monsterId === this.bossId)!
    const mail = { title: '世界BOSS奖励', text: '你在讨伐中名列前五，奖励随信附上。' }
    const winners = damageRanking.slice(0, WINNER_COUNT).map(({ hero }) => hero)
    for (const { player, role } of winners) if (player) deliver(role, items, mail)
    const [best] = winners
    if (!best) return
    const awards = items.map(([id, count]): [number, number, number, number] => [id, count, 0, 0])
    announce(this.world.activePlayers(), NoticeType.worldBossKilled, [
      this.bossId,
      best.role.self.nick,
      awards,
    ])
  }

  /** Returns whether the boss has respawned. */
  respawnBossIfDue() {
    if (!this.boss.isDead || this.world.clock.seconds < this.respawnsAt) return false
    const challenger = this.findFirstPlayer()
    this.boss = this.makeBoss(challenger)
    this.showMonster(this.boss)
    this.sendRanking()
    for (const hero of this.heroes) this.sendOwnDamage(hero, 0)
    if (challenger) this.summonBots(challenger)
    return true
  }

  // ---- messages

  /** Sends the ranking by damage to all players on the map, and to each fighter his own damage. */
  sendDamage() {
    this.sendRanking()
    for (const { hero, damage } of this.boss.damageRanking) {
      if (hero.zone === this) this.sendOwnDamage(hero, damage)
    }
  }

  private sendRanking() {
    const { boss } = this
    const state = filled(WorldBossRanking, {
      monsterCurHp: boss.hp,
      damageRankList: boss.damageRanking
        .slice(0, MAX_RANKING_LENGTH)
        .map(({ hero, damage }) =>
          filled(WorldBossDamage, { userId: hero.id, nick: hero.role.self.nick, damage }),
        ),
    })
    for (const { player } of this.heroes) {
      player?.send(ProtocolCodes.BOSS_HURT_UPFATE, out => state.writeTo(out))
    }
  }

  private sendOwnDamage({ id, player, role }: Hero, damage: number) {
    const { nick, serverId } = role.self
    const ownDamage = filled(OwnWorldBossDamage, { userId: id, damage, nick, serverId })
    player?.send(ProtocolCodes.BOSS_SELFDAMAGE_UPDATE, out => ownDamage.writeTo(out))
  }
}

/**
 * A boss that never heals, so players can leave and return. While it is fought, the map sends the damage of all
 * fighters once a second.
 */
class Boss extends Monster {
  protected override readonly healsOutOfCombat = false
  private nextReportAt = 0

  /** Bots are only listed if there are fewer players than prizes, and only while they are on the map. */
  override get damageRanking() {
    const ranking = super.damageRanking
    const playerCount = ranking.filter(({ hero }) => hero.player).length
    const presentBots = ranking.filter(({ hero }) => !hero.player && hero.zone === this.zone)
    const rankedBots = presentBots.slice(0, Math.max(0, WINNER_COUNT - playerCount))
    return ranking.filter(entry => entry.hero.player || rankedBots.includes(entry))
  }

  override tick(now: number) {
    super.tick(now)
    if (now < this.nextReportAt || this.isDead || this.damageRanking.length === 0) return
    this.nextReportAt = now + DAMAGE_REPORT_INTERVAL_MS
    if (this.zone instanceof Lair) this.zone.sendDamage()
  }
}
