import type { Playing } from '../../sandbox/server/Player'

/** Everything around him that can be fought falls at once, and he sees it fall. */
export function slay({ hero }: Playing) {
  for (const monster of [...(hero.zone?.monsters.values() ?? [])]) {
    if (monster.isDead || !monster.row.canBeAttack) continue
    monster.hurt(monster.hp, hero)
    monster.tellLife(true)
    monster.tellState()
  }
}
