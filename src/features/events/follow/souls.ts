import { gameData } from '../../../core/roots'

/** Treasures cost two kinds of soul. */
export const SOUL_KINDS = 2

/** The current offers of the demon hunt. They differ in the numbers of souls that they cost. */
export function listOffers() {
  const { lieMoTemplateList } = gameData.allTemplates
  return gameData.warDatas.lieMoInfo.tempIdList.flatMap(id => lieMoTemplateList.getTempInfoById(id) ?? [])
}

type Offer = ReturnType<typeof listOffers>[number]

/** How many souls of each kind the player has. Empty until the offers have arrived. */
export function countSouls() {
  const [anyOffer] = listOffers()
  return anyOffer?.materialList.map(([soulId]) => gameData.itemInfoList.getCountByTempId(soulId!)) ?? []
}

export function isAffordable({ materialList }: Offer, souls: readonly number[]) {
  return materialList.every(([, need = 0], i) => (souls[i] ?? 0) >= need)
}
