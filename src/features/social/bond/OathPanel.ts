import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { BondPanel } from './BondPanel'
import { oath } from './bonds'
import type { MarryOathController } from './MarryOathController'

const PLACES = [1, 2, 3]
const MAN = 1

/** The page of the sworn brothers, with their token. */
export class OathPanel extends BondPanel {
  constructor(private readonly controller: MarryOathController) {
    super(oath, {
      layout: 'oathPanel.ExportJson',
      picture: 'outPic/oath_bg2.png',
      ever: 'everOathView',
      never: 'neverOathView',
      icon: 'xinWuIcon',
      name: 'xinWuNameLabel',
      applyBtn: 'oathApplyBtn',
      apply: getText('OathPanel.text2'),
      promise: getText('OathPanel.text1'),
      raiseFirst: getText('OathPanel.text3'),
      breakText: 10099,
    })
    this.follow(gameData.marryOathInfo, EventNames.oath_brotherInfoUpdate, this.setBrotherInfo)
    if (gameData.marryOathInfo.oathPos > 0) facade.marryOathMessageSender.sendGetBrotherInfo()
  }

  protected override updateView() {
    super.updateView()
    this.setBrotherInfo()
  }

  protected override openApply() {
    this.controller.showOathApplyPanel()
  }

  protected override openAdvance() {
    this.controller.showOathXinWuAdvancePanel()
  }

  /** Who is not known yet has his place all the same. */
  private setBrotherInfo() {
    const { marryOathInfo } = gameData
    const isSworn = marryOathInfo.oathPos > 0
    for (const place of PLACES) {
      const brother = marryOathInfo.oathBrotherList.get(place)
      const title = brother?.brotherTitle ?? marryOathInfo.getBrotherTitle(MAN, place)
      this.setTexts({
        [`everOathView/brotherLabel${place}`]: isSworn ? `${title}：` : null,
        [`everOathView/nameLabel${place}`]: isSworn ? (brother?.nick ?? getText('common.tips1')) : null,
      })
    }
  }
}
