import { gameData } from '../../../core/roots'

/** What the demon hunt offers now. All of it is paid with the same two souls, of which only the counts differ. */
export function listOffers() {
  const { lieMoTemplateList } = gameData.allTemplates
  return gameData.warDatas.lieMoInfo.tempIdList.flatMap(id => lieMoTemplateList.getTempInfoById(id) ?? [])
}

type Offer = ReturnType<typeof listOffers>[number]

/** How many of each soul the player has; nothing before anything is offered. */
export function countSouls() {
  const [first] = listOffers()
  return first?.materialList.map(([id]) => gameData.itemInfoList.getCountByTempId(id!)) ?? []
}

export function isAffordable({ materialList }: Offer, souls: readonly number[]) {
  return materialList.every(([, need = 0], i) => (souls[i] ?? 0) >= need)
}
