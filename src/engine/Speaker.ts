/** The browser's audio: two volumes, and whatever plays through them. */
export class Speaker {
  private readonly context = new AudioContext()
  private readonly music = this.makeChannel()
  private readonly effects = this.makeChannel()

  /** Nothing where the browser has no audio. */
  static open() {
    return typeof AudioContext === 'undefined' ? null : new Speaker()
  }

  setVolumes({ music, effects }: { music: number; effects: number }) {
    this.music.gain.value = music
    this.effects.gain.value = effects
  }

  decode(file: Uint8Array) {
    // The browser takes the bytes away from who hands them over.
    return this.context.decodeAudioData(file.slice().buffer as ArrayBuffer)
  }

  /** Gives what ends it early. */
  play(buffer: AudioBuffer, loop: boolean, isMusic: boolean, onEnd: () => void) {
    const source = this.context.createBufferSource()
    source.buffer = buffer
    source.loop = loop
    source.onended = onEnd
    source.connect(isMusic ? this.music : this.effects)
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
