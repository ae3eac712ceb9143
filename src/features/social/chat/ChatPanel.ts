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
const PANEL_WIDTH = 480
const MESSAGE_WIDTH = 390
/** Frames of a channel's button, while its channel is shown and otherwise. */
const SELECTED_TAB_FRAME = 'btn/ui_tabBtn2_2.png'
const NORMAL_TAB_FRAME = 'btn/ui_tabBtn2_1.png'
/** From this VIP level on a message may contain any number of digits. */
const MIN_VIP_FOR_NUMBERS = 3

const { world, club, system, channelList, channelShowType } = ChannelType

/** The chat panel with the channels world, club and system. It has no mask, so the map beside it stays usable. */
export class ChatPanel extends QVPanel {
  private readonly lines = this.own(
    new ChatLines(this.find('chatView', QVScrollView), { width: MESSAGE_WIDTH }),
  )
  private readonly autoVoiceBox = this.find('checkBox', QVCheckBox)
  private readonly input: ChatInput
  /** Index of the shown channel in `channelList`; -1 only while the panel is created. */
  private index = -1

  constructor(_controller: unknown, channel?: number) {
    super('chatPanel.ExportJson', { mask: NO_MASK })
    gameData.chatPanelFlag = true
    this.find('ImageView_735160', QVImageView).blockTouches()
    // Moves the recording hint from the middle of the panel to the middle of the screen.
    this.find('voiceView').x -= (gameData.winWidth - PANEL_WIDTH) / 2
    this.onPress({ closeBtn: this.dispose })
    channelList.forEach((_code, i) => {
      this.onPress({ [`channelBtn${i + 1}`]: () => this.setChannelType(i) })
    })
    this.autoVoiceBox.setStateCB(this, this.setAutoVoice)
    this.input = this.own(
      new ChatInput(this, {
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

  /** The shown channel. */
  private get currentType() {
    return channelList[this.index] ?? world
  }

  /** Where the player's messages go. Players cannot write to the system channel; from there they write to the world. */
  private get writableChannel() {
    return this.currentType === system ? world : this.currentType
  }

  private setChannelType(index: number) {
    if (index === this.index) return
    // A recording that is under way was meant for the previous channel.
    this.input.cancel()
    this.index = index
    channelList.forEach((_code, i) => {
      const frame = i === index ? SELECTED_TAB_FRAME : NORMAL_TAB_FRAME
      this.find(`channelBtn${i + 1}`, QVSprite).setFrame(frame)
    })
    const { currentType } = this
    this.lines.show(() => gameData.chatInfo.getChatItemList(currentType))
    this.showAutoVoice()
  }

  /**
   * Updates the check box that lets new voice messages play by themselves. In the club channel it stands for messages
   * of the club, in all other channels for those of the world.
   */
  private showAutoVoice() {
    const { isAutoVoice1: playsWorld, isAutoVoice2: playsClub } = gameData.chatInfo
    const isClub = this.currentType === club
    this.autoVoiceBox.setSelected(isClub ? playsClub : playsWorld)
    this.autoVoiceBox.setString(isClub ? '自动播放家族语音' : '自动播放世界语音')
  }

  private setAutoVoice(box: QVCheckBox) {
    const { chatInfo } = gameData
    if (this.currentType === club) chatInfo.isAutoVoice2 = box.getSelected()
    else chatInfo.isAutoVoice1 = box.getSelected()
  }

  private addItem(item: ChatItemInfo) {
    if (channelShowType[this.index]?.includes(item.channel)) this.lines.add(item)
  }

  private sendMessage(text: string) {
    this.openWritableChannel()
    const { currentType: channel } = this
    const { userId = 0, nick } = gameData.selfPlayerInfo ?? {}
    gameData.chatInfo.noteSendTime(channel)
    gameData.chatInfo.addChatItem(makeOwnMessage(channel, userId, text))
    // Advertising is shown to its author, but not sent, so that he does not notice.
    if (!isAdvertising(channel, text)) facade.accountMessageSender.sendChat(channel, text, nick, userId)
  }

  private sendVoice() {
    this.openWritableChannel()
    gameData.chatInfo.sendVioce(this.currentType, gameData.selfPlayerInfo?.userId ?? 0)
  }

  private openWritableChannel() {
    this.setChannelType(channelList.indexOf(this.writableChannel))
  }
}

/** Whether a message has forbidden words, or so many digits that it could contain contact data. */
function isAdvertising(channel: number, text: string) {
  const { selfPlayerInfo, wordFiltersInfo: filters } = gameData
  if (!filters) return false
  const mayWriteNumbers = channel === club || (selfPlayerInfo?.vipLevel ?? 0) >= MIN_VIP_FOR_NUMBERS
  if (!mayWriteNumbers && !filters.checkNumber(text)) return true
  return !filters.checkCanSend(text) || !filters.CanSendWithFenghao(text)
}
