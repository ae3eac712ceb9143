import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'

/** Keys under which the phone stores the settings, as "true" or "false". A setting that is not stored yet is on. */
export const SettingKey = { music: 'isPlayMusic', players: 'showOtherPlayer' } as const

/** Keys of the switches for the notifications that the phone shows while the game is closed. */
export const NOTIFICATION_KEYS: readonly string[] = [
  'xiuxianzhilu',
  'personalBoss',
  'farmAward',
  'familyFight',
  'quanming',
  'tiangong',
]

/** The player's settings. They are stored on the phone and hold for all accounts that play on it. */
export class GameSetting {
  isPlayMusic = true
  showOtherPlayer = true
  /** Whether each of the phone's notifications (通知) is on, in the order of `NOTIFICATION_KEYS`. */
  readonly tongzhiList: boolean[]

  constructor() {
    this.isPlayMusic = this.readBoolValue(SettingKey.music, true)
    this.showOtherPlayer = this.readBoolValue(SettingKey.players, true)
    this.tongzhiList = NOTIFICATION_KEYS.map(key => this.readBoolValue(key, true))
    this.applyMute()
  }

  getValue(key: string) {
    if (key === SettingKey.music) return this.isPlayMusic
    if (key === SettingKey.players) return this.showOtherPlayer
    return this.tongzhiList[NOTIFICATION_KEYS.indexOf(key)] ?? true
  }

  /** Changes a setting, applies it at once and stores it. */
  changeSet(key: string, value: boolean) {
    const { dispatcher } = facade
    if (key === SettingKey.music) {
      this.isPlayMusic = value
      this.applyMute()
    } else if (key === SettingKey.players) {
      this.showOtherPlayer = value
      dispatcher.tell(EventNames.setting_showPlayerChange)
    } else {
      const index = NOTIFICATION_KEYS.indexOf(key)
      this.tongzhiList[index] = value
      dispatcher.tell(EventNames.setting_tongzhiChange, index)
    }
    facade.sdk.writeKV(key, String(value))
  }

  private readBoolValue(key: string, defaultValue: boolean) {
    const storedText = facade.sdk.readKV(key)
    return storedText ? storedText === 'true' : defaultValue
  }

  private applyMute() {
    const { soundManager } = facade
    soundManager.setSoundMute(!this.isPlayMusic)
    soundManager.setMusicMute(!this.isPlayMusic)
  }
}
