/** What is heard together, at one volume; voices always at the full one. */
export type Channel = 'music' | 'effects' | 'voices'

/** The browser's audio, and whatever plays through it. */
export class Speaker {
  private readonly context = new AudioContext()
  private readonly channels: Readonly<Record<Channel, GainNode>> = {
    music: this.makeChannel(),
    effects: this.makeChannel(),
    voices: this.makeChannel(),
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
    const source = this.context.createBufferSource()
    source.buffer = buffer
    source.loop = loop
    source.onended = onEnd
    source.connect(this.channels[channel])
    source.start()
    return () => source.stop()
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

  private makeChannel() {
    const channel = this.context.createGain()
    channel.connect(this.context.destination)
    return channel
  }
}
