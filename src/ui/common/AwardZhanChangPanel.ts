import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { type RankAwardTemplateInfo, RankAwardType } from '../../data/templates/RankAwardTemplateList'
import { QVImageView } from '../widgets/QVImageView'
import { QVPanel } from '../widgets/QVPanel'
import { AwardZhanChangItem } from './AwardZhanChangItem'
import { RowList } from './RowList'

/** The controller that has opened the panel, and keeps a reference to it. */
interface PanelOwner {
  hideAwardZhanChangPanel(): void
}

// "Sent by mail after the event", and "the higher the layer of the war of gods, the better the rewards"
const getSentByMailText = () => getText('FeiXianPanel.text9')
const getMoreInHigherLayersText = () => '武神层越高奖励越丰厚'

/** Texts that replace the button, for rewards that are not claimed in this panel. */
const TIPS: Readonly<Record<number, () => string>> = {
  [RankAwardType.clubWar]: getSentByMailText,
  [RankAwardType.warOfKings]: getSentByMailText,
  [RankAwardType.melee]: getSentByMailText,
  [RankAwardType.warGodsTopLayer]: getMoreInHigherLayersText,
  [RankAwardType.warGodsMiddleLayer]: getMoreInHigherLayersText,
  [RankAwardType.warGodsBottomLayer]: getMoreInHigherLayersText,
}

/** Lists the rewards for each rank of an event. */
export class AwardZhanChangPanel extends QVPanel {
  constructor(
    private readonly controller: PanelOwner,
    private readonly type: number,
    title: string,
    list: readonly RankAwardTemplateInfo[],
    private readonly callBack?: (() => unknown) | null,
    private readonly executor?: unknown,
  ) {
    super('zhanChangAwardView.ExportJson', { closesWithMap: true })
    this.setTexts({ tittleLabel: title, btnLabel: getText('AwardZhanChangPanel.text5') })
    const getTips = TIPS[type]
    this.reveal(!getTips, 'okBtn', 'btnLabel')
    if (getTips) this.setTexts({ tipsLabel: getTips() })
    const rows = new RowList(this, 'listView', {
      make: (row: RankAwardTemplateInfo, i) => new AwardZhanChangItem(i, row),
    })
    rows.show(list)
    this.infoUpdateHandler()
    this.onPress({ okBtn: this.claim, closeBtn: this.hideFormContainer })
    // Touches that reach the mask below close the panel.
    this.find('board', QVImageView).blockTouches()
    this.follow(gameData.rankInfo, EventNames.common_rankDoushenInfoUpdate, this.infoUpdateHandler)
  }

  /** Closes the panel through the controller that has opened it. */
  override hideFormContainer() {
    this.controller.hideAwardZhanChangPanel()
  }

  private infoUpdateHandler() {
    if (this.type !== RankAwardType.duel) return
    const { doushenAwardState } = gameData.rankInfo
    if (doushenAwardState === 0) this.enable(false, 'okBtn')
    else if (doushenAwardState === 1) this.enable(true, 'okBtn')
  }

  /** The panel stays open. The button is disabled as soon as the server has confirmed. */
  private claim() {
    if (this.executor) this.callBack?.call(this.executor)
  }
}
