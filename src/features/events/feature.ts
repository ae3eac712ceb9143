import type { Feature } from '../Feature'
import { WarMessageSender } from './WarMessageSender'

export const feature: Feature = {
  panels: {
    WarMessageSender,
  },
}
