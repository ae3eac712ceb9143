import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'

/** Keys under which the phone stores the settings, as "true" or "false". A setting without a value is on. */
export const SettingKey = { music: 'isPlayMusic', players: 'showOtherPlayer' } as const

/** Keys of the switches for the notifications that the phone shows while the game is closed. */
export const NOTICE_KEYS: readonly string[] = [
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
  /** Whether each notification is on, in the order of `NOTICE_KEYS`. */
  readonly tongzhiList: boolean[]

  constructor() {
    this.isPlayMusic = this.readBoolValue(SettingKey.music, true)
    this.showOtherPlayer = this.readBoolValue(SettingKey.players, true)
    this.tongzhiList = NOTICE_KEYS.map(key => this.readBoolValue(key, true))
    this.applyMute()
  }

  getValue(key: string) {
    if (key === SettingKey.music) return this.isPlayMusic
    if (key === SettingKey.players) return this.showOtherPlayer
    return this.tongzhiList[NOTICE_KEYS.indexOf(key)] ?? true
  }

  changeSet(key: string, value: boolean) {
    const { dispatcher } = facade
    if (key === SettingKey.music) {
      this.isPlayMusic = value
      this.applyMute()
    } else if (key === SettingKey.players) {
      this.showOtherPlayer = value
      dispatcher.tell(EventNames.setting_showPlayerChange)
    } else {
      const index = NOTICE_KEYS.indexOf(key)
      this.tongzhiList[index] = value
      dispatcher.tell(EventNames.setting_tongzhiChange, index)
    }
    facade.sdk.writeKV(key, String(value))
  }

  private readBoolValue(key: string, defaultValue: boolean) {
    const text = facade.sdk.readKV(key)
    return text ? text === 'true' : defaultValue
  }

  private applyMute() {
    const { soundManager } = facade
    soundManager.setSoundMute(!this.isPlayMusic)
    soundManager.setMusicMute(!this.isPlayMusic)
  }
}
