import type { ActivePlayer } from '../../sandbox/server/Player'

/** Kills all monsters around the player that can be attacked, and lets the clients know. */
export function killMonsters({ hero }: ActivePlayer) {
  for (const monster of [...(hero.zone?.monsters.values() ?? [])]) {
    if (monster.isDead || !monster.row.canBeAttack) continue
    monster.hurt(monster.hp, hero)
    monster.broadcastHp({ showsNumber: true })
    monster.broadcastState()
  }
}
