import type { Made, Model } from '../Model'
import { FurnaceInfo } from './FurnaceInfo'
import { ItemInfoList } from './ItemInfoList'
import { LookInfo } from './LookInfo'
import { SelfDataMessageSender } from './SelfDataMessageSender'
import { SkillItemList } from './SkillItemList'
import { StatInfo } from './StatInfo'
import { TitleList } from './TitleList'
import { WeaponMessageSender } from './WeaponMessageSender'

const sessionState = {
  skillItemList: () => new SkillItemList(),
  itemInfoList: () => {
    const list = new ItemInfoList()
    list.initTick()
    return list
  },
  titleList: () => new TitleList(),
  furnaceInfo: () => new FurnaceInfo(),
  lookInfo: () => new LookInfo(),
  statInfo: () => new StatInfo(),
}

const senders = {
  selfDataMessageSender: () => new SelfDataMessageSender(),
  weaponMessageSender: () => new WeaponMessageSender(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { sessionState, senders }
