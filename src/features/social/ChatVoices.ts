import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import type { ChatItemInfo } from './ChatItemInfo'
import { makeOwnLine } from './makeOwnLine'
import { writeLineTime } from './writeLineTime'

/** In seconds. */
const SHORTEST = 1
const LONGEST = 10
/** What a player may need longer than the message says. */
const RESERVE = 2
const FRAMES_PER_SECOND = 60

/** Under this key lie the names of all voice files that are on the phone, each behind a stroke. */
const FILES_KEY = 'voiceList'
/** What the recorder answers when there is nothing. */
const NOTHING_RECORDED = 'false'

/**
 * The voices of the chat: they are recorded, sent, fetched and played one after the other. Music and effects are
 * silent as long as anybody speaks.
 */
export abstract class ChatVoices extends EventDispatcher {
  /** By channel: when the player spoke last, in seconds. */
  protected readonly sendTime = new Map<number, number>()

  private voiceName: string | null = null
  private voiceStartTime = 0
  /** The message that is fetched or heard. */
  private current: { isHeard: boolean } | null = null
  private readonly playList: ChatItemInfo[] = []
  private playTime = 0
  private files: Set<string> | null = null
  /** Another one after each logout: what is still on its way then belongs to nobody. */
  private session = {}

  abstract addChatItem(item: ChatItemInfo): void

  // ---- speaking

  startVioce() {
    this.cancelRecording()
    console.log('--开始录音')
    this.voiceStartTime = gameData.serverTime.getSystemTimeSec()
    this.voiceName = `${gameData.selfPlayerInfo?.userId}_${this.voiceStartTime}`
    this.updateVolumes()
    facade.sdk.startVoice(this.voiceName)
  }

  /** Nobody hears what was said. */
  endVioce() {
    this.cancelRecording()
    this.playNext()
  }

  /** In seconds, since the recording began. */
  getVoiceTime() {
    return this.voiceStartTime && gameData.serverTime.getSystemTimeSec() - this.voiceStartTime
  }

  /** The line shows once the service has taken the file, or has not. */
  sendVioce(channel: number, userId: number) {
    const name = this.voiceName
    console.log('--发送录音', name)
    const seconds = Math.max(SHORTEST, this.getVoiceTime())
    this.forgetRecording()
    if (!name) return
    if (facade.sdk.stopVoice() !== NOTHING_RECORDED) {
      this.addFile(name)
      this.sendTime.set(channel, gameData.serverTime.getSystemTimeSec())
      this.upload(name, isDone => {
        console.log('--录音上传结果', isDone)
        const item = makeOwnLine(channel, userId, writeVoice(isDone, seconds, name))
        if (!findAddressee(item)) return
        item.isDownLoad = true
        this.addChatItem(item)
        if (isDone) send(item)
      })
    }
    this.playNext()
  }

  /** Once more, for one that did not reach the others. The callback hears whether it does now. */
  updateVoice(item: ChatItemInfo, callback: (result: boolean) => void, target: unknown) {
    const { voice } = item
    if (!voice) return
    item.time = writeLineTime()
    this.upload(voice.file, isDone => {
      console.log('--录音重传结果', isDone)
      if (isDone) {
        item.message = writeVoice(true, voice.seconds, voice.file)
        send(item)
      }
      callback.call(target, isDone)
    })
  }

  // ---- hearing

  /** Fetches the message first where that is needed. It waits for others, and for the player's own words. */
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

  /** Counts down for a player that never tells its end. */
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

  /** Those of this run, or at first what a run without a logout has left. */
  deleteVoiceList() {
    this.files ??= new Set(facade.sdk.readKV(FILES_KEY)?.split('|').filter(Boolean))
    for (const name of this.files) facade.sdk.delVoice(name)
    this.files.clear()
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
    const playing = { isHeard: false }
    this.current = playing
    const goOn = () => {
      if (this.current !== playing) return
      this.playEnd()
      this.playNext()
    }
    const play = () => {
      playing.isHeard = true
      this.updateVolumes()
      this.playTime = FRAMES_PER_SECOND * (clamp(voice.seconds) + RESERVE)
      facade.ticker.addTick(this.playTick, this)
      facade.sdk.playVoice(voice.file, goOn)
    }
    if (item.isDownLoad) return play()
    const { session } = this
    facade.sdk.downloadVoice(voice.file, isDone => {
      if (session !== this.session) {
        if (isDone) facade.sdk.delVoice(voice.file)
        return
      }
      if (!isDone) return goOn()
      item.isDownLoad = true
      this.addFile(voice.file)
      if (!this.voiceName) return play()
      // The microphone would hear it.
      this.playList.unshift(item)
      this.playEnd()
    })
  }

  private updateVolumes() {
    const { soundManager } = facade
    const isSilent = this.voiceName !== null || this.current?.isHeard === true
    soundManager.setMusicVolume(isSilent ? 0 : soundManager.DEFAULT)
    soundManager.setSoundVolume(isSilent ? 0 : 1)
  }

  private addFile(name: string) {
    this.files?.add(name)
    this.saveFiles()
  }

  private saveFiles() {
    facade.sdk.writeKV(FILES_KEY, [...(this.files ?? [])].map(name => `|${name}`).join(''))
  }
}

function writeVoice(isUploaded: boolean, seconds: number, name: string) {
  return ` voice|${Number(isUploaded)}|${seconds}|${name}`
}

function send(item: ChatItemInfo) {
  const addressee = findAddressee(item)
  if (!addressee) return
  const { nick, userId } = addressee
  facade.accountMessageSender.sendChat(item.channel, item.message, nick, userId)
}

/** In public the player himself. Who was a friend when he was spoken to may be none any more. */
function findAddressee({ channel, toUserId, playerInfo }: ChatItemInfo) {
  return channel === ChannelType.privat ? gameData.friendList.getFriend(toUserId)?.info : playerInfo
}

function clamp(seconds: number) {
  return Math.min(LONGEST, Math.max(SHORTEST, seconds))
}
