/** What is heard together, at one volume; voices always at the full one. */
export type Channel = 'music' | 'effects' | 'voices'

export interface Volumes {
  music: number
  effects: number
}

/** In seconds: a tone that is cut off clicks, and music that breaks off sounds like a fault. */
const FADING: Readonly<Record<Channel, number>> = { music: 0.6, effects: 0.03, voices: 0.03 }
/** What fades loses two thirds so many times meanwhile, and nobody hears the rest. */
const FALLS = 5

/** The browser's audio, and whatever plays through it. */
export class Speaker {
  private readonly context = new AudioContext()
  private readonly channels: Readonly<Record<Channel, GainNode>>

  private constructor({ music, effects }: Volumes) {
    const { destination } = this.context
    this.channels = {
      music: this.makeVolume(destination, music),
      effects: this.makeVolume(destination, effects),
      voices: this.makeVolume(destination),
    }
  }

  /** Nothing where the browser has no audio. */
  static open(volumes: Volumes) {
    return typeof AudioContext === 'undefined' ? null : new Speaker(volumes)
  }

  setVolumes({ music, effects }: Volumes) {
    this.fade(this.channels.music, music)
    this.fade(this.channels.effects, effects)
  }

  decode(file: Uint8Array) {
    // The browser takes the bytes away from who hands them over.
    return this.context.decodeAudioData(file.slice().buffer as ArrayBuffer)
  }

  /** Gives what ends it early. */
  play(buffer: AudioBuffer, channel: Channel, loop = false, onEnd = () => {}) {
    const begin = this.time
    const source = this.context.createBufferSource()
    const volume = this.makeVolume(this.channels[channel])
    source.buffer = buffer
    source.loop = loop
    source.onended = onEnd
    source.connect(volume)
    source.start()
    return () => {
      // What begins anew in the same moment is heard once.
      const seconds = this.time > begin ? FADING[channel] : 0
      this.fade(volume, 0, seconds)
      source.stop(this.time + seconds)
    }
  }

  /** Also when it says that it runs, which is not always so after a phone call. */
  wake() {
    void this.context.resume()
  }

  /** How long it has sounded, in seconds. */
  get time() {
    return this.context.currentTime
  }

  close() {
    void this.context.close()
  }

  sleep() {
    void this.context.suspend()
  }

  private makeVolume(output: AudioNode, value = 1) {
    const volume = this.context.createGain()
    volume.gain.value = value
    volume.connect(output)
    return volume
  }

  private fade({ gain }: GainNode, value: number, seconds = FADING.effects) {
    gain.setTargetAtTime(value, this.time, seconds / FALLS)
  }
}
