import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { RankAwardTemplateInfo } from '../../data/templates/RankAwardTemplateList'
import { QVImageView } from '../widgets/QVImageView'
import { QVLabel } from '../widgets/QVLabel'
import { QVListView } from '../widgets/QVListView'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'
import { AwardZhanChangItem } from './AwardZhanChangItem'
import { onClick } from './onClick'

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
  private readonly okBtn = this.find('okBtn', QVImageView)

  constructor(
    private readonly controller: PanelOwner,
    private readonly type: number,
    title: string,
    list: readonly RankAwardTemplateInfo[],
    private readonly callBack?: (() => unknown) | null,
    private readonly executor?: unknown,
  ) {
    super('zhanChangAwardView.ExportJson')
    this.find('tittleLabel', QVLabel).text = title
    const btnLabel = this.find('btnLabel', QVLabel)
    btnLabel.text = getText('AwardZhanChangPanel.text5')
    const tips = TIPS[type]
    this.okBtn.visible = btnLabel.visible = !tips
    if (tips) this.find('tipsLabel', QVLabel).text = tips()
    const listView = this.find('listView', QVListView)
    list.forEach((row, i) => {
      listView.pushBackItem(this.own(new AwardZhanChangItem(i, row)))
    })
    this.infoUpdateHandler()
    onClick(this.okBtn, this.claim, this)
    onClick(this.find('closeBtn', QVSprite), this.hideFormContainer, this)
    // Touches on the panel must not reach the mask, which closes it.
    this.find('board', QVImageView).blockTouches()
    gameData.rankInfo.addEventListener(EventNames.common_rankDoushenInfoUpdate, this.infoUpdateHandler, this)
  }

  override hideFormContainer() {
    this.controller.hideAwardZhanChangPanel()
  }

  override dispose() {
    gameData.rankInfo.removeEventListener(
      EventNames.common_rankDoushenInfoUpdate,
      this.infoUpdateHandler,
      this,
    )
    super.dispose()
  }

  private infoUpdateHandler() {
    if (this.type !== DOUSHEN_ALTAR) return
    const state = gameData.rankInfo.doushenAwardState
    if (state === 0) facade.stringUtils.setQVBtnEnabled(this.okBtn, false, 0)
    else if (state === 1) facade.stringUtils.setQVBtnEnabled(this.okBtn, true, 2)
  }

  /** The panel stays open: the button follows what the server says. */
  private claim() {
    if (this.executor) this.callBack?.call(this.executor)
  }
}
