import type { Reminder } from '../../../data/ReminderType'
import { TimedEvent } from '../../../data/TimedEvent'
import { dependsOnReminder, isAnyReminderOn } from '../../../ui/common/followReminders'
import type { MenuBaseIcon } from '../icons/MenuBaseIcon'
import type { ScenePanelController } from '../ScenePanelController'
import type { EventIcons } from './EventIcons'
import type { MenuIcons } from './MenuIcons'

/** An icon has a red dot while any of its reminders is above 0. */
const remindersByIcon = {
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

/** The reminder that lights the red dot of an offer's icon. Offers are given by their `TimedEvent`. */
const reminderByOffer: Readonly<Record<number, Reminder>> = {
  [TimedEvent.luckyTreasure]: 'luckyTreasureNum',
  [TimedEvent.clubTreasures]: 'familyTreasuresNum',
}

/**
 * Icons of the row that can be folded away. While one of them has a red dot, the fold button and the player's portrait
 * have one, too.
 */
const foldableIcons = ['role', 'weapon', 'friend', 'tuJian', 'waiGuan', 'home'] as const

/** Sets the red dots of the menu's icons and of the player's portrait. Locked icons have none. */
export class MenuRedDots {
  constructor(
    private readonly icons: MenuIcons,
    private readonly events: EventIcons,
    private readonly controller: ScenePanelController,
  ) {}

  /** Updates the red dots that depend on the changed reminder, one of `ReminderType`, or all of them for 0. */
  popUpdate(changed = 0) {
    for (const [name, reminders] of Object.entries(remindersByIcon)) {
      const icon = this.icons.get(name as keyof typeof remindersByIcon)
      if (dependsOnReminder(reminders, changed)) this.updateRedDot(icon, reminders)
    }
    for (const [type, reminder] of Object.entries(reminderByOffer)) {
      const icon = this.events.getOfferIcon(Number(type))
      if (dependsOnReminder([reminder], changed)) this.updateRedDot(icon, [reminder])
    }
    this.updateRedDotOfFoldedIcons()
  }

  private updateRedDotOfFoldedIcons() {
    const hasFoldableRedDot = foldableIcons.some(name => this.icons.get(name)?.hasRedDot)
    this.icons.get('fold')?.setShowPop(hasFoldableRedDot)
    this.controller.headViewPanel?.selfHeadView.setShowPop(hasFoldableRedDot)
  }

  private updateRedDot(icon: MenuBaseIcon | undefined, reminders: readonly Reminder[]) {
    if (!icon) return
    const hasRedDot = icon.getIsOpen() && isAnyReminderOn(reminders)
    icon.setShowPop(hasRedDot)
    // The holiday icon also glows while it has a red dot.
    const holidayIcon = this.icons.get('holiday')
    if (hasRedDot && icon === holidayIcon) holidayIcon.setEffect(true)
  }
}
