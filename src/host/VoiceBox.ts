import { engine } from '../engine/engine'
import { secured } from './http'

/** A transfer that takes longer has failed: the game waits for its answer. */
const TRANSFER_TIME = 20000

/** What older phones play comes first. */
const FORMS = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4']

const DONE = '0'
const FAILED = '1'

/** Records, plays and transfers short spoken messages, which lie among the files that the game wrote. */
export class VoiceBox {
  private recorder?: MediaRecorder
  /** Counts the recordings, so that a microphone that is granted too late is noticed. */
  private recording = 0
  /** Counts the messages played. */
  private playing = 0

  /** Answers whether there is a microphone to ask for; it may still be refused. */
  start(path: string) {
    const devices = globalThis.navigator?.mediaDevices
    if (!devices || typeof MediaRecorder === 'undefined') return false
    const recording = ++this.recording
    devices
      .getUserMedia({ audio: true })
      .then(stream => {
        if (recording === this.recording) this.record(path, stream)
        else closeStream(stream)
      })
      .catch(error => console.warn(`Nothing can be recorded: ${error}`))
    return true
  }

  /** Answers whether anything was recorded. */
  stop() {
    this.recording++
    const recorder = this.recorder
    this.recorder = undefined
    if (recorder?.state !== 'recording') return false
    recorder.stop()
    return true
  }

  /**
   * Calls `ended` once, whatever happens, and never before this returns. Only a message that a later one pushes
   * aside ends in silence: its end would pass for the end of the later one.
   */
  async play(path: string, ended: () => void) {
    const playing = ++this.playing
    try {
      const file = await this.find(path)
      await engine.audio.speak(new Uint8Array(await file.arrayBuffer()))
    } catch (error) {
      console.warn(`${path} cannot be played: ${error}`)
    }
    if (playing === this.playing) ended()
  }

  delete(path: string) {
    return engine.files.remove(path)
  }

  /** Answers with the outcome and, after a comma, what the service said. */
  async upload(url: string, path: string, extra: string) {
    try {
      const name = path.replace(/^.*\/|\.amr$/g, '')
      const query = new URLSearchParams({ '3gp_name': name, extra })
      // Without its type: of a service at another address the browser would first ask whether it takes such files.
      const body = (await this.find(path)).slice()
      const answer = await this.transfer(`${url}?${query}`, { method: 'POST', body })
      return `${DONE},${await answer.text()}`
    } catch (error) {
      console.warn(`${path} cannot be sent: ${error}`)
      return FAILED
    }
  }

  async download(url: string, path: string) {
    try {
      const answer = await this.transfer(url)
      engine.files.written.set(path, Promise.resolve(await answer.blob()))
      return DONE
    } catch (error) {
      console.warn(`${path} cannot be fetched: ${error}`)
      return FAILED
    }
  }

  private record(path: string, stream: MediaStream) {
    const mimeType = FORMS.find(form => MediaRecorder.isTypeSupported(form))
    const recorder = new MediaRecorder(stream, { mimeType })
    this.recorder = recorder
    const parts: Blob[] = []
    recorder.ondataavailable = ({ data }) => parts.push(data)
    engine.files.written.set(
      path,
      new Promise(resolve => {
        recorder.onstop = () => {
          closeStream(stream)
          resolve(new Blob(parts, { type: recorder.mimeType }))
        }
      }),
    )
    recorder.start()
  }

  private async find(path: string) {
    const file = engine.files.written.get(path)
    if (!file) throw new Error('no such file')
    return file
  }

  private async transfer(url: string, options?: RequestInit) {
    const answer = await fetch(secured(url), { ...options, signal: AbortSignal.timeout(TRANSFER_TIME) })
    if (!answer.ok) throw new Error(`the voice service answered ${answer.status}`)
    return answer
  }
}

/** The browser shows that it listens until the microphone is given back. */
function closeStream(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop()
}
