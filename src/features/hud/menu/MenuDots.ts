import { facade } from '../../../core/roots'
import { type Reminder, ReminderType } from '../../../data/ReminderType'
import { TimedEvent } from '../../../data/TimedEvent'
import type { MenuBaseIcon } from '../icons/MenuBaseIcon'
import type { ScenePanelController } from '../ScenePanelController'
import type { EventIcons } from './EventIcons'
import type { MenuIcons } from './MenuIcons'

/** What lights the dot of each icon. */
const dots = {
  returnGift: ['returnGiftNum'],
  loginGift: ['loginGiftNum'],
  feiXian: [
    'feixianGift1Num',
    'feixianGift2Num',
    'feixianGift3Num',
    'feixianGift4Num',
    'feixianGift5Num',
    'feixianGift6Num',
    'feixianGift7Num',
  ],
  open: ['fudaiNum', 'openChongBangNum'],
  welfare: ['monthCardNum', 'weekSignNum', 'recoverNum'],
  vip: ['vipGiftNum'],
  role: ['fasionNum', 'bagItemNum', 'bagEquipNum'],
  weapon: ['weaponGodNum', 'weaponStrengthNum', 'weaponBaoshiNum', 'wuhunNum', 'rongluNum'],
  friend: ['clubShenqingNum', 'clubXinfaNum', 'clubExpeditionNum', 'clubTreeNum', 'marryNum', 'oathNum'],
  tuJian: [
    'tujianSJNum',
    'tujianMWNum',
    'tujianSXNum',
    'tujianSBNum',
    'tujianBWNum',
    'tujianAwardNum',
    'huanZhuangAwardNum',
    'tujianYaoJingNum',
  ],
  waiGuan: [
    'riderNum',
    'petNum',
    'wingNum',
    'footNum',
    'fabaoNum',
    'zhenlingNum',
    'shenjianNum',
    'fashionRiderNum',
    'fashingPetNum',
    'fashingWingNum',
    'hunpoRiderNum',
    'hunpoWindNum',
    'hunpoFaBaoNum',
    'hunpoZhenLingNum',
    'hunpoShenJianNum',
    'hunpoFootNum',
    'hunpoPetNum',
  ],
  home: ['homeNum'],
  boss: ['personBossNum', 'shenjiangNum'],
  warPlace: ['doushentanNum'],
  lilian: ['lilianNum'],
  copy: [
    'copyXiuxianNum',
    'copyWaiguanNum',
    'copyCailiaoNum',
    'copyYaotaNum',
    'copyTongtianNum',
    'copyShouhuNum',
  ],
  dailyRecharge: ['dailyFirstRechargeNum'],
  openLeiChong: ['openLeichongNum'],
  holiday: ['holidaySignNum', 'zhongQiuNum'],
} as const satisfies Record<string, readonly Reminder[]>

/** The same for offers, by their timed activities. */
const offerDots: Readonly<Record<number, Reminder>> = {
  [TimedEvent.luckyTreasure]: 'luckyTreasureNum',
  [TimedEvent.clubTreasures]: 'familyTreasuresNum',
}

/** The icons of the row that can be folded away. Somebody must tell of them while nobody sees them. */
const folded = ['role', 'weapon', 'friend', 'tuJian', 'waiGuan', 'home'] as const

const isWaiting = (reminders: readonly Reminder[]) =>
  reminders.some(reminder => (facade.playerInfoTester?.[reminder] ?? 0) > 0)

/** The red dots of the menu and of the own head, as the counters have them. What is locked has none. */
export class MenuDots {
  constructor(
    private readonly icons: MenuIcons,
    private readonly events: EventIcons,
    private readonly controller: ScenePanelController,
  ) {}

  /** Given the counter that has changed, or 0 for all. */
  popUpdate(kind = 0) {
    const isMeant = (reminder: Reminder) => kind === 0 || ReminderType[reminder] === kind
    for (const [name, reminders] of Object.entries(dots)) {
      if (reminders.some(isMeant)) this.show(this.icons.get(name as keyof typeof dots), reminders)
    }
    for (const [type, reminder] of Object.entries(offerDots)) {
      if (isMeant(reminder)) this.show(this.events.getOffer(Number(type)), [reminder])
    }
    const isAnyFolded = folded.some(name => this.icons.get(name)?.hasPop)
    this.icons.get('fold')?.setShowPop(isAnyFolded)
    this.controller.headViewPanel?.selfHeadView.setShowPop(isAnyFolded)
  }

  private show(icon: MenuBaseIcon | undefined, reminders: readonly Reminder[]) {
    if (!icon) return
    const isLit = icon.getIsOpen() && isWaiting(reminders)
    icon.setShowPop(isLit)
    const holiday = this.icons.get('holiday')
    if (isLit && icon === holiday) holiday.setEffect(true)
  }
}
