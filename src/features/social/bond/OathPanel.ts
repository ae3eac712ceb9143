import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { BondPanel } from './BondPanel'
import { oath } from './bonds'
import type { MarryOathController } from './MarryOathController'

const PLACES = [1, 2, 3]
const MALE_CAREER = 1

/** The oath page, with the sworn brothers and their token. */
export class OathPanel extends BondPanel {
  constructor(private readonly controller: MarryOathController) {
    super(oath, {
      layout: 'oathPanel.ExportJson',
      picture: 'outPic/oath_bg2.png',
      ownedView: 'everOathView',
      emptyView: 'neverOathView',
      icon: 'xinWuIcon',
      name: 'xinWuNameLabel',
      applyBtn: 'oathApplyBtn',
      applyText: getText('OathPanel.text2'),
      benefitsText: getText('OathPanel.text1'),
      raiseGradeHint: getText('OathPanel.text3'),
      breakTextId: 10099,
    })
    this.follow(gameData.marryOathInfo, EventNames.oath_brotherInfoUpdate, this.setBrotherInfo)
    if (gameData.marryOathInfo.oathPos > 0) facade.marryOathMessageSender.sendGetBrotherInfo()
  }

  protected override updateView() {
    super.updateView()
    this.setBrotherInfo()
  }

  protected override openApplyPanel() {
    this.controller.showOathApplyPanel()
  }

  protected override openAdvancePanel() {
    this.controller.showOathXinWuAdvancePanel()
  }

  /** Until the server has sent the members, their places show a title and a placeholder. */
  private setBrotherInfo() {
    const { marryOathInfo } = gameData
    const isSworn = marryOathInfo.oathPos > 0
    for (const place of PLACES) {
      const brother = marryOathInfo.oathBrotherList.get(place)
      const title = brother?.brotherTitle ?? marryOathInfo.getBrotherTitle(MALE_CAREER, place)
      this.setTexts({
        [`everOathView/brotherLabel${place}`]: isSworn ? `${title}：` : null,
        [`everOathView/nameLabel${place}`]: isSworn ? (brother?.nick ?? getText('common.tips1')) : null,
      })
    }
  }
}
