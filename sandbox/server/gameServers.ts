/** The states of a server, as the client numbers them. A server with the state 0 shows the state of its area. */
const State = { ofItsArea: 0, new: 1, busy: 2, popular: 3, normal: 4, maintained: 5 }

export interface GameServer {
  id: number
  title: string
  /** One of `State`. */
  state: number
  message?: string
  /** Whether the list of servers already contains the address of this server. */
  hasAddress?: boolean
  /** The queue in front of a full server: players ahead, players waiting in all, and players let in per second. */
  queue?: { position: number; num: number; low: number }
  /** The fault that this server imitates. */
  trouble?: 'version' | 'slow' | 'noAddress' | 'unreachable' | 'silent'
}

export interface Area {
  id: number
  name: string
  state: number
  servers: GameServer[]
}

/** 青竹1服, the newest server. The bots play here. */
export const HOME_SERVER = 301

/** Sorted by id, as the client expects. The newest server is offered first. */
export const areas: Area[] = [
  {
    id: 1,
    name: '迷雾',
    state: State.normal,
    servers: [
      { id: 101, title: '旧约', state: State.normal, trouble: 'version' },
      { id: 102, title: '迟缓', state: State.normal, trouble: 'slow' },
      { id: 103, title: '无门', state: State.normal, trouble: 'noAddress' },
      { id: 104, title: '断桥', state: State.normal, trouble: 'unreachable' },
      { id: 105, title: '沉默', state: State.normal, trouble: 'silent' },
    ],
  },
  {
    id: 2,
    name: '云海',
    state: State.popular,
    servers: [
      { id: 201, title: '1', state: State.ofItsArea },
      { id: 202, title: '2', state: State.busy, queue: { position: 120, num: 860, low: 10 } },
      { id: 203, title: '3', state: State.busy, queue: { position: 200000, num: 300000, low: 10 } },
      { id: 204, title: '4', state: State.maintained, message: '云海4服正在维护，预计十点开放。' },
      { id: 205, title: '5', state: State.maintained },
      { id: 206, title: '6', state: State.normal, hasAddress: true },
    ],
  },
  { id: 3, name: '青竹', state: State.new, servers: [{ id: HOME_SERVER, title: '1', state: State.new }] },
]

const serverById = new Map(areas.flatMap(area => area.servers.map(server => [server.id, server])))

export function findServer(id: number) {
  return serverById.get(id)
}
