import { gameData } from '../../../core/roots'

/** The current offers of the demon hunt. All cost the same two kinds of soul, in different numbers. */
export function listOffers() {
  const { lieMoTemplateList } = gameData.allTemplates
  return gameData.warDatas.lieMoInfo.tempIdList.flatMap(id => lieMoTemplateList.getTempInfoById(id) ?? [])
}

type Offer = ReturnType<typeof listOffers>[number]

/** How many souls of each kind the player has. Empty until the offers have arrived. */
export function countSouls() {
  const [first] = listOffers()
  return first?.materialList.map(([id]) => gameData.itemInfoList.getCountByTempId(id!)) ?? []
}

export function isAffordable({ materialList }: Offer, souls: readonly number[]) {
  return materialList.every(([, need = 0], i) => (souls[i] ?? 0) >= need)
}
