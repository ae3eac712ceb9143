import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { Career } from '../Career'
import { BondPanel } from './BondPanel'
import { oath } from './bonds'
import type { MarryOathController } from './MarryOathController'

/** The positions in an oath. */
const POSITIONS = [1, 2, 3]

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

  /** Shows the members of the oath with their titles. Without an oath the labels are empty. */
  private setBrotherInfo() {
    const hasOath = gameData.marryOathInfo.oathPos > 0
    for (const pos of POSITIONS) {
      const { title, nick } = hasOath ? describeBrother(pos) : { title: '', nick: '' }
      this.setTexts({ [`everOathView/brotherLabel${pos}`]: title, [`everOathView/nameLabel${pos}`]: nick })
    }
  }
}

/** Until the server has sent the members of an oath, they have the titles of men, and the name "无" (none). */
function describeBrother(pos: number) {
  const { marryOathInfo } = gameData
  const brother = marryOathInfo.oathBrotherList.get(pos)
  const title = brother?.brotherTitle ?? marryOathInfo.getBrotherTitle(Career.male, pos)
  return { title: `${title}：`, nick: brother?.nick ?? getText('common.tips1') }
}
