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
import { DAILY_UPKEEP, donationRules, noticeRules } from '../clubRules'

const NOTICE_PLACE = { x: 4, y: 89 }
const NOTICE_SIZE = 18
const TEN_THOUSAND = 10_000
const { diamonds, copper } = donationRules
const MONEY = { diamonds: Money.anyDiamonds, copper: Money.copper }

/** The first page of the club: its data, the notice and the donations. */
export class ClubInfoView extends QVNode {
  private readonly noticeLabel = this.find('clubDelLabel', QVLabel)
  private readonly input: InputLabelController
  /** The player has changed the notice: updates from the server do not overwrite his text. */
  private isEdited = false
  private isWriting = false
  /** The notice that is being saved, until the server has confirmed it. */
  private savedNotice: string | null = null

  constructor() {
    super('clubInfoView.ExportJson')
    this.showCaptions()
    this.input = this.own(
      new InputLabelController(
        NOTICE_PLACE,
        this.noticeLabel,
        this.find('noticeLayer'),
        noticeRules.maxLength,
        NOTICE_SIZE,
        '',
      ),
    )
    this.input.setCallBack(this.attachHandler, this.detachHandler, this)
    this.input.setOpacity(0)
    this.onPress({
      baocunBtn__1: this.save,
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
    const { name, memberCount, masterName, fight, wealth, descript, totalCopperCount } = clubInfo
    this.setTexts({
      clubNameLabel: name,
      clubMemNumsLabel: `${memberCount}/${clubItemList.clubMemberNums}`,
      clubLeaderLabel: masterName,
      clubStrengthLabel: fight,
      clubFortuneLabel: wealth,
      tipsLabel2: getText('ClubInfoView.text17', copper.maxPerClub - totalCopperCount),
    })
    this.reveal(wealth <= 0, 'warmTipLabel')
    if (this.savedNotice !== null && this.savedNotice === descript) this.confirmSaved()
    if (!this.isEdited && !this.isWriting) {
      this.input.setString(descript)
      this.showNotice(descript)
    }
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

  private updateSaveButton() {
    const { clubJob, vipLevel } = gameData.selfPlayerInfo!
    const mayWrite = clubJob > 0 && vipLevel >= noticeRules.vipLevel
    this.reveal(mayWrite, 'baocunBtn__1')
    this.input.setTouchEnabled(mayWrite)
  }

  private attachHandler() {
    this.isWriting = true
    this.input.setOpacity(255)
  }

  private detachHandler() {
    const text = this.input.getString()
    this.input.setOpacity(0)
    this.isWriting = false
    this.isEdited = text !== gameData.clubInfo.descript
    this.showNotice(text)
  }

  private confirmSaved() {
    this.savedNotice = null
    this.isEdited = false
    facade.tipsManager.quickTip.show(getText('ClubInfoView.text28'))
  }

  private showNotice(text: string) {
    this.noticeLabel.text = text || getText('ClubInfoView.text26')
  }

  private save() {
    const { quickTip } = facade.tipsManager
    const { text } = this.noticeLabel
    const notice = gameData.wordFiltersInfo?.filtChat(text) ?? null
    if (text === '') quickTip.show(getText('ClubInfoView.text24'))
    else if (notice === null) quickTip.show(getText('ClubInfoView.text27'))
    else {
      this.savedNotice = notice
      sendOnce(this, {
        requestId: 'club notice',
        send: () => facade.clubMessageSender.sendClubNoticeSave(notice),
        button: 'baocunBtn__1',
      })
    }
  }

  // ---- donations

  private donateDiamonds() {
    if (gameData.selfPlayerInfo!.vipLevel < diamonds.vipLevel)
      facade.tipsManager.quickTip.show(getText('ClubInfoView.text22', diamonds.vipLevel))
    else this.donate('diamonds', 'goldBtn__1')
  }

  private donateCopper() {
    if (gameData.clubInfo.myCopperCount >= copper.maxPerMember)
      facade.tipsManager.quickTip.show(getText('ClubInfoView.text23'))
    else this.donate('copper', 'coppeyBtn__1')
  }

  private donate(kind: keyof typeof donationRules, button: string) {
    pay(this, () => ({
      price: donationRules[kind].price,
      money: MONEY[kind],
      requestId: `gift of ${kind}`,
      send: () => facade.clubMessageSender.sendClubDevote(Donation[kind]),
      button,
    }))
  }

  private leave() {
    // The club is dissolved when its last member leaves.
    const isLast = () => gameData.clubInfo.memberCount <= 1
    const endsClub = isLast()
    ask(this, {
      text:
        getText('ClubInfoView.text30') + (endsClub ? '\n[0xBC2020]家族只剩你一人，退出后家族将解散[-]' : ''),
      yes: () => {
        // If the others have left in the meantime, the player is asked again, with the warning.
        if (isLast() && !endsClub) this.leave()
        else facade.clubMessageSender.sendClubLeave()
      },
    })
  }
}
