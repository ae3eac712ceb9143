import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { RankAwardTemplateInfo } from '../../data/templates/RankAwardTemplateList'
import { QVImageView } from '../widgets/QVImageView'
import { QVPanel } from '../widgets/QVPanel'
import { AwardZhanChangItem } from './AwardZhanChangItem'
import { RowList } from './RowList'

/** Whoever opens the panel closes it, so that both know. */
interface PanelOwner {
  hideAwardZhanChangPanel(): void
}

/** The one event whose awards are taken here. */
const DOUSHEN_ALTAR = 10
const BY_MAIL = 'FeiXianPanel.text9'
const HIGHER_IS_BETTER = '武神层越高奖励越丰厚'

/** What the events without a button say instead, by the panel's type. */
const TIPS: Readonly<Record<number, () => string>> = {
  12: () => getText(BY_MAIL),
  16: () => HIGHER_IS_BETTER,
  25: () => getText(BY_MAIL),
  28: () => HIGHER_IS_BETTER,
  29: () => HIGHER_IS_BETTER,
  30: () => getText(BY_MAIL),
}

/** What each rank of an event wins. */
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
    // Touches on the panel must not reach the mask, which closes it.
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

  /** The panel stays open: the button follows what the server says. */
  private claim() {
    if (this.executor) this.callBack?.call(this.executor)
  }
}
