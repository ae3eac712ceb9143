import { EventDispatcher } from '../core/EventDispatcher'
import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { format } from '../host/format'
import type { RoleSummary } from './RoleSummary'
import { type AreaRecord, ServerArea } from './ServerArea'
import type { ServerItem } from './ServerItem'
import { toInt } from './toInt'

export interface LastServer {
  /** Area. */
  aid: number | string
  /** Server. */
  sid: number | string
}

export interface ServerListReply {
  /** By area id. */
  asl?: Record<string, AreaRecord | null>
  ls?: LastServer[]
}

export interface LoginReply extends ServerListReply {
  time?: number | string
  sign?: string
  un?: string
  aid?: number | string
  im?: number | string
  md?: number | string
  access_token?: string
}

/** The states of a server, the most inviting first. */
const STATES_BY_RANK = [1, 3, 2, 4, 5]

/** Who is logged in, which servers there are and which one is chosen. It outlives a logout from the game server. */
export class AccountInfo extends EventDispatcher {
  userName = ''
  time = 0
  sign = ''
  /** A byte of the login request that nobody fills. */
  cm = 0
  accessToken?: string
  /** 1 when bills travel under the digest of their number. */
  orderMD5Type = 0
  agentId = 0
  isImei = 0

  /** The one used last comes first. */
  lastServer: LastServer[] = []
  serverList: ServerArea[] = []

  // The server that is being entered.
  serverId = 0
  serverName = ''
  ip = ''
  port = 0
  roleList: readonly RoleSummary[] = []

  /** A login reply was read. */
  dataComplete = false
  private _isLoaded = false
  private _currentServer?: ServerItem

  parseUserInfo(data: LoginReply) {
    this.time = toInt(data.time)
    this.sign = data.sign ?? ''
    this.userName = data.un ?? ''
    this.agentId = toInt(data.aid)
    this.isImei = toInt(data.im)
    this.orderMD5Type = toInt(data.md)
    this.accessToken = data.access_token
    this.dataComplete = true
    this.parseServerList(data, false)
    this.setCurrent(this.getLastServer())
    gameData.gameConfig.setAgentId(this.agentId)
    facade.sdk.sendAccessToken()
  }

  /** Adds to what is known; the chosen server stays chosen. */
  parseServerList(data: ServerListReply, loaded: boolean) {
    this.lastServer = data.ls ?? []
    for (const [id, record] of Object.entries(data.asl ?? {})) {
      // What the service has not described costs only itself.
      if (record?.ai) this.getServerArea(id).parse(record)
    }
    if (loaded) this._isLoaded = true
  }

  /** Whether the whole list was asked for, not only what came with the login. */
  isLoaded() {
    return this._isLoaded
  }

  /** Without `force` the newest server stands in for one that is not there. */
  getInfo(areaId: number | string, serverId: number | string, force = false) {
    const [area, server] = [toInt(areaId), toInt(serverId)]
    const areas = area > 0 && server > 0 ? this.serverList.filter(({ id }) => toInt(id) === area) : []
    for (const candidate of areas) {
      const found = candidate.getInfo(server)
      if (found) return found
    }
    return force ? undefined : this.getNewServerList(1)[0]
  }

  /** The service marks no server as new: the latest area's first one in the best state counts as the newest. */
  getNewServerList(count: number) {
    const found: ServerItem[] = []
    for (const state of STATES_BY_RANK) {
      for (const area of [...this.serverList].reverse()) {
        found.push(...area.list.filter(item => item.state === state))
        if (found.length >= count) return found.slice(0, count)
      }
    }
    return found
  }

  setCurrent(server: ServerItem | undefined) {
    this._currentServer = server
    facade.dispatcher.tell(EventNames.start_selectServer)
  }

  getCurrent() {
    this._currentServer ??= this.getNewServerList(1)[0]
    return this._currentServer
  }

  /** Nothing when the server that was used last is gone. */
  getLastServer() {
    const last = this.lastServer[0]
    return last ? this.getInfo(last.aid, last.sid, true) : this.getNewServerList(1)[0]
  }

  uploadLastServer() {
    const server = this.getCurrent()
    const { isNoSdkOrTestSdk, lastServerUrl } = gameData.gameConfig
    if (isNoSdkOrTestSdk || !server) return
    const url = format(lastServerUrl, encodeURIComponent(this.userName), server.id, server.getAreaId())
    console.log('#lastServer url', url)
    facade.resourceManager.loadRemoteTxt(url, () => console.log('#最后服务器上报回调'))
  }

  /** The name without the platform's mark before its first "_". */
  getShortAccount() {
    return gameData.gameConfig.isNoSdkOrTestSdk ? '' : this.userName.split('_').slice(1).join('_')
  }

  setRoleList(roles: readonly RoleSummary[]) {
    this.roleList = roles
    this.tell(EventNames.start_roleListUpdate)
  }

  /** Tells the screens of the login to close. */
  clearAllView() {
    this.tell(EventNames.start_clearAllView)
  }

  clearData() {
    this.userName = this.sign = this.serverName = this.ip = ''
    this.time = this.cm = this.orderMD5Type = this.agentId = this.isImei = this.serverId = this.port = 0
    this.accessToken = this._currentServer = undefined
    this.lastServer = []
    this.serverList = []
    this.roleList = []
    this.dataComplete = this._isLoaded = false
  }

  private getServerArea(id: string) {
    let area = this.serverList.find(known => known.id === id)
    if (!area) {
      area = new ServerArea(id)
      this.serverList.push(area)
    }
    return area
  }
}
