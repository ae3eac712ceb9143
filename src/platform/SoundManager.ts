import { LoadPriority } from '../core/LoadPriority'
import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { engine } from '../engine/engine'
import type { EffectHandle } from '../engine/Sounds'

const NO_MUSIC = 0
/** A short sound that takes longer to load is not played, because its cause is over by then. */
const MAX_START_DELAY_MS = 1000

type SoundId = string | number

/** Plays sound effects and one looped piece of music. A sound starts once its file is loaded. Files stay in memory. */
export class SoundManager {
  /** The click of a button. */
  readonly BTN = 'Sound1001'
  readonly PICKUP = '2001'
  /** The default volume of the music. */
  readonly DEFAULT = 0.2

  private readonly playingEffects = new Map<SoundId, EffectHandle>()
  /** Sounds that are still loading, with the time when each was requested. */
  private readonly requestTimes = new Map<SoundId, number>()
  private isSoundMute = false
  private isMusicMute = false
  /** Also set while the music is muted, so that it can start when the music is unmuted. */
  private currentMusic: SoundId = NO_MUSIC

  constructor() {
    this.setMusicVolume(this.DEFAULT)
  }

  // ---- effects

  /** A sound that is already playing starts again from the beginning. */
  playSound(id: SoundId, loop = false, stopOthers = false) {
    if (!id || this.isSoundMute) return
    if (stopOthers) this.stopAllSound()
    this.stopSound(id)
    this.requestTimes.set(id, engine.now())
    this.load(id, LoadPriority.soon, path => this.startLoadedSound(id, path, loop))
  }

  /** Does nothing if the sound was stopped while it was loading. */
  private startLoadedSound(id: SoundId, path: string, loop: boolean) {
    const requestTime = this.requestTimes.get(id)
    if (requestTime === undefined) return
    this.requestTimes.delete(id)
    const isTooLate = !loop && engine.now() - requestTime >= MAX_START_DELAY_MS
    if (!isTooLate) this.playingEffects.set(id, engine.audio.playEffect(path, loop))
  }

  stopSound(id: SoundId) {
    this.requestTimes.delete(id)
    const handle = this.playingEffects.get(id)
    if (handle !== undefined) engine.audio.stopEffect(handle)
    this.playingEffects.delete(id)
  }

  stopAllSound() {
    for (const id of [...this.requestTimes.keys(), ...this.playingEffects.keys()]) this.stopSound(id)
  }

  /** Takes a volume from 0 to 1. */
  setSoundVolume(volume: number) {
    engine.audio.effectVolume = volume
  }

  setSoundMute(isMute: boolean) {
    this.isSoundMute = isMute
    if (isMute) this.stopAllSound()
  }

  // ---- music

  /** Music that is already playing goes on, unless `force` restarts it. The id 0 stops the music. */
  playMusic(id: SoundId, force = false) {
    if (!force && id === this.currentMusic) return
    this.stopMusic()
    this.currentMusic = id
    if (id === NO_MUSIC || this.isMusicMute) return
    this.load(id, LoadPriority.later, path => {
      if (this.currentMusic === id && !this.isMusicMute) engine.audio.playMusic(path)
    })
  }

  stopMusic() {
    if (this.currentMusic !== NO_MUSIC) engine.audio.stopMusic()
  }

  /** Takes a volume from 0 to 1. */
  setMusicVolume(volume: number) {
    engine.audio.musicVolume = volume
  }

  setMusicMute(isMute: boolean) {
    if (isMute === this.isMusicMute) return
    this.isMusicMute = isMute
    if (isMute) this.stopMusic()
    else if (this.currentMusic !== NO_MUSIC) this.playMusic(this.currentMusic, true)
  }

  /** Starts the music of the current map from the beginning. */
  updateBackgroundMusic() {
    const map = gameData.allTemplates.mapTemplateList.getMap(gameData.currentMapId)
    if (map) this.playMusic(map.music, true)
  }

  private load(id: SoundId, priority: LoadPriority, play: (path: string) => void) {
    const path = facade.resPath.getMusicPath(id)
    facade.resourceManager.loadMusic(
      path,
      file => file.isLoaded && play(path),
      this,
      CommonStaticType.source_neverClear,
      priority,
    )
  }
}
