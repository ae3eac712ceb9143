import { LoadOrder } from '../core/LoadOrder'
import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { engine } from '../engine/engine'
import type { EffectHandle } from '../engine/Sounds'

const NO_MUSIC = 0
/** What a short sound belongs to is over after so many milliseconds. */
const LATE = 1000

type SoundId = string | number

/** Plays the short effects and the one looped music. A sound starts when its file is in memory, and stays there. */
export class SoundManager {
  /** The click of a button. */
  readonly BTN = 'Sound1001'
  readonly PICKUP = '2001'
  /** The music's volume. */
  readonly DEFAULT = 0.2

  private readonly soundDict = new Map<SoundId, EffectHandle>()
  /** When each sound was asked for whose file is still on its way. */
  private readonly awaited = new Map<SoundId, number>()
  private isSoundMute = false
  private isMusicMute = false
  /** Stays while music is switched off, so that switching it on finds what should be playing. */
  private currentMusic: SoundId = NO_MUSIC

  constructor() {
    this.setMusicVolume(this.DEFAULT)
  }

  // ---- effects

  /** One sound never plays twice at once: it starts anew. */
  playSound(id: SoundId, loop = false, stopOthers = false) {
    if (!id || this.isSoundMute) return
    if (stopOthers) this.stopAllSound()
    this.stopSound(id)
    this.awaited.set(id, engine.now())
    this.load(id, LoadOrder.soon, path => {
      const delay = engine.now() - (this.awaited.get(id) ?? 0)
      if (this.awaited.delete(id) && (loop || delay < LATE)) {
        this.soundDict.set(id, engine.audio.playEffect(path, loop))
      }
    })
  }

  stopSound(id: SoundId) {
    this.awaited.delete(id)
    const handle = this.soundDict.get(id)
    if (handle !== undefined) engine.audio.stopEffect(handle)
    this.soundDict.delete(id)
  }

  stopAllSound() {
    for (const id of [...this.awaited.keys(), ...this.soundDict.keys()]) this.stopSound(id)
  }

  /** 0 to 1. */
  setSoundVolume(volume: number) {
    engine.audio.effectVolume = volume
  }

  setSoundMute(isMute: boolean) {
    this.isSoundMute = isMute
    if (isMute) this.stopAllSound()
  }

  // ---- music

  /** What plays already goes on, unless it is forced to begin anew. The id 0 ends all music. */
  playMusic(id: SoundId, force = false) {
    if (!force && id === this.currentMusic) return
    this.stopMusic()
    this.currentMusic = id
    if (id === NO_MUSIC || this.isMusicMute) return
    this.load(id, LoadOrder.later, path => {
      if (this.currentMusic === id && !this.isMusicMute) engine.audio.playMusic(path)
    })
  }

  stopMusic() {
    if (this.currentMusic !== NO_MUSIC) engine.audio.stopMusic()
  }

  /** 0 to 1. */
  setMusicVolume(volume: number) {
    engine.audio.musicVolume = volume
  }

  setMusicMute(isMute: boolean) {
    if (isMute === this.isMusicMute) return
    this.isMusicMute = isMute
    if (isMute) this.stopMusic()
    else if (this.currentMusic !== NO_MUSIC) this.playMusic(this.currentMusic, true)
  }

  /** Each map has its music, which begins anew when the map is entered. */
  updateBackgroundMusic() {
    const map = gameData.allTemplates.mapTemplateList.getMap(gameData.currentMapId)
    if (map) this.playMusic(map.music, true)
  }

  private load(id: SoundId, order: LoadOrder, play: (path: string) => void) {
    const path = facade.resPath.getMusicPath(id)
    facade.resourceManager.loadMusic(
      path,
      file => file.isLoaded && play(path),
      this,
      CommonStaticType.source_neverClear,
      order,
    )
  }
}
