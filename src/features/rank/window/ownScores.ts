import { gameData } from '../../../core/roots'
import * as bonuses from '../../player/bonuses'

const getStar: bonuses.StarLookup = (type, templateId) => gameData.fashionInfo.getStar(type, templateId)

/** Combat power of the player's outfits of one type. */
export function getFashionFight(type: number) {
  return bonuses.getFashionCombatPower(gameData.allTemplates, type, getStar)
}

/** Stars and combat power of the player's atlas. The power includes the bonus for complete pages. */
export function getAtlasFight() {
  const { allTemplates } = gameData
  return {
    stars: bonuses.getAtlasStars(allTemplates, getStar),
    fight: bonuses.getAtlasCombatPower(allTemplates, getStar),
  }
}
