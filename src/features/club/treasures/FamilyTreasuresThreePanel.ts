import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { MemberBox } from '../FamilyTreasuresInfo'
import { BoxListPage } from './BoxListPage'
import { MemberBoxItem } from './MemberBoxItem'

/** The page with the boxes of other members who want help. */
export class FamilyTreasuresThreePanel extends BoxListPage<MemberBox> {
  constructor() {
    super('FamilyTreasuresThreePanel.text2')
    const { familyTreasuresInfo } = gameData
    this.follow(familyTreasuresInfo, EventNames.familyTreasuresHelpListUpdate, this.initView)
    // This event also reports a new `helpCount`, which limits how often the player can still help.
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
    const { memberBoxes, helpsLeft } = gameData.familyTreasuresInfo
    this.show(memberBoxes, getText('FamilyTreasuresThreePanel.text1', helpsLeft))
  }
}
