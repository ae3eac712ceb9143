import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { MemberBox } from '../FamilyTreasuresInfo'
import { BoxListPage } from './BoxListPage'
import { MemberBoxItem } from './MemberBoxItem'
import { getLimits } from './treasureRows'

/** The page with other members' boxes that need help. */
export class FamilyTreasuresThreePanel extends BoxListPage<MemberBox> {
  constructor() {
    super('FamilyTreasuresThreePanel.text2')
    const { familyTreasuresInfo } = gameData
    this.follow(familyTreasuresInfo, EventNames.familyTreasuresHelpListUpdate, this.initView)
    // This event brings the number of times that the player has helped today.
    this.follow(familyTreasuresInfo, EventNames.familyTreasuresListUpdate, this.initView)
    this.initView()
  }

  protected getId({ ownerId, id }: MemberBox) {
    return `${ownerId} ${id}`
  }

  protected makeRow() {
    return new MemberBoxItem()
  }

  private initView() {
    const { helpBoxList, helpTime } = gameData.familyTreasuresInfo
    const left = (getLimits()?.help_times ?? 0) - helpTime
    this.show(helpBoxList, getText('FamilyTreasuresThreePanel.text1', left))
  }
}
