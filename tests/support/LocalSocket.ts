import type { World } from '../../sandbox/server/World'
import { deliverLater } from './connectionDelay'

const CLOSING = 2
const CLOSED = 3

/**
 * A web socket that leads into a world in the same process. Messages arrive between frames, in the order in which they
 * were sent.
 */
export class LocalSocket {
  readonly OPEN = 1
  readyState = 0
  binaryType = 'arraybuffer'
  onopen: (() => void) | null = null
  onclose: (() => void) | null = null
  onerror: (() => void) | null = null
  onmessage: ((event: { data: ArrayBuffer }) => void) | null = null

  private sendToWorld = (_frame: Uint8Array) => {}
  private leaveWorld = () => {}

  /** Without a world, the connection fails. */
  constructor(private readonly world?: World) {
    setImmediate(() => {
      if (this.readyState !== 0) return
      if (!world) return this.failToOpen()
      this.readyState = this.OPEN
      this.enterWorld(world)
      this.onopen?.()
    })
  }

  send(bytes: Uint8Array) {
    if (this.readyState !== this.OPEN) return
    const copy = bytes.slice()
    this.sendLater(() => this.sendToWorld(copy))
  }

  close() {
    if (this.readyState > this.OPEN) return
    this.readyState = CLOSING
    this.sendLater(() => this.finishClosing())
  }

  private finishClosing() {
    if (this.readyState === CLOSED) return
    this.readyState = CLOSED
    this.leaveWorld()
    this.onclose?.()
  }

  private failToOpen() {
    this.readyState = CLOSED
    this.onerror?.()
    this.onclose?.()
  }

  private enterWorld(world: World) {
    const player = world.connect({
      OPEN: this.OPEN,
      readyState: this.OPEN,
      send: bytes => this.sendToClient(bytes),
      // The close travels like a message, so that everything sent before it still arrives.
      close: () => this.sendLater(() => this.finishClosing()),
    })
    this.sendToWorld = frame => world.receive(player, frame)
    this.leaveWorld = () => world.disconnect(player)
  }

  private sendToClient(bytes: Uint8Array) {
    const { buffer } = bytes.slice()
    this.sendLater(() => {
      if (this.readyState === this.OPEN) this.onmessage?.({ data: buffer as ArrayBuffer })
    })
  }

  private sendLater(deliver: () => void) {
    deliverLater(this.world!.clock, deliver)
  }
}
