/** What is heard together, at one volume; voices always at the full one. */
export type Channel = 'music' | 'effects' | 'voices'

/** In seconds: a tone that is cut off clicks, and music that breaks off sounds like a fault. */
const FADING: Readonly<Record<Channel, number>> = { music: 0.6, effects: 0.03, voices: 0.03 }

/** The browser's audio, and whatever plays through it. */
export class Speaker {
  private readonly context = new AudioContext()
  private readonly channels: Readonly<Record<Channel, GainNode>> = {
    music: this.makeVolume(this.context.destination),
    effects: this.makeVolume(this.context.destination),
    voices: this.makeVolume(this.context.destination),
  }

  /** Nothing where the browser has no audio. */
  static open() {
    return typeof AudioContext === 'undefined' ? null : new Speaker()
  }

  setVolumes({ music, effects }: { music: number; effects: number }) {
    this.channels.music.gain.value = music
    this.channels.effects.gain.value = effects
  }

  decode(file: Uint8Array) {
    // The browser takes the bytes away from who hands them over.
    return this.context.decodeAudioData(file.slice().buffer as ArrayBuffer)
  }

  /** Gives what ends it early. */
  play(buffer: AudioBuffer, channel: Channel, loop = false, onEnd = () => {}) {
    const { context } = this
    const begin = context.currentTime
    const source = context.createBufferSource()
    const volume = this.makeVolume(this.channels[channel])
    source.buffer = buffer
    source.loop = loop
    source.onended = onEnd
    source.connect(volume)
    source.start()
    return () => {
      const now = context.currentTime
      // What begins anew in the same moment is heard once.
      const end = now > begin ? now + FADING[channel] : now
      volume.gain.setValueAtTime(1, now)
      volume.gain.linearRampToValueAtTime(0, end)
      source.stop(end)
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

  private makeVolume(output: AudioNode) {
    const volume = this.context.createGain()
    volume.connect(output)
    return volume
  }
}
