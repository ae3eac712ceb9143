import { engine } from '../engine/engine'
import { toSecureUrl } from './http'

/** A transfer that takes longer fails. Until a transfer has ended, the game does not start the next one. */
const TRANSFER_TIMEOUT_MS = 20000

/** Formats for recording. The first one also plays on older phones. */
const AUDIO_FORMATS = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4']

const TRANSFER_DONE = '0'
const TRANSFER_FAILED = '1'

/** Records, plays, uploads and downloads voice messages. They are stored in `engine.files.written`. */
export class VoiceMessages {
  private recorder?: MediaRecorder
  /** Counts the starts and stops of recordings, to notice a microphone that is granted too late. */
  private recordingCount = 0
  /** Counts the played messages, to notice when a later message has replaced an earlier one. */
  private playbackCount = 0

  /** Returns whether the browser can record. The player may still refuse access to the microphone. */
  start(path: string) {
    const devices = globalThis.navigator?.mediaDevices
    if (!devices || typeof MediaRecorder === 'undefined') return false
    const recordingId = ++this.recordingCount
    devices
      .getUserMedia({ audio: true })
      .then(stream => {
        if (recordingId === this.recordingCount) this.record(path, stream)
        else closeStream(stream)
      })
      .catch(error => console.warn(`Nothing can be recorded: ${error}`))
    return true
  }

  /** Returns whether anything was recorded. */
  stop() {
    this.recordingCount++
    const recorder = this.recorder
    this.recorder = undefined
    if (recorder?.state !== 'recording') return false
    recorder.stop()
    return true
  }

  /**
   * Calls `ended` when the message is over or cannot be played, but never before this method returns. If a later
   * message has replaced this one, `ended` is not called: the game would think that the later message is over.
   */
  async play(path: string, ended: () => void) {
    const playbackId = ++this.playbackCount
    try {
      const file = await this.findFile(path)
      await engine.audio.playVoice(new Uint8Array(await file.arrayBuffer()))
    } catch (error) {
      console.warn(`${path} cannot be played: ${error}`)
    }
    if (playbackId === this.playbackCount) ended()
  }

  delete(path: string) {
    return engine.files.remove(path)
  }

  /** Resolves with the outcome and, after a comma, the response of the service. */
  async upload(url: string, path: string, extra: string) {
    try {
      const name = path.replace(/^.*\/|\.amr$/g, '')
      const query = new URLSearchParams({ '3gp_name': name, extra })
      // `slice` removes the MIME type, for which browsers would send a preflight request to a service on another host.
      const body = (await this.findFile(path)).slice()
      const answer = await this.transfer(`${url}?${query}`, { method: 'POST', body })
      return `${TRANSFER_DONE},${await answer.text()}`
    } catch (error) {
      console.warn(`${path} cannot be sent: ${error}`)
      return TRANSFER_FAILED
    }
  }

  async download(url: string, path: string) {
    try {
      const answer = await this.transfer(url)
      engine.files.written.set(path, Promise.resolve(await answer.blob()))
      return TRANSFER_DONE
    } catch (error) {
      console.warn(`${path} cannot be fetched: ${error}`)
      return TRANSFER_FAILED
    }
  }

  private record(path: string, stream: MediaStream) {
    const mimeType = AUDIO_FORMATS.find(form => MediaRecorder.isTypeSupported(form))
    const recorder = new MediaRecorder(stream, { mimeType })
    const recording = collectRecording(recorder).finally(() => closeStream(stream))
    this.recorder = recorder
    engine.files.written.set(path, recording)
    recorder.start()
  }

  private async findFile(path: string) {
    const file = engine.files.written.get(path)
    if (!file) throw new Error('no such file')
    return file
  }

  private async transfer(url: string, options?: RequestInit) {
    const answer = await fetch(toSecureUrl(url), {
      ...options,
      signal: AbortSignal.timeout(TRANSFER_TIMEOUT_MS),
    })
    if (!answer.ok) throw new Error(`the voice service answered ${answer.status}`)
    return answer
  }
}

/** Resolves with the recorded file when the recorder is stopped. */
function collectRecording(recorder: MediaRecorder) {
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => parts.push(data)
  return new Promise<Blob>(resolve => {
    recorder.onstop = () => resolve(new Blob(parts, { type: recorder.mimeType }))
  })
}

/** Releases the microphone. Until then the browser shows that the page is recording. */
function closeStream(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop()
}
