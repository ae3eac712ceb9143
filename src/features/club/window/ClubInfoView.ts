import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ask } from '../../../ui/common/ask'
import { InputLabelController } from '../../../ui/common/InputLabelController'
import { Money, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import { Donation } from '../clubMessages'
import { isOfficer } from '../clubRecords'
import { DAILY_UPKEEP, donationRules, noticeRules, REJOIN_HOURS } from '../clubRules'

const NOTICE_POSITION = { x: 4, y: 89 }
const NOTICE_FONT_SIZE = 18
const OPAQUE = 255
const TEN_THOUSAND = 10_000
const { diamonds, copper } = donationRules
const DONATED_MONEY = { diamonds: Money.anyDiamonds, copper: Money.copper }
// Added to the question whether to leave the club
const REJOIN_WARNING = `\n[0xBC2020]退出后${REJOIN_HOURS}小时内，无法加入或创建家族[-]`
/** If the player is the last member. */
const CLUB_ENDS_WARNING = '\n[0xBC2020]家族只剩你一人，退出后家族将解散[-]'

// Text keys for tips
const VIP_TOO_LOW = 'ClubInfoView.text22'
const NO_DONATIONS_LEFT = 'ClubInfoView.text23'
const NOTICE_EMPTY = 'ClubInfoView.text24'
const NOTICE_FORBIDDEN = 'ClubInfoView.text27'
const NOTICE_SAVED = 'ClubInfoView.text28'

/** The first page of the club: its data, the notice and the donations. */
export class ClubInfoView extends QVNode {
  private readonly noticeLabel = this.find('clubDelLabel', QVLabel)
  /** The text field for the notice. It lies over the label, and is transparent until the player writes. */
  private readonly input: InputLabelController
  private isWritingNotice = false
  /** Whether the player has changed the notice without saving it. Updates from the server then do not replace it. */
  private hasUnsavedNotice = false
  /** The notice that was sent to the server, until the server confirms it. */
  private sentNotice: string | null = null

  constructor() {
    super('clubInfoView.ExportJson')
    this.showCaptions()
    this.input = this.own(
      new InputLabelController(
        NOTICE_POSITION,
        this.noticeLabel,
        this.find('noticeLayer'),
        noticeRules.maxLength,
        NOTICE_FONT_SIZE,
        '',
      ),
    )
    this.input.setCallBack(this.attachHandler, this.detachHandler, this)
    this.input.setOpacity(0)
    this.onPress({
      baocunBtn__1: this.saveNotice,
      goldBtn__1: this.donateDiamonds,
      coppeyBtn__1: this.donateCopper,
      giveUpIcon: this.leave,
    })
    const { clubInfo, selfPlayerInfo } = gameData
    this.follow(clubInfo, EventNames.club_info_update, this.initView)
    this.follow(clubInfo, EventNames.club_myData_update, this.initBottomView)
    this.follow(selfPlayerInfo!, EventNames.playerInfo_club, this.updateSaveButton)
    this.follow(selfPlayerInfo!, EventNames.playerInfo_vipUpdate, this.updateSaveButton)
    this.initView()
    this.initBottomView()
    facade.clubMessageSender.sendClubInfo()
  }

  private showCaptions() {
    const text = (key: number, ...values: unknown[]) => getText(`ClubInfoView.text${key}`, ...values)
    this.setTexts({
      clubName: text(1),
      clubMemNums: text(2),
      clubStrength: text(3),
      clubLeader: text(4),
      clubMaintenance: text(5),
      clubFortune: text(6),
      clubNotice: text(7),
      warmTipLabel: text(8),
      baocunBtn__1: text(15),
      giveUpIcon: text(16),
      clubMaintenanceLabel: text(18, DAILY_UPKEEP),
      tipsLabel11: text(29),
      label1: text(9),
      label2: text(10),
      label3: text(11),
      label4: text(11),
      label5: text(12),
      label6: text(12),
      tipsLabel1: text(21, diamonds.vipLevel),
      goldBtn__1: diamonds.price,
      coppeyBtn__1: text(14, copper.price / TEN_THOUSAND),
    })
  }

  private initView() {
    const { clubInfo, clubItemList } = gameData
    const { name, memberCount, masterName, fight, wealth, totalCopperCount } = clubInfo
    this.setTexts({
      clubNameLabel: name,
      clubMemNumsLabel: `${memberCount}/${clubItemList.clubMemberNums}`,
      clubLeaderLabel: masterName,
      clubStrengthLabel: fight,
      clubFortuneLabel: wealth,
      tipsLabel2: getText('ClubInfoView.text17', copper.maxPerClub - totalCopperCount),
    })
    this.reveal(wealth <= 0, 'warmTipLabel')
    this.updateNotice()
    this.updateSaveButton()
  }

  private initBottomView() {
    this.setTexts({
      infoLabel1: getText('ClubInfoView.text19'),
      infoLabel2: getText('ClubInfoView.text20', copper.maxPerMember - gameData.clubInfo.myCopperCount),
      infoLabel3: diamonds.worth,
      infoLabel4: copper.worth,
      infoLabel5: diamonds.worth,
      infoLabel6: copper.worth,
    })
  }

  // ---- the notice

  /** Only officers who have reached `noticeRules.vipLevel` can write the notice. */
  private updateSaveButton() {
    const { clubJob, vipLevel } = gameData.selfPlayerInfo!
    const canWrite = isOfficer(clubJob) && vipLevel >= noticeRules.vipLevel
    this.reveal(canWrite, 'baocunBtn__1')
    this.input.setTouchEnabled(canWrite)
  }

  private updateNotice() {
    const { descript: notice } = gameData.clubInfo
    if (notice === this.sentNotice) {
      this.sentNotice = null
      this.hasUnsavedNotice = false
      facade.tipsManager.quickTip.show(getText(NOTICE_SAVED))
    }
    if (this.hasUnsavedNotice || this.isWritingNotice) return
    this.input.setString(notice)
    this.showNotice(notice)
  }

  /** Without a notice, the label welcomes new members. */
  private showNotice(text: string) {
    this.noticeLabel.text = text || getText('ClubInfoView.text26')
  }

  /** Called when the player begins to write the notice. */
  private attachHandler() {
    this.isWritingNotice = true
    this.input.setOpacity(OPAQUE)
  }

  /** Called when the player has finished writing the notice. */
  private detachHandler() {
    const text = this.input.getString()
    this.input.setOpacity(0)
    this.isWritingNotice = false
    this.hasUnsavedNotice = text !== gameData.clubInfo.descript
    this.showNotice(text)
  }

  private saveNotice() {
    const { quickTip } = facade.tipsManager
    const { text } = this.noticeLabel
    const maskedText = gameData.wordFiltersInfo?.filtChat(text) ?? null
    if (text === '') quickTip.show(getText(NOTICE_EMPTY))
    else if (maskedText === null) quickTip.show(getText(NOTICE_FORBIDDEN))
    else this.sendNotice(maskedText)
  }

  private sendNotice(notice: string) {
    this.sentNotice = notice
    sendOnce(this, {
      requestId: 'club notice',
      send: () => facade.clubMessageSender.sendClubNoticeSave(notice),
      button: 'baocunBtn__1',
    })
  }

  // ---- donations

  private donateDiamonds() {
    const isVip = gameData.selfPlayerInfo!.vipLevel >= diamonds.vipLevel
    if (!isVip) {
      facade.tipsManager.quickTip.show(getText(VIP_TOO_LOW, diamonds.vipLevel))
      return
    }
    this.donate('diamonds', 'goldBtn__1')
  }

  private donateCopper() {
    const donationsLeft = copper.maxPerMember - gameData.clubInfo.myCopperCount
    if (donationsLeft > 0) this.donate('copper', 'coppeyBtn__1')
    else facade.tipsManager.quickTip.show(getText(NO_DONATIONS_LEFT))
  }

  private donate(kind: keyof typeof donationRules, button: string) {
    pay(this, () => ({
      price: donationRules[kind].price,
      money: DONATED_MONEY[kind],
      requestId: `gift of ${kind}`,
      send: () => facade.clubMessageSender.sendClubDevote(Donation[kind]),
      button,
      // There is no question before a donation, so the second tap would pay again.
      ignoresDoubleTap: true,
    }))
  }

  // ---- leaving the club

  /** The last member is warned that the club ends when he leaves. */
  private leave() {
    const wasWarned = isOnlyMember()
    const question = getText('ClubInfoView.text30') + REJOIN_WARNING
    ask(this, {
      text: wasWarned ? question + CLUB_ENDS_WARNING : question,
      yes: () => {
        // The other members may have left in the meantime. Then the player is asked again, with the warning.
        if (isOnlyMember() && !wasWarned) this.leave()
        else facade.clubMessageSender.sendClubLeave()
      },
    })
  }
}

function isOnlyMember() {
  return gameData.clubInfo.memberCount <= 1
}
