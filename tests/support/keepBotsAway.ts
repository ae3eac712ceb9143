import { vi } from 'vitest'
import { Bot } from '../../sandbox/server/world/Bot'

/**
 * Keeps the bots off all maps. They would come and go at any time, which changes what the player sees and how many
 * nodes there are. This must be called before the game starts.
 */
export const keepBotsAway = () => vi.spyOn(Bot.prototype, 'comeHome').mockImplementation(() => {})
