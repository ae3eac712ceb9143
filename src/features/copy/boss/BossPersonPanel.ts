import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { BossPanel } from './BossPanel'
import { BossPersonItemView } from './BossPersonItemView'

const CARD_INDEXES = [0, 1, 2]
const CARD_GAP = 5

/** The three personal bosses of the day. */
export class BossPersonPanel extends BossPanel {
  private readonly cards = new RowList(this, 'listView', {
    make: (index: number) => new BossPersonItemView(index),
    fill: (card, index) => card.setData(gameData.bossItemList.personBossCopyList[index]),
    gap: CARD_GAP,
  })

  constructor() {
    super('bossPersonPanel.ExportJson')
    this.setTexts({ desLabel: getText('BossWorldPanel.text11') })
    const { bossItemList, statInfo, selfPlayerInfo } = gameData
    this.follow(bossItemList, EventNames.personBoss_infoUpdate, this.showBosses)
    this.follow(statInfo, EventNames.stat_copyStat_update, this.showBosses)
    this.follow(selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.showBosses)
    this.follow(selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.showBosses)
    this.showBosses()
    const { WORLDBOSSPERSON_IDLIST } = gameData.allTemplates.copyTemplateList
    facade.copyMessageSender.sendGetCopyInfo(WORLDBOSSPERSON_IDLIST)
  }

  private showBosses() {
    this.cards.show(CARD_INDEXES)
    this.setTexts({ timesLabel: getText('ClubInfoView.text20', gameData.bossItemList.personBossRemainNum) })
  }
}
