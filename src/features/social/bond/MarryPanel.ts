import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { BondPanel } from './BondPanel'
import { marriage } from './bonds'
import type { MarryOathController } from './MarryOathController'

/** The marriage page, with the ring. */
export class MarryPanel extends BondPanel {
  constructor(private readonly controller: MarryOathController) {
    super(marriage, {
      layout: 'marryPanel.ExportJson',
      picture: 'outPic/marry_bg2.png',
      ownedView: 'everMarryView',
      emptyView: 'neverMarryView',
      icon: 'ringIcon',
      name: 'ringNameLabel',
      applyBtn: 'marryApplyBtn',
      applyText: getText('MarryPanel.text3'),
      benefitsText: getText('MarryPanel.text1'),
      raiseGradeHint: getText('MarryPanel.text4'),
      breakTextId: 10098,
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

  protected override openApplyPanel() {
    this.controller.showMarryApplyPanel()
  }

  protected override openAdvancePanel() {
    this.controller.showMarryRingAdvancePanel()
  }
}
