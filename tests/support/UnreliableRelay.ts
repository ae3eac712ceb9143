import { type AddressInfo, connect, createServer, type Socket } from 'node:net'

/** Forwards the bytes between client and server, and can cut the connection in the middle of a message. */
export class UnreliableRelay {
  private readonly sockets = new Set<Socket>()
  private bytesLeft = Number.POSITIVE_INFINITY

  private constructor(private readonly listener: ReturnType<typeof createServer>) {}

  static async to(serverPort: number) {
    const listener = createServer(client => relay.forwardBytes(client, connect(serverPort, '127.0.0.1')))
    const relay = new UnreliableRelay(listener)
    await new Promise<void>(resolve => listener.listen(0, '127.0.0.1', resolve))
    return relay
  }

  get port() {
    return (this.listener.address() as AddressInfo).port
  }

  /** Cuts the connection as soon as the client has received this many more bytes. */
  breakAfter(bytes: number) {
    this.bytesLeft = bytes
  }

  close() {
    for (const end of this.sockets) end.destroy()
    return new Promise(resolve => this.listener.close(resolve))
  }

  private forwardBytes(client: Socket, server: Socket) {
    this.bytesLeft = Number.POSITIVE_INFINITY
    this.closeTogether(client, server)
    client.pipe(server)
    server.on('data', (data: Buffer) => {
      const part = data.subarray(0, this.bytesLeft)
      this.bytesLeft -= part.length
      client.write(part, () => {
        if (this.bytesLeft === 0) client.destroy()
      })
    })
  }

  private closeTogether(client: Socket, server: Socket) {
    for (const end of [client, server]) {
      this.sockets.add(end)
      end.on('error', () => {})
      end.on('close', () => {
        this.sockets.delete(end)
        client.destroy()
        server.destroy()
      })
    }
  }
}
