import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { BondPanel } from './BondPanel'
import { marriage } from './bonds'
import type { MarryOathController } from './MarryOathController'

/** The page of marriage, with the ring. */
export class MarryPanel extends BondPanel {
  constructor(private readonly controller: MarryOathController) {
    super(marriage, {
      layout: 'marryPanel.ExportJson',
      picture: 'outPic/marry_bg2.png',
      ever: 'everMarryView',
      never: 'neverMarryView',
      icon: 'ringIcon',
      name: 'ringNameLabel',
      applyBtn: 'marryApplyBtn',
      apply: getText('MarryPanel.text3'),
      promise: getText('MarryPanel.text1'),
      raiseFirst: getText('MarryPanel.text4'),
      breakText: 10098,
    })
  }

  protected override updateView() {
    super.updateView()
    const { marryId, marryName } = gameData.marryOathInfo
    this.setTexts({
      desLabel: getText('MarryPanel.text5'),
      marryTitleLabel: marryId > 0 ? marryName : getText('common.tips1'),
    })
  }

  protected override openApply() {
    this.controller.showMarryApplyPanel()
  }

  protected override openAdvance() {
    this.controller.showMarryRingAdvancePanel()
  }
}
