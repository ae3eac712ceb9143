import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import type { ChatItemInfo, VoiceMessage } from './ChatItemInfo'
import { formatMessageTime } from './formatMessageTime'
import { makeOwnMessage } from './makeOwnMessage'

const MIN_SECONDS = 1
const MAX_SECONDS = 10
/** Playback may take this much longer than the message says before it counts as over, in seconds. */
const MAX_OVERTIME = 2
const FRAMES_PER_SECOND = 60

/** Storage key for the names of all voice files on the device, each behind a "|". */
const FILES_KEY = 'voiceList'
/** The device's answer if no sound was recorded. */
const NOTHING_RECORDED = 'false'

interface Playback {
  /** False while the file is still being downloaded. */
  isPlaying: boolean
}

/**
 * Records, uploads, downloads and plays the voice messages of the chat, one at a time. Music and sound effects are
 * muted during recording and playback.
 */
export abstract class ChatVoices extends EventDispatcher {
  /** When the player last wrote or spoke in a channel, in seconds of the server's clock. */
  protected readonly sendTime = new Map<number, number>()

  private voiceName: string | null = null
  private voiceStartTime = 0
  /** The voice message that is being downloaded or played. */
  private current: Playback | null = null
  private readonly playList: ChatItemInfo[] = []
  private playTime = 0
  private fileNames: Set<string> | null = null
  /** Replaced at every logout, so that callbacks of an earlier session are recognised and ignored. */
  private session = {}

  abstract addChatItem(item: ChatItemInfo): void

  // ---- recording

  startVioce() {
    this.cancelRecording()
    console.log('--开始录音')
    this.voiceStartTime = gameData.serverTime.getSystemTimeSec()
    this.voiceName = `${gameData.selfPlayerInfo?.userId}_${this.voiceStartTime}`
    this.updateVolumes()
    facade.sdk.startVoice(this.voiceName)
  }

  /** Discards the recording. */
  endVioce() {
    this.cancelRecording()
    this.playNext()
  }

  /** Seconds since the recording began, 0 without one. */
  getVoiceTime() {
    return this.voiceStartTime && gameData.serverTime.getSystemTimeSec() - this.voiceStartTime
  }

  /** Uploads the recording. Its message appears after the upload, also after a failed one, which can be retried. */
  sendVioce(channel: number, userId: number) {
    const name = this.voiceName
    console.log('--发送录音', name)
    const seconds = Math.max(MIN_SECONDS, this.getVoiceTime())
    this.forgetRecording()
    if (!name) return
    if (facade.sdk.stopVoice() !== NOTHING_RECORDED) {
      this.addFile(name)
      this.sendTime.set(channel, gameData.serverTime.getSystemTimeSec())
      this.upload(name, isDone => {
        console.log('--录音上传结果', isDone)
        this.addOwnVoice(makeOwnMessage(channel, userId, formatVoice(isDone, seconds, name)), isDone)
      })
    }
    this.playNext()
  }

  /** Retries a failed upload. The callback receives whether it succeeded. */
  updateVoice(item: ChatItemInfo, callback: (result: boolean) => void, target: unknown) {
    const { voice } = item
    if (!voice) return
    item.time = formatMessageTime()
    this.upload(voice.file, isDone => {
      console.log('--录音重传结果', isDone)
      if (isDone) {
        item.message = formatVoice(true, voice.seconds, voice.file)
        sendToServer(item)
      }
      callback.call(target, isDone)
    })
  }

  // ---- playback

  /**
   * Queues a voice message. It is downloaded if necessary, and waits for earlier messages and for the player's own
   * recording.
   */
  playVoice(item: ChatItemInfo) {
    if (!item.voice) return
    if (!gameData.isCanVoice) {
      facade.tipsManager.quickTip.show('当前版本不支持语音')
      return
    }
    if (!this.playList.includes(item)) this.playList.push(item)
    this.playNext()
  }

  deleteFromPlayList(item: ChatItemInfo) {
    const index = this.playList.indexOf(item)
    if (index >= 0) this.playList.splice(index, 1)
  }

  /** Runs each frame during playback, and ends it after a time limit if the device never reports its end. */
  playTick() {
    if (--this.playTime > 0) return
    this.playEnd()
    this.playNext()
  }

