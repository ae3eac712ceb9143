import type { World } from '../../sandbox/server/World'

/** A web socket into a world of the same process. What is sent arrives between frames, in the order of sending. */
export class LocalSocket {
  readonly OPEN = 1
  readyState = 0
  binaryType = 'arraybuffer'
  onopen: (() => void) | null = null
  onclose: (() => void) | null = null
  onerror: (() => void) | null = null
  onmessage: ((event: { data: ArrayBuffer }) => void) | null = null

  private receive = (_frame: Uint8Array) => {}
  private leave = () => {}

  /** Without a world nobody listens at the other end. */
  constructor(world?: World) {
    setImmediate(() => {
      if (this.readyState !== 0) return
      if (!world) return this.fail()
      this.readyState = this.OPEN
      this.enter(world)
      this.onopen?.()
    })
  }

  send(bytes: Uint8Array) {
    if (this.readyState !== this.OPEN) return
    const copy = bytes.slice()
    setImmediate(() => this.receive(copy))
  }

  /** From either side, or as when the network breaks. */
  close() {
    if (this.readyState > this.OPEN) return
    this.readyState = 3
    setImmediate(() => {
      this.leave()
      this.onclose?.()
    })
  }

  private fail() {
    this.readyState = 3
    this.onerror?.()
    this.onclose?.()
  }

  private enter(world: World) {
    const player = world.connect({
      OPEN: this.OPEN,
      readyState: this.OPEN,
      send: bytes => this.deliver(bytes),
      close: () => this.close(),
    })
    this.receive = frame => world.receive(player, frame)
    this.leave = () => world.disconnect(player)
  }

  /** What was sent before the end still arrives. */
  private deliver(bytes: Uint8Array) {
    if (this.readyState !== this.OPEN) return
    const { buffer } = bytes.slice()
    setImmediate(() => this.onmessage?.({ data: buffer as ArrayBuffer }))
  }
}
