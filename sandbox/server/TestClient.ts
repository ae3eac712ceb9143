import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { RoleSummary } from '../../src/login/RoleSummary'
import type { ByteArray } from '../../src/net/ByteArray'
import { type Message, message } from '../../src/net/message'
import { endPacket, readPackets, startPacket } from '../../src/net/packets'
import { bool, i16, list, num64, record, str } from '../../src/net/wire'
import { loginRequest, roleCreationRequest } from './features/account'

/** How long to wait for a message, in milliseconds. */
const MESSAGE_TIMEOUT_MS = 3000

const rolesReply = message(ProtocolCodes.ACCOUNT_USER, {
  protocolVersion: i16,
  roles: list(i16, record(RoleSummary)),
})
const roleCreationReply = message(ProtocolCodes.ACCOUNT_CREATE, {
  isCreated: bool,
  refusal: str,
  roleId: num64,
})

/** Opens a connection over the network or inside the test's own process. */
export type OpenSocket = () => WebSocket

/** A second player for tests: a connection without the game client. */
export class TestClient {
  roleId = 0
  private readonly messages: { code: number; payload: ByteArray }[] = []
  private stopWaiting = () => {}

  private constructor(private readonly socket: WebSocket) {
    socket.binaryType = 'arraybuffer'
    socket.onclose = () => this.stopWaiting()
    socket.onmessage = ({ data }: MessageEvent<ArrayBuffer>) => {
      readPackets(new Uint8Array(data), (code, payload) => this.messages.push({ code, payload }))
      this.stopWaiting()
    }
  }

  static connect(open: OpenSocket) {
    const socket = open()
    const client = new TestClient(socket)
    return new Promise<TestClient>((resolve, reject) => {
      socket.onopen = () => resolve(client)
      socket.onerror = () => reject(new Error('The client found no server'))
    })
  }

  /** Enters the game with a role of this name, which is created if necessary. */
  static async enter(open: OpenSocket, nick: string, serverId = 301) {
    const client = await TestClient.connect(open)
    const roles = await client.login(nick, serverId)
    client.roleId =
      roles.find(role => role.nickName === nick)?.userId ?? (await client.create(nick, serverId))
    client.send(ProtocolCodes.ACCOUNT_SELECT, out => out.writeNumber(client.roleId))
    await client.receive(ProtocolCodes.LOGIN)
    return client
  }

  get isOpen() {
    return this.socket.readyState === this.socket.OPEN
  }

  send(code: number, fill?: (out: ByteArray) => void) {
    const message = startPacket(code)
    fill?.(message)
    this.socket.send(endPacket(message))
  }

  post<T>(message: Message<T>, values: T) {
    this.send(message.code, out => message.write(out, values))
  }

  /** The next message of this kind, decoded. */
  async hear<T>(message: Message<T>) {
    return message.read(await this.receive(message.code))
  }

  /** Sends the bytes as they are, valid or not. */
  sendBytes(bytes: Uint8Array<ArrayBuffer>) {
    this.socket.send(bytes)
  }

  /** The next message with this code. Messages with other codes are kept for later. */
  async receive(code: number): Promise<ByteArray> {
    const end = Date.now() + MESSAGE_TIMEOUT_MS
    while (true) {
      const index = this.messages.findIndex(message => message.code === code)
      if (index >= 0) return this.messages.splice(index, 1)[0]!.payload
      if (!this.isOpen) throw new Error(`The connection ended before message ${code}`)
      if (Date.now() >= end) throw new Error(`No message ${code} within ${MESSAGE_TIMEOUT_MS} ms`)
      await this.waitForMessage(end - Date.now())
    }
  }

  async login(account: string, serverId = 301, sign = '', time = 0) {
    const unusedFields = { cm: 0, roleId: 0, isImei: 0, orderMD5Type: 0 }
    this.post(loginRequest, { serverId, time, account, sign, ...unusedFields })
    const { roles } = await this.hear(rolesReply)
    return roles
  }

  /** Returns the id of the new role. */
  async create(nick: string, serverId = 301, career = 1) {
    this.post(roleCreationRequest, { nick, serverId, career })
    const { isCreated, refusal, roleId } = await this.hear(roleCreationReply)
    if (!isCreated) throw new Error(refusal)
    return roleId
  }

  close() {
    this.socket.close()
  }

  private waitForMessage(timeout: number) {
    return new Promise<void>(resolve => {
      const timer = setTimeout(resolve, timeout)
      this.stopWaiting = () => {
        clearTimeout(timer)
        resolve()
      }
    })
  }
}
