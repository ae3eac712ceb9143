import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { RoleSummary } from '../../src/login/RoleSummary'
import type { ByteArray } from '../../src/net/ByteArray'
import type { Message } from '../../src/net/message'
import { endPacket, readPackets, startPacket } from '../../src/net/packets'
import { i16, list, record } from '../../src/net/wire'

/** How long a bot waits for a message before it says which one did not come. */
const PATIENCE = 3000

/** Over the network, or inside a test's own process. */
export type OpenSocket = () => WebSocket

/** A second player for tests: it speaks the protocol and sees nothing but messages. */
export class Bot {
  roleId = 0
  private readonly messages: { code: number; payload: ByteArray }[] = []
  private wake = () => {}

  private constructor(private readonly socket: WebSocket) {
    socket.binaryType = 'arraybuffer'
    socket.onclose = () => this.wake()
    socket.onmessage = ({ data }: MessageEvent<ArrayBuffer>) => {
      readPackets(new Uint8Array(data), (code, payload) => this.messages.push({ code, payload }))
      this.wake()
    }
  }

  static connect(open: OpenSocket) {
    const socket = open()
    const bot = new Bot(socket)
    return new Promise<Bot>((resolve, reject) => {
      socket.onopen = () => resolve(bot)
      socket.onerror = () => reject(new Error('The bot found no server'))
    })
  }

  /** Plays a role of this name, which is made when the account does not have it. */
  static async enter(open: OpenSocket, nick: string, serverId = 301) {
    const bot = await Bot.connect(open)
    const roles = await bot.login(nick, serverId)
    bot.roleId = roles.find(role => role.nickName === nick)?.userId ?? (await bot.create(nick, serverId))
    bot.send(ProtocolCodes.ACCOUNT_SELECT, out => out.writeNumber(bot.roleId))
    await bot.receive(ProtocolCodes.LOGIN)
    return bot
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

  /** The next one of a message that is declared with its fields. */
  async hear<T>(message: Message<T>) {
    return message.read(await this.receive(message.code))
  }

  /** Whatever it is, framed or not. */
  sendBytes(bytes: Uint8Array<ArrayBuffer>) {
    this.socket.send(bytes)
  }

  /** The next message of this code; those of other codes wait until they are asked for. */
  async receive(code: number): Promise<ByteArray> {
    const end = Date.now() + PATIENCE
    for (;;) {
      const index = this.messages.findIndex(message => message.code === code)
      if (index >= 0) return this.messages.splice(index, 1)[0]!.payload
      if (!this.isOpen) throw new Error(`The connection ended before message ${code}`)
      if (Date.now() >= end) throw new Error(`No message ${code} within ${PATIENCE} ms`)
      await this.somethingNew(end - Date.now())
    }
  }

  async login(account: string, serverId = 301, sign = '', time = 0) {
    this.send(ProtocolCodes.ACCOUNT_LOGIN, out => {
      out.writeShort(serverId)
      out.writeInt(time)
      out.writeByte(0)
      out.writeNumber(0)
      out.writeByte(0)
      out.writeByte(0)
      out.writeString(account)
      out.writeString(sign)
      out.writeShort(0)
    })
    const reply = await this.receive(ProtocolCodes.ACCOUNT_USER)
    reply.readShort()
    return list(i16, record(RoleSummary)).read(reply)
  }

  async create(nick: string, serverId = 301, career = 1) {
    this.send(ProtocolCodes.ACCOUNT_CREATE, out => {
      out.writeByte(career)
      out.writeInt(serverId)
      out.writeString(nick)
    })
    const reply = await this.receive(ProtocolCodes.ACCOUNT_CREATE)
    const isMade = reply.readBoolean()
    const text = reply.readString()
    if (!isMade) throw new Error(text)
    return reply.readNumber()
  }

  close() {
    this.socket.close()
  }

  private somethingNew(patience: number) {
    return new Promise<void>(resolve => {
      const timer = setTimeout(resolve, patience)
      this.wake = () => {
        clearTimeout(timer)
        resolve()
      }
    })
  }
}
