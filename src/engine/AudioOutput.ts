/** Sounds of a channel share a volume. Voices are always played at full volume. */
export type Channel = 'music' | 'effects' | 'voices'

export interface Volumes {
  music: number
  effects: number
}

interface PlayOptions {
  channel: Channel
  loop?: boolean
  /** Called when the sound is over or stopped. */
  onEnd?: () => void
}

/** Sounds fade out, because a sudden end clicks, and music that breaks off sounds like an error. */
const FADE_SECONDS: Readonly<Record<Channel, number>> = { music: 0.6, effects: 0.03, voices: 0.03 }
/** Within each time constant the volume falls to about a third. After this many of them nothing can be heard. */
const TIME_CONSTANTS_PER_FADE = 5

/** Plays decoded sounds through the browser's audio. */
export class AudioOutput {
  private readonly context = new AudioContext()
  private readonly channels: Readonly<Record<Channel, GainNode>>

  private constructor({ music, effects }: Volumes) {
    const { destination } = this.context
    this.channels = {
      music: this.makeGain(destination, music),
      effects: this.makeGain(destination, effects),
      voices: this.makeGain(destination),
    }
  }

  /** Returns null in a browser without audio. */
  static open(volumes: Volumes) {
    return typeof AudioContext === 'undefined' ? null : new AudioOutput(volumes)
  }

  setVolumes({ music, effects }: Volumes) {
    this.fade(this.channels.music, music)
    this.fade(this.channels.effects, effects)
  }

  decode(file: Uint8Array) {
    // The browser empties the buffer that it is given, so it gets a copy.
    return this.context.decodeAudioData(file.slice().buffer as ArrayBuffer)
  }

  /** Returns a function that stops the sound early. */
  play(buffer: AudioBuffer, { channel, loop = false, onEnd = () => {} }: PlayOptions) {
    const startTime = this.time
    const source = this.context.createBufferSource()
    const volume = this.makeGain(this.channels[channel])
    source.buffer = buffer
    source.loop = loop
    source.onended = onEnd
    source.connect(volume)
    source.start()
    return () => {
      // A sound that is stopped at the moment when it starts must not be heard at all, so it does not fade.
      const seconds = this.time > startTime ? FADE_SECONDS[channel] : 0
      this.fade(volume, 0, seconds)
      source.stop(this.time + seconds)
    }
  }

  /** Resumes the output even if it claims to be running: after a phone call that is not always true. */
  resume() {
    void this.context.resume()
  }

  /** Seconds for which the output has been running. */
  get time() {
    return this.context.currentTime
  }

  close() {
    void this.context.close()
  }

  suspend() {
    void this.context.suspend()
  }

  private makeGain(output: AudioNode, value = 1) {
    const volume = this.context.createGain()
    volume.gain.value = value
    volume.connect(output)
    return volume
  }

  private fade({ gain }: GainNode, value: number, seconds = FADE_SECONDS.effects) {
    gain.setTargetAtTime(value, this.time, seconds / TIME_CONSTANTS_PER_FADE)
  }
}
