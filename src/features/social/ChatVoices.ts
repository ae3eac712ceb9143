import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { type ChatItemInfo, formatVoice, type VoiceMessage } from './ChatItemInfo'
import { formatMessageTime } from './formatMessageTime'
import { makeOwnMessage } from './makeOwnMessage'

/** The shortest and the longest voice message. */
const MIN_VOICE_SECONDS = 1
const MAX_VOICE_SECONDS = 10
/** If the device does not report the end of playback, the next message starts after the message's length plus this. */
const EXTRA_PLAYBACK_SECONDS = 2
const FRAMES_PER_SECOND = 60

/** The device stores the names of all its voice files under this key, each after a "|". */
const FILES_KEY = 'voiceList'
/** What the device returns if no sound was recorded. */
const NOTHING_RECORDED = 'false'

interface Playback {
  /** False while the file is being downloaded. */
  isPlaying: boolean
}

interface Recording {
  file: string
  /** When the recording began, in seconds of the server's clock. */
  startTime: number
}

/**
 * Records, uploads, downloads and plays the voice messages of the chat, one at a time. Music and sound effects are
 * muted during recording and playback.
 */
export abstract class ChatVoices extends EventDispatcher {
  /** When the player last wrote or spoke in a channel, in seconds of the server's clock. */
  protected readonly sendTime = new Map<number, number>()

  /** The recording that is under way. */
  private recording: Recording | null = null
  /** The voice message that is being downloaded or played. */
  private current: Playback | null = null
  /** The messages that are played after the current one. */
  private readonly playList: ChatItemInfo[] = []
  /** Frames until the playback counts as over. */
  private framesLeft = 0
  /** The voice files on the device; null until their names are read at the start. */
  private fileNames: Set<string> | null = null
  /** Replaced at every logout, so that callbacks of an earlier session are recognised and ignored. */
  private session = {}

  abstract addChatItem(item: ChatItemInfo): void

  // ---- recording

  startVioce() {
    this.cancelRecording()
    console.log('--开始录音')
    const startTime = gameData.serverTime.getSystemTimeSec()
    const file = `${gameData.selfPlayerInfo?.userId}_${startTime}`
    this.recording = { file, startTime }
    this.updateVolumes()
    facade.sdk.startVoice(file)
  }

  /** Discards the recording. */
  endVioce() {
    this.cancelRecording()
    this.playNext()
  }

  /** Seconds since the recording began, 0 without one. */
  getVoiceTime() {
    return this.recording ? gameData.serverTime.getSystemTimeSec() - this.recording.startTime : 0
  }

  /** Ends the recording and uploads it. Its message appears in the chat after the upload. */
  sendVioce(channel: number, userId: number) {
    const seconds = Math.max(MIN_VOICE_SECONDS, this.getVoiceTime())
    const recording = this.takeRecording()
    console.log('--发送录音', recording?.file)
    if (!recording) return
    const { file } = recording
    const hasSound = facade.sdk.stopVoice() !== NOTHING_RECORDED
    if (hasSound) {
      this.addFile(file)
      this.sendTime.set(channel, gameData.serverTime.getSystemTimeSec())
      this.upload(file, isUploaded => {
        console.log('--录音上传结果', isUploaded)
        const text = formatVoice({ isUploaded, seconds, file })
        this.addOwnVoice(makeOwnMessage(channel, userId, text), isUploaded)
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
        item.message = formatVoice({ ...voice, isUploaded: true })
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

  /** Runs each frame during playback, and ends it if the device does not report its end in time. */
  playTick() {
    this.framesLeft--
    if (this.framesLeft > 0) return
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
    this.saveFileNames()
  }

  protected clearVoices() {
    this.session = {}
    this.playList.length = 0
    this.cancelRecording()
    this.playEnd()
    this.deleteVoiceList()
  }

  private cancelRecording() {
    const recording = this.takeRecording()
    if (!recording) return
    console.log('--取消录音', recording.file)
    facade.sdk.stopVoice()
    facade.sdk.delVoice(recording.file)
  }

  /** Returns the recording that is under way, if there is one, and turns the music on again. */
  private takeRecording() {
    const { recording } = this
    this.recording = null
    this.updateVolumes()
    return recording
  }

  /** After a failed upload the message is only shown to the player, who can retry it. */
  private addOwnVoice(item: ChatItemInfo, isUploaded: boolean) {
    if (!findRecipient(item)) return
    item.isDownLoad = true
    this.addChatItem(item)
    if (isUploaded) sendToServer(item)
  }

  private upload(file: string, callback: (isDone: boolean) => void) {
    const { session } = this
    facade.sdk.uploadVoice(file, isDone => {
      if (session === this.session) callback(isDone)
    })
  }

  private playNext() {
    if (this.current || this.recording) return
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
    this.framesLeft = FRAMES_PER_SECOND * (clampSeconds(seconds) + EXTRA_PLAYBACK_SECONDS)
    facade.ticker.addTick(this.playTick, this)
    facade.sdk.playVoice(file, () => this.finish(playback))
  }

  private download(item: ChatItemInfo, voice: VoiceMessage, playback: Playback) {
    const { file } = voice
    const { session } = this
    facade.sdk.downloadVoice(file, isDone => {
      const hasLoggedOut = session !== this.session
      if (hasLoggedOut && isDone) facade.sdk.delVoice(file)
      if (hasLoggedOut) return
      if (!isDone) return this.finish(playback)
      item.isDownLoad = true
      this.addFile(file)
      if (this.recording) this.postpone(item)
      else this.play(voice, playback)
    })
  }

  /** Plays a message after the recording that is under way, because the microphone would record it as well. */
  private postpone(item: ChatItemInfo) {
    this.playList.unshift(item)
    this.playEnd()
  }

  /** Does nothing if the playback is over already, because of the time limit or a logout. */
  private finish(playback: Playback) {
    if (this.current !== playback) return
    this.playEnd()
    this.playNext()
  }

  private updateVolumes() {
    const { soundManager } = facade
    const isMuted = this.recording !== null || this.current?.isPlaying === true
    soundManager.setMusicVolume(isMuted ? 0 : soundManager.DEFAULT)
    soundManager.setSoundVolume(isMuted ? 0 : 1)
  }

  private addFile(file: string) {
    this.fileNames?.add(file)
    this.saveFileNames()
  }

  private saveFileNames() {
    const names = [...(this.fileNames ?? [])].map(name => `|${name}`)
    facade.sdk.writeKV(FILES_KEY, names.join(''))
  }
}

function sendToServer(item: ChatItemInfo) {
  const recipient = findRecipient(item)
  if (!recipient) return
  const { nick, userId } = recipient
  facade.accountMessageSender.sendChat(item.channel, item.message, nick, userId)
}

/**
 * The friend to whom a private message goes, or nothing if he is no friend any more. Messages to public channels name
 * their sender instead.
 */
function findRecipient({ channel, toUserId, playerInfo }: ChatItemInfo) {
  return channel === ChannelType.privat ? gameData.friendList.getFriend(toUserId)?.info : playerInfo
}

function clampSeconds(seconds: number) {
  return Math.min(MAX_VOICE_SECONDS, Math.max(MIN_VOICE_SECONDS, seconds))
}
