import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { TimedEvent } from '../../../data/TimedEvent'
import { MoneyView } from '../../../ui/common/MoneyView'
import { type Page, TabPages } from '../../../ui/common/TabPages'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { WelfareController } from '../WelfareController'
import { WelfareGiftCodeView } from './WelfareGiftCodeView'
import { WelfareLimitBuyView } from './WelfareLimitBuyView'
import { WelfareMonthCardView } from './WelfareMonthCardView'
import { WelfareNoticeView } from './WelfareNoticeView'
import { WelfareResGetBackView } from './WelfareResGetBackView'
import { WelfareSignView } from './WelfareSignView'
import { WelfareZhongQiuView } from './WelfareZhongQiuView'
import { WelfareZhuanShuGiftView } from './WelfareZhuanShuGiftView'

/** The page with the discounts. The page before it, with the gift packs, has no button. */
const DEFAULT_PAGE = 2

/** The welfare window (福利): daily gifts, discounts, gift codes and the update notice, a page each. */
export class WelfarePanel extends QVPanel {
  constructor(controller: WelfareController, page: number) {
    super('welfarePanel.ExportJson')
    this.put('moneyLayer', new MoneyView())
    new TabPages(this, listPages(controller)).open(page || DEFAULT_PAGE)
  }
}

function listPages(controller: WelfareController): Page[] {
  const { accountInfo, activityIconList } = gameData
  const canPay = Boolean(accountInfo.getCurrent()?.isPay)
  const isPrePay = Boolean(activityIconList.activityIcons.get(TimedEvent.prePay)?.isShow)
  const pages: Omit<Page, 'tab'>[] = [
    {
      title: getText('WelfarePanel.text1'),
      icon: 'icon/ui_welfareIcon1.png',
      flag: 'flag/ui_welfareFlag1.png',
      hasButton: false,
      make: () => new WelfareZhuanShuGiftView(),
    },
    {
      title: getText('WelfarePanel.text2'),
      icon: 'icon/ui_welfareIcon2.png',
      flag: 'flag/ui_welfareFlag2.png',
      make: () => new WelfareLimitBuyView(),
    },
    {
      title: getText('WelfarePanel.text3'),
      icon: 'icon/ui_welfareIcon3.png',
      flag: 'flag/ui_welfareFlag3.png',
      hasButton: canPay && !isPrePay,
      reminders: ['monthCardNum'],
      make: () => new WelfareMonthCardView(),
    },
    {
      title: getText('WelfarePanel.text8'),
      icon: 'icon/ui_welfareIcon8.png',
      hasButton: false,
      make: () => new WelfareZhongQiuView(),
    },
    {
      title: getText('WelfarePanel.text4'),
      icon: 'icon/ui_welfareIcon4.png',
      reminders: ['weekSignNum'],
      make: () => new WelfareSignView(),
    },
    {
      title: getText('WelfarePanel.text5'),
      icon: 'icon/ui_welfareIcon5.png',
      reminders: ['recoverNum'],
      make: () => new WelfareResGetBackView(),
    },
    {
      title: getText('WelfarePanel.text6'),
      icon: 'icon/ui_welfareIcon6.png',
      hasButton: !gameData.isShenHe(),
      make: () => new WelfareGiftCodeView(),
    },
    {
      title: getText('WelfarePanel.text7'),
      icon: 'icon/ui_welfareIcon7.png',
      make: () => new WelfareNoticeView(controller),
    },
  ]
  return pages.map((page, i) => ({ ...page, tab: i + 1 }))
}
