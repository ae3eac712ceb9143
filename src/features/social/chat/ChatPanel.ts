import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVScrollView } from '../../../ui/widgets/QVScrollView'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ChatItemInfo } from '../ChatItemInfo'
import { makeOwnMessage } from '../makeOwnMessage'
import { ChatInput } from './ChatInput'
import { ChatLines } from './ChatLines'

const NO_MASK = -1
const WIDTH = 480
const LINE_WIDTH = 390
/** From this VIP level on a message may contain any number of digits. */
const FREE_VIP_LEVEL = 3

const { world, club, system, channelList, channelShowType } = ChannelType

/** The chat panel with the channels world, club and system. It has no mask, so the map beside it stays usable. */
export class ChatPanel extends QVPanel {
  private readonly lines = this.own(new ChatLines(this.find('chatView', QVScrollView), { width: LINE_WIDTH }))
  private readonly checkBox = this.find('checkBox', QVCheckBox)
  private readonly input: ChatInput
  private index = -1

  constructor(_controller: unknown, channel?: number) {
    super('chatPanel.ExportJson', { mask: NO_MASK })
    gameData.chatPanelFlag = true
    this.find('ImageView_735160', QVImageView).blockTouches()
    // Moves the recording hint from the middle of the panel to the middle of the screen.
    this.find('voiceView').x -= (gameData.winWidth - WIDTH) / 2
    this.onPress({ closeBtn: this.dispose })
    channelList.forEach((_code, i) => {
      this.onPress({ [`channelBtn${i + 1}`]: () => this.setChannelType(i) })
    })
    this.checkBox.setStateCB(this, this.setAutoVoice)
    this.input = this.own(
      new ChatInput(this, {
        // Players cannot write to the system channel; from there they write to the world.
        canSend: () => gameData.chatInfo.checkCanSendChat(this.writableChannel),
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

  private get writableChannel() {
    return this.currentType === system ? world : this.currentType
  }

  private setChannelType(index: number) {
    if (index === this.index) return
    // A recording that is under way was meant for the previous channel.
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
    this.openWritableChannel()
    const { currentType } = this
    const { userId = 0, nick } = gameData.selfPlayerInfo ?? {}
    gameData.chatInfo.noteSendTime(currentType)
    gameData.chatInfo.addChatItem(makeOwnMessage(currentType, userId, text))
    if (isAllowed(currentType, text)) facade.accountMessageSender.sendChat(currentType, text, nick, userId)
  }

  private sendVoice() {
    this.openWritableChannel()
    gameData.chatInfo.sendVioce(this.currentType, gameData.selfPlayerInfo?.userId ?? 0)
  }

  private openWritableChannel() {
    this.setChannelType(channelList.indexOf(this.writableChannel))
  }
}

/** Advertising is shown to its author, but not sent, so that he does not notice. */
function isAllowed(channel: number, text: string) {
  const { selfPlayerInfo, wordFiltersInfo } = gameData
  const isFree = (selfPlayerInfo?.vipLevel ?? 0) >= FREE_VIP_LEVEL || channel === club
  return (
    !wordFiltersInfo ||
    ((isFree || wordFiltersInfo.checkNumber(text)) &&
      wordFiltersInfo.checkCanSend(text) &&
      wordFiltersInfo.CanSendWithFenghao(text))
  )
}
