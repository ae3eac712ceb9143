import { AudioOutput, type Channel } from './AudioOutput'
import type { Files } from './Files'
import { report } from './report'

/** Identifies a running effect, to stop it. */
export type EffectHandle = number

/** An audio output whose clock stood still for this long between two touches is dead. */
const MIN_STALL_MS = 500

/** A sound that the game has started. It may still have to be decoded, or wait for the player's first touch. */
interface Sound {
  readonly path: string
  readonly channel: Channel
  readonly loop: boolean
  /** Null until the sound can be heard. */
  stopPlaying: (() => void) | null
  isStopped: boolean
}

/**
 * Plays one looped piece of music and any number of effects. Browsers allow no sound before the first touch. Music and
 * looped effects that were started earlier begin with that touch; short effects are dropped.
 */
export class Sounds {
  private readonly fileByPath = new Map<string, Uint8Array>()
  private readonly decodedByPath = new Map<string, Promise<AudioBuffer>>()
  private readonly effects = new Map<EffectHandle, Sound>()
  private lastHandle = 0
  private music: Sound | null = null
  private volumes = { music: 1, effects: 1 }
  private output: AudioOutput | null = null
  /** When the player last touched the page, in milliseconds, and the time of the audio output then, in seconds. */
  private lastTouch = { time: 0, outputTime: 0 }
  /** Stops the current voice message. */
  private endVoice = () => {}

  constructor(private readonly files: Files) {}

  /** Loads a sound file into memory, which has to happen before it is played. */
  async load(path: string) {
    this.fileByPath.set(path, await this.files.loadBytes(path))
  }

  unload(path: string) {
    this.fileByPath.delete(path)
    this.decodedByPath.delete(path)
  }

  /** From 0 to 1. */
  get musicVolume() {
    return this.volumes.music
  }
  set musicVolume(value: number) {
    this.volumes.music = value
    this.output?.setVolumes(this.volumes)
  }

  /** From 0 to 1. */
  get effectVolume() {
    return this.volumes.effects
  }
  set effectVolume(value: number) {
    this.volumes.effects = value
    this.output?.setVolumes(this.volumes)
  }

  /** Replaces the running music, and starts from the beginning even if it is the same. */
  playMusic(path: string) {
    this.stopMusic()
    this.music = this.startSound({ path, channel: 'music', loop: true })
  }

  stopMusic() {
    stop(this.music)
    this.music = null
  }

  playEffect(path: string, loop = false): EffectHandle {
    const handle = ++this.lastHandle
    // Before the player's first touch only a looped effect is kept, since it will still be running when he hears it.
    const isKept = this.output !== null || loop
    if (isKept) {
      const forget = () => this.effects.delete(handle)
      this.effects.set(handle, this.startSound({ path, channel: 'effects', loop }, forget))
    }
    return handle
  }

  stopEffect(handle: EffectHandle) {
    stop(this.effects.get(handle))
    this.effects.delete(handle)
  }

  /** Plays a voice message. Resolves when it is over, or when the next message cuts it short. */
  async playVoice(file: Uint8Array) {
    this.endVoice()
    const { output } = this
    if (!output) throw new Error('nobody has touched the page so far')
    let isReplaced = false
    this.endVoice = () => (isReplaced = true)
    const buffer = await output.decode(file)
    if (isReplaced || output !== this.output) return
    await new Promise<void>(resolve => {
      const stopPlaying = output.play(buffer, { channel: 'voices', onEnd: resolve })
      this.endVoice = () => {
        stopPlaying()
        resolve()
      }
    })
  }

  /** Paths of the music and the effects that are playing, also while the browser is still silent. */
  get playing(): readonly string[] {
    return [this.music, ...this.effects.values()].flatMap(sound => (sound ? [sound.path] : []))
  }

  /**
   * Called after every touch. The first one opens the audio output; later ones resume it, for example after a phone
   * call. An output whose clock has stood still since the previous touch is dead, and is replaced.
   */
  unlock() {
    const { output, lastTouch } = this
    const now = performance.now()
    const hasStoodStill = lastTouch.outputTime > 0 && output?.time === lastTouch.outputTime
    const isDead = hasStoodStill && now - lastTouch.time > MIN_STALL_MS
    if (!output || isDead) this.openOutput()
    else output.resume()
    this.lastTouch = { time: now, outputTime: this.output?.time ?? 0 }
  }

  /** Silences everything while the page is hidden. */
  setSuspended(isSuspended: boolean) {
    if (isSuspended) this.output?.suspend()
    else this.output?.resume()
  }

  private openOutput() {
    this.endVoice()
    this.output?.close()
    this.output = AudioOutput.open(this.volumes)
    // Only the music and looped effects start again with the new output.
    for (const [handle, { loop }] of this.effects) if (!loop) this.effects.delete(handle)
    for (const sound of [this.music, ...this.effects.values()]) if (sound) void this.decodeAndPlay(sound)
  }

  private startSound(options: Pick<Sound, 'path' | 'channel' | 'loop'>, onEnd?: () => void) {
    const sound: Sound = { ...options, stopPlaying: null, isStopped: false }
    void this.decodeAndPlay(sound, onEnd)
    return sound
  }

  /** Decodes the sound, and plays it unless it was stopped meanwhile. */
  private async decodeAndPlay(sound: Sound, onEnd = () => {}) {
    const { output } = this
    const { path, channel, loop } = sound
    const file = this.fileByPath.get(path)
    if (!file) report(`${path} is played before it is loaded`)
    if (!output || !file) return
    try {
      const buffer = await this.decode(output, sound, file)
      if (sound.isStopped || output !== this.output) return
      sound.stopPlaying = output.play(buffer, { channel, loop, onEnd })
    } catch (error) {
      onEnd()
      console.warn(`${path} cannot be played: ${error}`)
    }
  }

  /** Keeps decoded effects. Decoded music would take much memory, and is rarely played again soon. */
  private decode(output: AudioOutput, { path, channel }: Sound, file: Uint8Array) {
    if (channel === 'music') return output.decode(file)
    let buffer = this.decodedByPath.get(path)
    if (!buffer) {
      buffer = output.decode(file)
      this.decodedByPath.set(path, buffer)
    }
    return buffer
  }
}

function stop(sound: Sound | null | undefined) {
  if (!sound) return
  sound.isStopped = true
  sound.stopPlaying?.()
}