  playEnd() {
    this.current = null
    this.updateVolumes()
    facade.ticker.removeTick(this.playTick, this)
  }

  // ---- files

  /** Deletes all voice files on the device; at start those of a session that ended without a logout. */
  deleteVoiceList() {
    this.fileNames ??= new Set(facade.sdk.readKV(FILES_KEY)?.split('|').filter(Boolean))
    for (const name of this.fileNames) facade.sdk.delVoice(name)
    this.fileNames.clear()
    this.saveFiles()
  }

  protected clearVoices() {
    this.session = {}
    this.playList.length = 0
    this.cancelRecording()
    this.playEnd()
    this.deleteVoiceList()
  }

  private cancelRecording() {
    const name = this.voiceName
    this.forgetRecording()
    if (!name) return
    console.log('--取消录音', name)
    facade.sdk.stopVoice()
    facade.sdk.delVoice(name)
  }

  private forgetRecording() {
    this.voiceName = null
    this.voiceStartTime = 0
    this.updateVolumes()
  }

  private addOwnVoice(item: ChatItemInfo, isUploaded: boolean) {
    if (!findRecipient(item)) return
    item.isDownLoad = true
    this.addChatItem(item)
    if (isUploaded) sendToServer(item)
  }

  private upload(name: string, callback: (isDone: boolean) => void) {
    const { session } = this
    facade.sdk.uploadVoice(name, isDone => {
      if (session === this.session) callback(isDone)
    })
  }

  private playNext() {
    if (this.current || this.voiceName) return
    const item = this.playList.shift()
    const voice = item?.voice
    if (!item || !voice) return
    const playback = { isPlaying: false }
    this.current = playback
    if (item.isDownLoad) this.play(voice, playback)
    else this.download(item, voice, playback)
  }

  private play({ file, seconds }: VoiceMessage, playback: Playback) {
    playback.isPlaying = true
    this.updateVolumes()
    this.playTime = FRAMES_PER_SECOND * (clampSeconds(seconds) + MAX_OVERTIME)
    facade.ticker.addTick(this.playTick, this)
    facade.sdk.playVoice(file, () => this.finish(playback))
  }

  private download(item: ChatItemInfo, voice: VoiceMessage, playback: Playback) {
    const { session } = this
    facade.sdk.downloadVoice(voice.file, isDone => {
      if (session !== this.session) {
        if (isDone) facade.sdk.delVoice(voice.file)
        return
      }
      if (!isDone) return this.finish(playback)
      item.isDownLoad = true
      this.addFile(voice.file)
      if (!this.voiceName) return this.play(voice, playback)
      // The microphone would record the playback, so the message waits.
      this.playList.unshift(item)
      this.playEnd()
    })
  }

  /** Ignores the end of a message that is over already, because of the time limit or a logout. */
  private finish(playback: Playback) {
    if (this.current !== playback) return
    this.playEnd()
    this.playNext()
  }

  private updateVolumes() {
    const { soundManager } = facade
    const isSilent = this.voiceName !== null || this.current?.isPlaying === true
    soundManager.setMusicVolume(isSilent ? 0 : soundManager.DEFAULT)
    soundManager.setSoundVolume(isSilent ? 0 : 1)
  }

  private addFile(name: string) {
    this.fileNames?.add(name)
    this.saveFiles()
  }

  private saveFiles() {
    facade.sdk.writeKV(FILES_KEY, [...(this.fileNames ?? [])].map(name => `|${name}`).join(''))
  }
}

function formatVoice(isUploaded: boolean, seconds: number, name: string) {
  return ` voice|${Number(isUploaded)}|${seconds}|${name}`
}

function sendToServer(item: ChatItemInfo) {
  const addressee = findRecipient(item)
  if (!addressee) return
  const { nick, userId } = addressee
  facade.accountMessageSender.sendChat(item.channel, item.message, nick, userId)
}

/**
 * The player whose name and id are sent: the recipient of a private message if he is still a friend, in public
 * channels the sender himself.
 */
function findRecipient({ channel, toUserId, playerInfo }: ChatItemInfo) {
  return channel === ChannelType.privat ? gameData.friendList.getFriend(toUserId)?.info : playerInfo
}

function clampSeconds(seconds: number) {
  return Math.min(MAX_SECONDS, Math.max(MIN_SECONDS, seconds))
}
