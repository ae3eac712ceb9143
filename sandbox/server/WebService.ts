import type { LastServer, LoginReply, ServerListReply } from '../../src/login/AccountInfo'
import type { AreaRecord } from '../../src/login/ServerArea'
import type { ServerRecord } from '../../src/login/ServerItem'
import type { Clock } from './Clock'
import { type Area, areas, findServer, type GameServer, HOME_SERVER } from './gameServers'
import { PayService } from './PayService'
import { platformAccount, sign } from './platformLogin'
import { storeLimited } from './storeLimited'
import type { World } from './World'

/** The delay of the server that is slow on purpose, in milliseconds. */
const SLOW_ANSWER_MS = 3000
/** The standard port of HTTP. Browsers leave it out of addresses. */
const HTTP_PORT = 80
/** A port on which nothing listens, for a game server that cannot be reached. */
const CLOSED_PORT = 9
const MAX_VOICE_MESSAGES = 200
const MAX_ACCOUNTS = 1000
/** The packs that the game downloads if its page was opened with `?build=packs`. Their content does not matter. */
const PACKS = ['/packs/heroes.pk', '/packs/hills.pk', '/packs/sounds.pk']

type Query = URLSearchParams
type Reply = string | Uint8Array

/** The HTTP services: login, list of servers and their addresses, voice messages, payments and additional files. */
export class WebService {
  /** The servers that each account used, the last one first. */
  private readonly lastServers = new Map<string, LastServer[]>()
  private readonly voiceMessages = new Map<string, Uint8Array>()
  private readonly payments: PayService

  constructor(
    private readonly clock: Clock,
    world: World,
  ) {
    this.payments = new PayService(clock, world)
  }

  /** Returns undefined for unknown paths. `host` is the address under which the caller reaches this machine. */
  async answer(path: string, query: Query, body: Uint8Array, host: string): Promise<Reply | undefined> {
    if (/^\/game\/login_\w+\.php$/.test(path)) return this.login(query, host)
    if (/^\/voice\/\d+\/upload3gp\.php$/.test(path)) return this.storeVoice(query, body)
    if (/^\/voice\/\d+\/download3gp\.php$/.test(path))
      return this.voiceMessages.get(query.get('3gp_name') ?? '')
    if (PACKS.includes(path)) return 'pack'
    switch (path) {
      case '/game/api/get_server.php':
        return makeSuccessReply(this.listServers(query.get('user_name') ?? '', host))
      case '/game/api/last_login_server.php':
        return this.storeLastServer(query)
      case '/game/api/address.php':
        return this.getAddress(Number(query.get('sid')), host)
      case '/game/api/pay_web.php': {
        const refusal = await this.payments.pay(query)
        return refusal ? makeRefusalReply(refusal) : makeSuccessReply({})
      }
      case '/game/api/o.php':
        this.payments.addBill(query)
        return makeSuccessReply({})
      case '/game/api/feedback.php':
        return makeSuccessReply({})
    }
  }

  private login(query: Query, host: string) {
    const name = query.get('account') ?? ''
    if (name === '') return makeRefusalReply('账号不存在')
    const account = platformAccount(name)
    const time = this.clock.seconds
    const signature = sign(account, time)
    const loginReply: LoginReply = {
      un: account,
      time,
      sign: signature,
      access_token: signature,
      aid: 1,
      im: 0,
      md: 1,
      ...this.listServers(account, host),
    }
    return makeSuccessReply(loginReply)
  }

  private listServers(account: string, host: string): ServerListReply {
    const asl = Object.fromEntries(areas.map(area => [area.id, describeArea(area, host)]))
    return { asl, ls: this.lastServers.get(account) ?? [] }
  }

  private storeLastServer(query: Query) {
    const account = query.get('user_name') ?? ''
    const last = { aid: Number(query.get('area_id')), sid: Number(query.get('server_id')) }
    const others = this.lastServers.get(account)?.filter(server => server.sid !== last.sid) ?? []
    if (findServer(last.sid)) storeLimited(this.lastServers, account, [last, ...others], MAX_ACCOUNTS)
    return makeSuccessReply({})
  }

  private async getAddress(serverId: number, host: string) {
    const server = findServer(serverId)
    if (!server || server.trouble === 'noAddress') return ''
    if (server.trouble === 'slow')
      await new Promise<void>(resolve => this.clock.after(SLOW_ANSWER_MS, resolve))
    const { hostname: ip, port } = new URL(`http://${host}`)
    const openPort = Number(port) || HTTP_PORT
    const isReachable = server.trouble !== 'unreachable'
    return JSON.stringify({ ip, port: isReachable ? openPort : CLOSED_PORT, ...server.queue })
  }

  private storeVoice(query: Query, voice: Uint8Array) {
    const name = query.get('3gp_name') ?? ''
    storeLimited(this.voiceMessages, name, voice, MAX_VOICE_MESSAGES)
    return name
  }
}

function makeSuccessReply(data: object) {
  return JSON.stringify({ rs: 1, data })
}

/** The message is shown to the player. */
function makeRefusalReply(msg: string) {
  return JSON.stringify({ rs: 0, msg })
}

function describeArea({ name, state, servers }: Area, host: string): AreaRecord {
  const list = servers.map(server => describeServer(server, host))
  return {
    ai: {
      name,
      st: String(state),
      pre: `http://${host}/game/api/address.php?sid=`,
      suf: '',
      msg: '',
      p: '0',
    },
    // The client expects a single server without a list.
    sl: list.length === 1 ? list[0] : list,
  }
}

function describeServer(server: GameServer, host: string): ServerRecord {
  const { id, title, state, message = '', hasAddress } = server
  const canPay = id === HOME_SERVER
  return {
    sid: id,
    tt: title,
    st: String(state),
    msg: message,
    p: canPay ? '1' : '0',
    ...(hasAddress && { ip: host }),
  }
}
