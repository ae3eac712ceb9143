import type { Clock } from './Clock'
import { type Area, areas, findServer, type GameServer, HOME_SERVER } from './gameServers'
import { PayService } from './PayService'
import { platformAccount, sign } from './platformLogin'
import { remember } from './remember'
import type { World } from './World'

/** How long the slow server's address takes. */
const SLOW = 3000
/** Nothing listens there. */
const CLOSED_PORT = 9
const MOST_VOICES = 200
const MOST_ACCOUNTS = 1000
/** Of a build that is shipped without them ("?build=packs"). Nothing is in them. */
const PACKS = ['/packs/heroes.pk', '/packs/hills.pk', '/packs/sounds.pk']

type Parameters = URLSearchParams
type Reply = string | Uint8Array

/** The web services around the game: login, list of servers, their addresses, voice messages, payments, packs of further files. */
export class WebService {
  /** The servers that an account used, the last one first. */
  private readonly lastServers = new Map<string, { aid: number; sid: number }[]>()
  private readonly voices = new Map<string, Uint8Array>()

  private readonly payments: PayService

  constructor(
    private readonly clock: Clock,
    world: World,
  ) {
    this.payments = new PayService(clock, world)
  }

  /** Nothing when the path is none of these services. `host` is how the caller reaches this machine. */
  async answer(path: string, query: Parameters, body: Uint8Array, host: string): Promise<Reply | undefined> {
    if (/^\/game\/login_\w+\.php$/.test(path)) return this.login(query, host)
    if (/^\/voice\/\d+\/upload3gp\.php$/.test(path)) return this.keepVoice(query, body)
    if (/^\/voice\/\d+\/download3gp\.php$/.test(path)) return this.voices.get(query.get('3gp_name') ?? '')
    if (PACKS.includes(path)) return 'pack'
    switch (path) {
      case '/game/api/get_server.php':
        return reply(this.serverList(query.get('user_name') ?? '', host))
      case '/game/api/last_login_server.php':
        return this.noteLastServer(query)
      case '/game/api/address.php':
        return this.address(Number(query.get('sid')), host)
      case '/game/api/pay_web.php': {
        const refusal = await this.payments.pay(query)
        return refusal ? JSON.stringify({ rs: 0, msg: refusal }) : reply({})
      }
      case '/game/api/o.php':
        this.payments.note(query)
        return reply({})
      case '/game/api/feedback.php':
        return reply({})
    }
  }

  private login(query: Parameters, host: string) {
    const name = query.get('account') ?? ''
    if (name === '') return JSON.stringify({ rs: 0, msg: '账号不存在' })
    const account = platformAccount(name)
    const time = this.clock.seconds
    const token = sign(account, time)
    const user = { time, sign: token, un: account, aid: 1, im: 0, md: 1, access_token: token }
    return reply({ ...user, ...this.serverList(account, host) })
  }

  private serverList(account: string, host: string) {
    const asl = Object.fromEntries(areas.map(area => [area.id, describeArea(area, host)]))
    return { asl, ls: this.lastServers.get(account) ?? [] }
  }

  private noteLastServer(query: Parameters) {
    const account = query.get('user_name') ?? ''
    const used = { aid: Number(query.get('area_id')), sid: Number(query.get('server_id')) }
    const others = this.lastServers.get(account)?.filter(server => server.sid !== used.sid) ?? []
    if (findServer(used.sid)) remember(this.lastServers, account, [used, ...others], MOST_ACCOUNTS)
    return reply({})
  }

  private async address(serverId: number, host: string) {
    const server = findServer(serverId)
    if (!server || server.trouble === 'noAddress') return ''
    if (server.trouble === 'slow') await new Promise<void>(resolve => this.clock.after(SLOW, resolve))
    // Browsers leave the port out when it is 80.
    const [ip, port = 80] = host.split(':')
    const isThere = server.trouble !== 'unreachable'
    return JSON.stringify({ ip, port: isThere ? Number(port) : CLOSED_PORT, ...server.queue })
  }

  private keepVoice(query: Parameters, voice: Uint8Array) {
    const name = query.get('3gp_name') ?? ''
    remember(this.voices, name, voice, MOST_VOICES)
    return name
  }
}

function reply(data: object) {
  return JSON.stringify({ rs: 1, data })
}

function describeArea({ name, state, servers }: Area, host: string) {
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
    // An area with a single server has it without a list.
    sl: list.length === 1 ? list[0] : list,
  }
}

function describeServer({ id, title, state, message = '', hasAddress }: GameServer, host: string) {
  // Only there can anything be paid for.
  const p = id === HOME_SERVER ? '1' : '0'
  return { sid: id, tt: title, st: String(state), msg: message, p, ...(hasAddress && { ip: host }) }
}
