import { facade } from '../core/roots'
import { format } from '../host/format'
import { readNumber } from './readNumber'
import { readReply } from './readReply'
import type { ServerArea } from './ServerArea'

const MAINTENANCE_STATE = 5

/** A server in the reply of the login service, which can send numbers as texts. */
export interface ServerRecord {
  /** Server id. */
  sid: number | string
  /** The title, which is the server's number in the area. */
  tt?: number | string
  /** Shown while the server is under maintenance. */
  msg?: string
  /** The state. If it is 0 or missing, the state of the area counts. */
  st?: number | string
  /** 1 if players can pay on this server. If it is missing, the value of the area counts. */
  p?: number | string
  /** "host:port" */
  ip?: string
}

/** The address of a server, with the state of its login queue. */
interface AddressReply {
  ip?: string
  port?: number | string
  /** See `ServerItem.selfRankPos`. */
  position?: number | string
  /** See `ServerItem.totalRank`. */
  num?: number | string
  /** See `ServerItem.lowValue`. */
  low?: number | string
}

/** `ip` is undefined if the address could not be loaded. */
export type AddressCallback = (ip: string | undefined, port: number) => unknown

/** A game server that the player can choose. */
export class ServerItem {
  id = 0
  title = ''
  state = 0
  msg = ''
  isPay = false
  ip?: string
  port = 0

  // The login queue, from the last address reply.
  /** Players who leave the queue per second. */
  lowValue = 0
  /** The player's place in the queue, or 0 if there is no queue. */
  selfRankPos = 0
  /** The number of waiting players that the service reports. */
  totalRank = 0

  constructor(readonly area: ServerArea) {}

  parse(record: ServerRecord) {
    this.id = readNumber(record.sid)
    this.title = String(record.tt ?? '')
    this.msg = record.msg || this.area.msg
    this.state = readNumber(record.st) || this.area.state
    this.isPay = record.p === undefined ? this.area.isPay : readNumber(record.p) === 1
    const parts = record.ip?.split(':')
    if (parts?.length !== 2) return
    this.ip = parts[0]
    this.port = readNumber(parts[1])
  }

  get name() {
    return `${this.area.name}${this.title}服`
  }

  get isUnderMaintenance() {
    return this.state === MAINTENANCE_STATE
  }

  getAreaId() {
    return this.area.id
  }

  getIPPortUrl() {
    return format(this.area.url, this.id)
  }

  /**
   * Calls back at once if the server list contains the address. Otherwise it is requested each time, since the reply
   * also contains the login queue.
   */
  getIPPort(callback: AddressCallback, target?: unknown) {
    if (this.ip && this.port) {
      callback.call(target, this.ip, this.port)
      return
    }
    facade.resourceManager.loadRemoteTxt(this.getIPPortUrl(), entry => {
      const reply = readReply<AddressReply>(entry.data)
      console.log(reply ? '#getIPPort' : '#getIPPort ERR', entry.data)
      this.readLoginQueue(reply)
      callback.call(target, reply?.ip || undefined, readNumber(reply?.port))
    })
  }

  private readLoginQueue(reply: AddressReply | null) {
    this.selfRankPos = readNumber(reply?.position)
    this.totalRank = readNumber(reply?.num)
    this.lowValue = readNumber(reply?.low)
  }
}
