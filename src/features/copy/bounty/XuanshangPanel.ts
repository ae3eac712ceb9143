import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TimedEvent } from '../../../data/TimedEvent'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { XuanshangItemView } from './XuanshangItemView'

const BOUNTY_POSITIONS = [1, 2, 3]

/** The three bounties (天宫悬赏). The server sends their state by itself, so nothing is requested here. */
export class XuanshangPanel extends QVPanel {
  private readonly cards = BOUNTY_POSITIONS.map(position =>
    this.put(`itemLayer${position}`, new XuanshangItemView(position, this)),
  )

  constructor() {
    super('xuanshangPanel.ExportJson')
    this.follow(gameData.bossItemList, EventNames.xuanshang_infoUpdate, this.infoUpdate)
    this.follow(gameData.activityIconList, EventNames.mainmenu_timeIconRemove, event => {
      if (event === TimedEvent.bounties) this.dispose()
    })
    this.infoUpdate()
  }

  /** A card keeps its content if the server has not sent its bounty. */
  private infoUpdate() {
    const { xuanshangFreshCount, xuanshangList, xuanshangTeamCount } = gameData.bossItemList
    this.setTexts({ countLabel: `剩余协助次数：${xuanshangTeamCount}次` })
    this.cards.forEach((card, i) => {
      const bounty = xuanshangList.get(BOUNTY_POSITIONS[i]!)
      if (bounty) card.show(bounty, xuanshangFreshCount)
    })
  }
}
