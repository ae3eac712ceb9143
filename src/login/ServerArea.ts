import { ServerItem, type ServerRecord } from './ServerItem'
import { toInt } from './toInt'

/** A group of servers as the login service lists it. */
export interface AreaRecord {
  ai: {
    st?: number | string
    /** What stands before and after the server's id in the address query. */
    pre?: string
    suf?: string
    name?: string
    msg?: string
    p?: number | string
  }
  sl?: ServerRecord | ServerRecord[] | null
}

/** A group of game servers under one name. */
export class ServerArea {
  state = 0
  /** Answers with the address of the server whose id is put in. */
  url = ''
  name = ''
  msg = ''
  isPay = false
  readonly list: ServerItem[] = []

  constructor(readonly id: string) {}

  parse({ ai, sl }: AreaRecord) {
    this.state = toInt(ai.st)
    this.url = `${ai.pre ?? ''}{0}${ai.suf ?? ''}`
    this.name = ai.name ?? ''
    this.msg = ai.msg ?? ''
    this.isPay = toInt(ai.p) === 1
    for (const record of [sl].flat()) if (record) this.parseItem(record)
  }

  /** A known server is updated in place, so that whoever has chosen it keeps it. */
  parseItem(record: ServerRecord) {
    let item = this.getInfo(toInt(record.sid))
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
