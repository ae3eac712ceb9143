import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { RankAwardTemplateInfo } from '../../data/templates/RankAwardTemplateList'
import { QVImageView } from '../widgets/QVImageView'
import { QVPanel } from '../widgets/QVPanel'
import { AwardZhanChangItem } from './AwardZhanChangItem'
import { RowList } from './RowList'

/** The owner of the panel also closes it, so that it can drop its reference. */
interface PanelOwner {
  hideAwardZhanChangPanel(): void
}

/** The only event type whose rewards are claimed in this panel. */
const DOUSHEN_ALTAR = 10
const BY_MAIL_TEXT = 'FeiXianPanel.text9'
const HIGHER_FLOOR_TEXT = '武神层越高奖励越丰厚'

/** Texts of the event types whose rewards are not claimed here. They replace the button. */
const TIPS: Readonly<Record<number, () => string>> = {
  12: () => getText(BY_MAIL_TEXT),
  16: () => HIGHER_FLOOR_TEXT,
  25: () => getText(BY_MAIL_TEXT),
  28: () => HIGHER_FLOOR_TEXT,
  29: () => HIGHER_FLOOR_TEXT,
  30: () => getText(BY_MAIL_TEXT),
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
    const tips = TIPS[type]
    this.reveal(!tips, 'okBtn', 'btnLabel')
    if (tips) this.setTexts({ tipsLabel: tips() })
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

  override hideFormContainer() {
    this.controller.hideAwardZhanChangPanel()
  }

  private infoUpdateHandler() {
    if (this.type !== DOUSHEN_ALTAR) return
    const state = gameData.rankInfo.doushenAwardState
    if (state === 0 || state === 1) this.enable(state === 1, 'okBtn')
  }

  /** The panel stays open. The button is disabled as soon as the server has confirmed. */
  private claim() {
    if (this.executor) this.callBack?.call(this.executor)
  }
}
