import { readNumber } from './readNumber'
import { ServerItem, type ServerRecord } from './ServerItem'

/** An area in the reply of the login service. */
export interface AreaRecord {
  /** The area itself. `st`, `msg` and `p` count for all servers that have no such value themselves. */
  ai: {
    st?: number | string
    /** The part before the server's id in the URL that returns the server's address. */
    pre?: string
    /** The part after the server's id. */
    suf?: string
    name?: string
    msg?: string
    p?: number | string
  }
  /** The servers of the area. */
  sl?: ServerRecord | ServerRecord[] | null
}

/** A named group of game servers. */
export class ServerArea {
  state = 0
  /** The URL that returns the address of a server, with `{0}` for the server's id. */
  url = ''
  name = ''
  msg = ''
  /** Whether players can pay on the area's servers, unless a server says otherwise. */
  isPay = false
  readonly list: ServerItem[] = []

  constructor(readonly id: string) {}

  parse({ ai, sl }: AreaRecord) {
    this.state = readNumber(ai.st)
    this.url = `${ai.pre ?? ''}{0}${ai.suf ?? ''}`
    this.name = ai.name ?? ''
    this.msg = ai.msg ?? ''
    this.isPay = readNumber(ai.p) === 1
    for (const record of [sl].flat()) if (record) this.parseItem(record)
  }

  /** Adds a server, or updates a known one in place, so that a chosen server stays chosen. */
  parseItem(record: ServerRecord) {
    let item = this.getInfo(readNumber(record.sid))
    if (!item) {
      item = new ServerItem(this)
      this.list.push(item)
    }
    item.parse(record)
  }

  getInfo(serverId: number) {
    return serverId ? this.list.find(item => item.id === serverId) : undefined
  }
}
