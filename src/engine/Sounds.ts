import type { Files } from './Files'
import { report } from './report'
import { type Channel, Speaker } from './Speaker'

/** Stands for one effect that plays. */
export type EffectHandle = number

/** In milliseconds. */
const DEAD_TIME = 500

interface Sound {
  path: string
  channel: Channel
  loop: boolean
  /** Ends what is heard of it. */
  stop: (() => void) | null
  isStopped: boolean
}

/**
 * One looped music and any number of short effects. A browser stays silent until the first touch: the music and
 * looped effects that should be heard start then; a short effect from before is over.
 */
export class Sounds {
  private readonly loaded = new Map<string, Uint8Array>()
  private readonly decoded = new Map<string, Promise<AudioBuffer>>()
  private readonly effects = new Map<EffectHandle, Sound>()
  private lastHandle = 0
  private music: Sound | null = null
  private volumes = { music: 1, effects: 1 }
  private speaker: Speaker | null = null
  private lastTouch = { time: 0, speakerTime: 0 }
  private endVoice = () => {}

  constructor(private readonly files: Files) {}

  /** Puts a sound file into memory, from where it is played. */
  async load(path: string) {
    this.loaded.set(path, await this.files.loadBytes(path))
  }

  /** Takes it out of memory. */
  unload(path: string) {
    this.loaded.delete(path)
    this.decoded.delete(path)
  }

  /** From 0 to 1. */
  get musicVolume() {
    return this.volumes.music
  }
  set musicVolume(value: number) {
    this.volumes.music = value
    this.speaker?.setVolumes(this.volumes)
  }

  /** From 0 to 1. */
  get effectVolume() {
    return this.volumes.effects
  }
  set effectVolume(value: number) {
    this.volumes.effects = value
    this.speaker?.setVolumes(this.volumes)
  }

  /** From its beginning, over and over, instead of what played before. */
  playMusic(path: string) {
    this.stopMusic()
    this.music = this.start(path, 'music', true)
  }

  stopMusic() {
    stop(this.music)
    this.music = null
  }

  playEffect(path: string, loop = false): EffectHandle {
    const handle = ++this.lastHandle
    if (this.speaker || loop) this.effects.set(handle, this.start(path, 'effects', loop, handle))
    return handle
  }

  stopEffect(handle: EffectHandle) {
    stop(this.effects.get(handle))
    this.effects.delete(handle)
  }

  /** Somebody's words, once: until they are over, or until the next ones push them aside. */
  async speak(file: Uint8Array) {
    this.endVoice()
    const { speaker } = this
    if (!speaker) throw new Error('nobody has touched the page so far')
    let isOver = false
    this.endVoice = () => (isOver = true)
    const buffer = await speaker.decode(file)
    if (isOver || speaker !== this.speaker) return
    await new Promise<void>(resolve => {
      const stop = speaker.play(buffer, 'voices', false, resolve)
      this.endVoice = () => {
        stop()
        resolve()
      }
    })
  }

  /** What should be heard: the music first. */
  get playing(): readonly string[] {
    return [this.music, ...this.effects.values()].flatMap(sound => (sound ? [sound.path] : []))
  }

  /**
   * Called with every touch: the first one lets the browser sound, a later one after a phone call again. A speaker whose
   * time has stood still since the touch before is dead, and another one takes its place.
   */
  wake() {
    const { speaker, lastTouch } = this
    const now = performance.now()
    const stands = lastTouch.speakerTime > 0 && speaker?.time === lastTouch.speakerTime
    const isDead = stands && now - lastTouch.time > DEAD_TIME
    if (!speaker || isDead) this.openSpeaker()
    else speaker.wake()
    this.lastTouch = { time: now, speakerTime: this.speaker?.time ?? 0 }
  }

  /** While nobody sees the page nobody wants to hear it. */
  setAsleep(asleep: boolean) {
    if (asleep) this.speaker?.sleep()
    else this.speaker?.wake()
  }

  private openSpeaker() {
    this.endVoice()
    this.speaker?.close()
    this.speaker = Speaker.open(this.volumes)
    for (const [handle, { loop }] of this.effects) if (!loop) this.effects.delete(handle)
    for (const sound of [this.music, ...this.effects.values()]) if (sound) void this.sound(sound)
  }

  private start(path: string, channel: Channel, loop: boolean, handle?: EffectHandle) {
    const sound: Sound = { path, channel, loop, stop: null, isStopped: false }
    void this.sound(sound, handle)
    return sound
  }

  /** Unpacks the file if need be, and then plays it if that is still wanted. */
  private async sound(sound: Sound, handle?: EffectHandle) {
    const { speaker } = this
    const file = this.loaded.get(sound.path)
    if (!file) report(`${sound.path} is played before it is loaded`)
    if (!speaker || !file) return
    const end = () => this.effects.delete(handle ?? 0)
    try {
      const buffer = await this.decode(speaker, sound, file)
      if (sound.isStopped || speaker !== this.speaker) return
      sound.stop = speaker.play(buffer, sound.channel, sound.loop, end)
    } catch (error) {
      end()
      console.warn(`${sound.path} cannot be played: ${error}`)
    }
  }

  /** Effects stay unpacked; a music is large then, and rarely comes back soon. */
  private decode(speaker: Speaker, { path, channel }: Sound, file: Uint8Array) {
    if (channel === 'music') return speaker.decode(file)
    let buffer = this.decoded.get(path)
    if (!buffer) {
      buffer = speaker.decode(file)
      this.decoded.set(path, buffer)
    }
    return buffer
  }
}

function stop(sound: Sound | null | undefined) {
  if (!sound) return
  sound.isStopped = true
  sound.stop?.()
}
