import { gameData } from '../../../core/roots'
import * as gains from '../../player/gains'

const starOf: gains.StarOf = (type, templateId) => gameData.fashionInfo.getStar(type, templateId)

/** What the player's looks of a type are worth. */
export function getFashionFight(type: number) {
  return gains.getFashionFight(gameData.allTemplates, type, starOf)
}

/** The stars of all atlas cards, and what they are worth with what whole pages add. */
export function getAtlasFight() {
  const { allTemplates } = gameData
  return {
    stars: gains.getAtlasStars(allTemplates, starOf),
    fight: gains.getAtlasFight(allTemplates, starOf),
  }
}
