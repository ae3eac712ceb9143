import { facade } from '../core/roots'
import { format } from '../host/format'
import { readReply } from './readReply'
import type { ServerArea } from './ServerArea'
import { toInt } from './toInt'

const MAINTAINED = 5

/** A server as the login service lists it. PHP writes its numbers as texts. */
export interface ServerRecord {
  sid: number | string
  tt?: number | string
  msg?: string
  /** "0" or missing takes the area's state. */
  st?: number | string
  /** "1" is a pay server; missing takes the area's. */
  p?: number | string
  /** "host:port" */
  ip?: string
}

/** The answer to the question where a server is reached. */
interface AddressReply {
  ip?: string
  port?: number | string
  position?: number | string
  num?: number | string
  low?: number | string
}

/** Gets no address when none could be learnt. */
export type AddressCallback = (ip: string | undefined, port: number) => unknown

/** One game server that a player can choose. */
export class ServerItem {
  id = 0
  title = ''
  state = 0
  msg = ''
  isPay = false
  ip?: string
  port = 0

  // The queue in front of it, as the last address reply told it.
  lowValue = 0
  selfRankPos = 0
  totalRank = 0

  constructor(readonly area: ServerArea) {}

  parse(record: ServerRecord) {
    this.id = toInt(record.sid)
    this.title = String(record.tt ?? '')
    this.msg = record.msg || this.area.msg
    this.state = toInt(record.st) || this.area.state
    this.isPay = record.p === undefined ? this.area.isPay : toInt(record.p) === 1
    const parts = record.ip?.split(':')
    if (parts?.length !== 2) return
    this.ip = parts[0]
    this.port = toInt(parts[1])
  }

  get name() {
    return `${this.area.name}${this.title}服`
  }

  get isMaintained() {
    return this.state === MAINTAINED
  }

  getAreaId() {
    return this.area.id
  }

  getIPPortUrl() {
    return format(this.area.url, this.id)
  }

  /** A listed address is given at once; any other is asked for each time, since the queue moves on. */
  getIPPort(callback: AddressCallback, target?: unknown) {
    if (this.ip && this.port) {
      callback.call(target, this.ip, this.port)
      return
    }
    facade.resourceManager.loadRemoteTxt(this.getIPPortUrl(), entry => {
      const reply = readReply<AddressReply>(entry.data)
      console.log(reply ? '#getIPPort' : '#getIPPort ERR', entry.data)
      this.selfRankPos = toInt(reply?.position)
      this.totalRank = toInt(reply?.num)
      this.lowValue = toInt(reply?.low)
      callback.call(target, reply?.ip || undefined, toInt(reply?.port))
    })
  }
}
