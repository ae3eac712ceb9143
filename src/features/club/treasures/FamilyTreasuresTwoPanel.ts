import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { OwnBox } from '../FamilyTreasuresInfo'
import { BoxListPage } from './BoxListPage'
import { OwnBoxItem } from './OwnBoxItem'

/** The page with the player's own boxes. */
export class FamilyTreasuresTwoPanel extends BoxListPage<OwnBox> {
  constructor() {
    super('FamilyTreasuresTwoPanel.text2')
    this.follow(gameData.familyTreasuresInfo, EventNames.myFamilyTreasuresListUpdate, this.initView)
    this.initView()
  }

  protected getId({ id }: OwnBox) {
    return id
  }

  protected makeRow() {
    return new OwnBoxItem()
  }

  private initView() {
    this.show(gameData.familyTreasuresInfo.ownBoxes, getText('FamilyTreasuresTwoPanel.text1'))
  }
}
