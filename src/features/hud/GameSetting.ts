import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'

/** What the application keeps for each of them is "true" or "false"; the first time all are on. */
export const SettingKey = { music: 'isPlayMusic', players: 'showOtherPlayer' } as const

/** The notices that the phone shows while nobody plays. */
export const NOTICE_KEYS: readonly string[] = [
  'xiuxianzhilu',
  'personalBoss',
  'farmAward',
  'familyFight',
  'quanming',
  'tiangong',
]

/** What the player has switched on and off. It belongs to the phone, and stays when somebody else plays. */
export class GameSetting {
  isPlayMusic = true
  showOtherPlayer = true
  /** In the order of `NOTICE_KEYS`. */
  readonly tongzhiList: boolean[]

  constructor() {
    this.isPlayMusic = this.readBoolValue(SettingKey.music, true)
    this.showOtherPlayer = this.readBoolValue(SettingKey.players, true)
    this.tongzhiList = NOTICE_KEYS.map(key => this.readBoolValue(key, true))
    this.applyMusic()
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
      this.applyMusic()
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

  private applyMusic() {
    const { soundManager } = facade
    soundManager.setSoundMute(!this.isPlayMusic)
    soundManager.setMusicMute(!this.isPlayMusic)
  }
}
