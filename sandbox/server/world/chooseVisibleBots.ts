import { areFriends } from '../friends'
import type { Hero } from './Hero'
import { distance } from './space'

/** The client shows nine others at most, those that it heard of first. */
const MAX_OTHERS = 9
/** Bots leave some of the nine places free, so that a player who arrives is seen at once. */
const MAX_BOTS = 6

/**
 * Chooses the bots that a player sees on a shared map, from all characters around him. His friends come first, then the
 * bots that he sees already.
 */
export function chooseVisibleBots(viewer: Hero, others: readonly Hero[], visible: ReadonlySet<Hero>) {
  const bots = others.filter(({ player }) => !player)
  const playerCount = others.length - bots.length
  const room = Math.max(0, Math.min(MAX_BOTS, MAX_OTHERS - playerCount))
  const hasJustArrived = visible.size === 0
  const rankOf = (bot: Hero) => (areFriends(viewer.role, bot.role) ? 0 : 2) + (visible.has(bot) ? 0 : 1)
  const distanceOf = ({ pos }: Hero) => distance(pos, viewer.pos)
  // Those that appear or disappear are the most distant ones, outside the screen if possible.
  const compareDistance = (one: Hero, other: Hero) =>
    (distanceOf(one) - distanceOf(other)) * (hasJustArrived || visible.has(one) ? 1 : -1)
  return bots.sort((one, other) => rankOf(one) - rankOf(other) || compareDistance(one, other)).slice(0, room)
}
