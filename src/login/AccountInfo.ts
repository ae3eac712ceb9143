import { EventDispatcher } from '../core/EventDispatcher'
import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { format } from '../host/format'
import type { RoleSummary } from './RoleSummary'
import { readNumber } from './readNumber'
import { type AreaRecord, ServerArea } from './ServerArea'
import type { ServerItem } from './ServerItem'

export interface LastServer {
  /** Area id. */
  aid: number | string
  /** Server id. */
  sid: number | string
}

export interface ServerListReply {
  /** The server areas by their id. */
  asl?: Record<string, AreaRecord | null>
  /** The servers that the player used last, the latest first. */
  ls?: LastServer[]
}

export interface LoginReply extends ServerListReply {
  time?: number | string
  sign?: string
  /** User name. */
  un?: string
  /** Agent id. */
  aid?: number | string
  /** IMEI flag, see `isImei`. */
  im?: number | string
  /** See `orderMD5Type`. */
  md?: number | string
  access_token?: string
}

/** Server states, from the most to the least attractive for a new player. */
const STATES_BY_RANK = [1, 3, 2, 4, 5]

/** The player's account, the list of servers and the chosen server. Kept after a logout from the game server. */
export class AccountInfo extends EventDispatcher {
  userName = ''
  // Time and signature of the login. The game server checks them.
  time = 0
  sign = ''
  /** A byte of the login request that is always 0. */
  cm = 0
  accessToken?: string
  /** 1 if bill numbers are sent as MD5 digests. */
  orderMD5Type = 0
  /** The sales channel of the account, from the login service. Later requests contain it. */
  agentId = 0
  /** A flag about the device, which the login service sends and the game server expects. */
  isImei = 0

  /** The servers that the player used last, the latest first. */
  lastServer: LastServer[] = []
  serverList: ServerArea[] = []

  // The server to which the player connects.
  serverId = 0
  serverName = ''
  ip = ''
  port = 0
  roleList: readonly RoleSummary[] = []

  /** Whether the reply to a platform login was read. */
  dataComplete = false
  private _isLoaded = false
  private _currentServer?: ServerItem

  parseUserInfo(data: LoginReply) {
    this.time = readNumber(data.time)
    this.sign = data.sign ?? ''
    this.userName = data.un ?? ''
    this.agentId = readNumber(data.aid)
    this.isImei = readNumber(data.im)
    this.orderMD5Type = readNumber(data.md)
    this.accessToken = data.access_token
    this.dataComplete = true
    this.parseServerList(data, false)
    this.setCurrent(this.getLastServer())
    gameData.gameConfig.setAgentId(this.agentId)
    facade.sdk.sendAccessToken()
  }

  /** Updates known servers in place, so that the chosen one stays chosen. `loaded` means that the list is complete. */
  parseServerList(data: ServerListReply, loaded: boolean) {
    this.lastServer = data.ls ?? []
    for (const [id, record] of Object.entries(data.asl ?? {})) {
      // Skips an area without a description.
      if (record?.ai) this.getServerArea(id).parse(record)
    }
    if (loaded) this._isLoaded = true
  }

  /** Whether the complete list is loaded, and not only the servers that came with the login. */
  isLoaded() {
    return this._isLoaded
  }

  /** Finds a server. If it does not exist, returns the newest server, or undefined if `force` is set. */
  getInfo(areaId: number | string, serverId: number | string, force = false) {
    const server = this.findServer(readNumber(areaId), readNumber(serverId))
    return server || force ? server : this.getNewServerList(1)[0]
  }

  private findServer(areaId: number, serverId: number) {
    if (areaId <= 0 || serverId <= 0) return undefined
    const areas = this.serverList.filter(({ id }) => readNumber(id) === areaId)
    return areas.flatMap(({ list }) => list).find(({ id }) => id === serverId)
  }

  /**
   * Lists the newest servers. The service does not mark them, so they are sorted by state, then by area, latest first.
   */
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

  /** The server that the player used last, or undefined if it no longer exists. New players get the newest server. */
  getLastServer() {
    const last = this.lastServer[0]
    return last ? this.getInfo(last.aid, last.sid, true) : this.getNewServerList(1)[0]
  }

  /** Tells the login service which server the player has chosen. */
  uploadLastServer() {
    const server = this.getCurrent()
    const { isNoSdkOrTestSdk, lastServerUrl } = gameData.gameConfig
    if (isNoSdkOrTestSdk || !server) return
    const url = format(lastServerUrl, encodeURIComponent(this.userName), server.id, server.getAreaId())
    console.log('#lastServer url', url)
    facade.resourceManager.loadRemoteTxt(url, () => console.log('#最后服务器上报回调'))
  }

  /** The user name without the platform's prefix, which ends at the first "_". Empty in builds without a platform. */
  getShortAccount() {
    return gameData.gameConfig.isNoSdkOrTestSdk ? '' : this.userName.split('_').slice(1).join('_')
  }

  setRoleList(roles: readonly RoleSummary[]) {
    this.roleList = roles
    this.tell(EventNames.start_roleListUpdate)
  }

  /** Closes all login screens. */
  clearAllView() {
    this.tell(EventNames.start_clearAllView)
  }

  clearData() {
    this.userName = ''
    this.time = 0
    this.sign = ''
    this.cm = 0
    this.accessToken = undefined
    this.orderMD5Type = 0
    this.agentId = 0
    this.isImei = 0
    this.lastServer = []
    this.serverList = []
    this.serverId = 0
    this.serverName = ''
    this.ip = ''
    this.port = 0
    this.roleList = []
    this.dataComplete = false
    this._isLoaded = false
    this._currentServer = undefined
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
