import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVScrollView } from '../../../ui/widgets/QVScrollView'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ChatItemInfo } from '../ChatItemInfo'
import { makeOwnLine } from '../makeOwnLine'
import { ChatInput } from './ChatInput'
import { ChatLines } from './ChatLines'

const NO_MASK = -1
const WIDTH = 480
const LINE_WIDTH = 390
/** From this VIP level on a text may hold as many numbers as one likes. */
const FREE_VIP_LEVEL = 3

const { world, club, system, channelList, channelShowType } = ChannelType

/** What is said to all and to the club, and what the system says; it stands beside the world. */
export class ChatPanel extends QVPanel {
  private readonly lines = this.own(new ChatLines(this.find('chatView', QVScrollView), { width: LINE_WIDTH }))
  private readonly checkBox = this.find('checkBox', QVCheckBox)
  private readonly input: ChatInput
  private index = -1

  constructor(_controller: unknown, channel?: number) {
    super('chatPanel.ExportJson', { mask: NO_MASK })
    gameData.chatPanelFlag = true
    this.find('ImageView_735160', QVImageView).blockTouches()
    // From the middle of the panel to that of the screen.
    this.find('voiceView').x -= (gameData.winWidth - WIDTH) / 2
    this.onPress({ closeBtn: this.dispose })
    channelList.forEach((_code, i) => {
      this.onPress({ [`channelBtn${i + 1}`]: () => this.setChannelType(i) })
    })
    this.checkBox.setStateCB(this, this.setAutoVoice)
    this.input = this.own(
      new ChatInput(this, {
        // To the system nobody speaks.
        canSend: () => gameData.chatInfo.checkCanSendChat(this.speakingChannel),
        send: text => this.sendMessage(text),
        sendVoice: () => this.sendVoice(),
      }),
    )
    this.follow(gameData.chatInfo, EventNames.chat_addItem, this.addItem)
    this.follow(facade.dispatcher, EventNames.global_reconnect, this.dispose)
    this.setChannelType(Math.max(0, channelList.indexOf(channel ?? world)))
  }

  override dispose() {
    gameData.chatPanelFlag = false
    super.dispose()
  }

  private get currentType() {
    return channelList[this.index] ?? world
  }

  private get speakingChannel() {
    return this.currentType === system ? world : this.currentType
  }

  private setChannelType(index: number) {
    if (index === this.index) return
    // What was being said was meant for the one before.
    this.input.cancel()
    this.index = index
    channelList.forEach((_code, i) => {
      this.find(`channelBtn${i + 1}`, QVSprite).setFrame(`btn/ui_tabBtn2_${i === index ? 2 : 1}.png`)
    })
    const { currentType } = this
    const { chatInfo } = gameData
    this.lines.show(() => chatInfo.getChatItemList(currentType))
    const isClub = currentType === club
    this.checkBox.setSelected(isClub ? chatInfo.isAutoVoice2 : chatInfo.isAutoVoice1)
    this.checkBox.setString(isClub ? '自动播放家族语音' : '自动播放世界语音')
  }

  private setAutoVoice(box: QVCheckBox) {
    gameData.chatInfo[this.currentType === club ? 'isAutoVoice2' : 'isAutoVoice1'] = box.getSelected()
  }

  private addItem(item: ChatItemInfo) {
    if (channelShowType[this.index]?.includes(item.channel)) this.lines.add(item)
  }

  private sendMessage(text: string) {
    this.showWhatIsSaid()
    const { currentType } = this
    const { userId = 0, nick } = gameData.selfPlayerInfo ?? {}
    gameData.chatInfo.noteSendTime(currentType)
    gameData.chatInfo.addChatItem(makeOwnLine(currentType, userId, text))
    if (mayBeHeard(currentType, text)) facade.accountMessageSender.sendChat(currentType, text, nick, userId)
  }

  private sendVoice() {
    this.showWhatIsSaid()
    gameData.chatInfo.sendVioce(this.currentType, gameData.selfPlayerInfo?.userId ?? 0)
  }

  private showWhatIsSaid() {
    this.setChannelType(channelList.indexOf(this.speakingChannel))
  }
}

/** Who advertises believes that he is heard. */
function mayBeHeard(channel: number, text: string) {
  const { selfPlayerInfo, wordFiltersInfo } = gameData
  const isFree = (selfPlayerInfo?.vipLevel ?? 0) >= FREE_VIP_LEVEL || channel === club
  return (
    !wordFiltersInfo ||
    ((isFree || wordFiltersInfo.checkNumber(text)) &&
      wordFiltersInfo.checkCanSend(text) &&
      wordFiltersInfo.CanSendWithFenghao(text))
  )
}
