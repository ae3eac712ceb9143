import type { GameEvent } from '../core/GameEvent'
import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { EventNames } from '../data/EventNames'
import { ModuleIds } from '../data/ModuleIds'
import type { QVPanel } from '../ui/widgets/QVPanel'
import type { LoginReply, ServerListReply } from './AccountInfo'
import { Backdrop } from './Backdrop'
import { CreateRolePanel } from './CreateRolePanel'
import { DeleteRolePanel } from './DeleteRolePanel'
import { LoginQueuingPanel } from './LoginQueuingPanel'
import { describeLogoutReason, LogoutReason } from './logoutReasons'
import { readNumber } from './readNumber'
import { readReply } from './readReply'
import { SelectRolePanel } from './SelectRolePanel'
import type { ServerItem } from './ServerItem'
import { StartFiles } from './StartFiles'
import { StartLoginView } from './StartLoginView'
import type { StartModule } from './StartModule'
import { StartServerPanel } from './StartServerPanel'

/** The account name for the server list before the player has entered his own. */
const ANONYMOUS_USER = 'vexom'

// Names of the loading spinner, see `LoginWait`.
const LOGIN_SPINNER = 'loginServer'
const SERVER_LIST_SPINNER = 'loadServerList'

/** Where the loading bar starts when the world opens. Loading the first map moves it on. */
const WORLD_OPENING_PERCENT = 5
const CONNECTING_FAILED = '连接服务器失败，请重新连接'
const CONNECTION_LOST = '服务器连接断开，请重新连接'
const LOGIN_SERVICE_SILENT = '登录服务器无响应，请检查网络'
const SERVER_LIST_MISSING = '服务器列表加载失败，请稍后再试'

const LOGIN_PANELS = [
  'startLoginView',
  'startServerPanel',
  'loginQueuingPanel',
  'selectRolePanel',
  'createRolePanel',
  'deleteRolePanel',
] as const

/** The result of a successful request to the login service. */
const SUCCESS = 1

/** A reply of the login service. */
interface Reply<Data> {
  /** The result. */
  rs: number | string
  msg: string
  data: Data
}

/**
 * Runs the login: loading files, the platform's login, choosing a server, connecting and choosing a role. It ends when
 * the world opens, and also reconnects after a lost connection.
 */
export class StartController {
  private readonly files: StartFiles
  private readonly backdrop = new Backdrop()
  private readonly loginWait = facade.accountMessageSender.loginWait
  private connectionAlert: QVPanel | null = null
  /** Whether the player has chosen to reconnect, and has not seen his roles since then. */
  private isReconnecting = false

  constructor(private readonly startModule: StartModule) {
    this.files = new StartFiles(
      () => this.loginFilesLoaded(),
      () => this.checkAllReady(),
    )
    this.addListeners()
  }

  addListeners() {
    const { accountInfo } = gameData
    accountInfo.addEventListener(EventNames.start_roleListUpdate, this.onRoleListUpdate, this)
    accountInfo.addEventListener(EventNames.start_clearAllView, this.clearAllView, this)
    facade.dispatcher.addEventListener(EventNames.global_panelClose, this.panelClose, this)
    facade.dispatcher.addEventListener(EventNames.start_restart, this.backToLogin, this)
  }

  /** Forgets a login screen that was closed. */
  panelClose({ data }: GameEvent<QVPanel>) {
    for (const name of LOGIN_PANELS) if (this.startModule[name] === data) this.startModule[name] = null
  }

  // ---- files

  private loginFilesLoaded() {
    facade.messageManager.close()
    this.showLoginView()
  }

  /** Loads the files that the world needs and the login screen does not: tables, descriptions and panel pictures. */
  loadTempAndDes() {
    this.files.loadTempAndDes()
  }

  /** Sends the login once both the connection and the last file are ready. Called when either of them becomes ready. */
  checkAllReady() {
    if (!facade.messageManager.isConnect()) return
    if (!this.files.isWorldReady()) {
      this.waitForWorldFiles()
      return
    }
    facade.clearAll()
    facade.accountMessageSender.sendLogin()
  }

  /**
   * Shows the spinner for as long as the download takes. It does not come back after an alert about a failed download,
   * since it would cover the alert.
   */
  private waitForWorldFiles() {
    this.loginWait.start(LOGIN_SPINNER, hasSpinner => {
      if (hasSpinner) this.waitForWorldFiles()
    })
  }

  // ---- login at the platform

  /** Opens the platform's login page; for a known account also its page about the account. */
  doSdkLogin() {
    if (gameData.accountInfo.dataComplete) facade.sdk.userCenter()
    facade.sdk.showLogin(this.sdkLoginReturn, this)
  }

  private sdkLoginReturn(isSuccess: boolean, values: string) {
    console.log('#doSdkLogin', isSuccess)
    if (isSuccess) {
      this.requestAccount(values)
      return
    }
    this.refuseLogin('sdk失败')
    console.log('#登录失败？重试？')
  }

  /** Requests the account from the login service, which checks the login values of the platform. */
  private requestAccount(values: string) {
    const address = `${gameData.gameConfig.loginUrl}${facade.sdk.getSdkSuffix()}.php`
    // Logged without the values, since anybody could log in with them.
    console.log('#login url', address)
    const wait = this.loginWait.start(LOGIN_SPINNER, () => this.refuseLogin(LOGIN_SERVICE_SILENT))
    facade.resourceManager.loadRemoteTxt(`${address}?${unescapeValues(values)}`, ({ data }) => {
      if (this.loginWait.finish(wait)) this.readAccount(data)
    })
  }

  private readAccount(reply: unknown) {
    const { rs, msg, data: account } = readReply<Reply<LoginReply>>(reply) ?? {}
    console.log('#ret', rs, msg)
    if (readNumber(rs) === SUCCESS && account) gameData.accountInfo.parseUserInfo(account)
    else this.refuseLogin(msg || '未知空返回')
  }

  private refuseLogin(reason: string) {
    gameData.getAlert().show(AlertKind.ok, `登录失败：${reason}`, null, 0, this, this.doSdkLogin)
  }

  // ---- choosing a server

  /** Requests the server list. Calls back also if the request fails. */
  doPostURL(callback: () => unknown, userId?: string | null, callbackTarget?: unknown) {
    const url = gameData.gameConfig.getServerUrl(userId || ANONYMOUS_USER)
    console.log('#load server list: ', url)
    const { serverList } = gameData.accountInfo
    facade.resourceManager.loadRemoteTxt(url, ({ data }) => {
      // Another account has logged in since the request, and has a list of its own.
      if (gameData.accountInfo.serverList !== serverList) return
      const { rs, data: list } = readReply<Reply<ServerListReply>>(data) ?? {}
      if (readNumber(rs) === SUCCESS && list) gameData.accountInfo.parseServerList(list, true)
      callback.call(callbackTarget)
    })
  }

  /** Opens the server selection, and loads the list of servers first if necessary. */
  showSelectServerView() {
    const { accountInfo, gameConfig } = gameData
    if (accountInfo.isLoaded()) {
      this.doShowServerView()
      return
    }
    const isAccountMissing = !gameConfig.isNoSdkOrTestSdk && !accountInfo.dataComplete
    if (isAccountMissing) return
    const wait = this.loginWait.start(SERVER_LIST_SPINNER, () => this.showLoadedServers())
    const userId = this.startModule.startLoginView?.getUserId()
    this.doPostURL(() => {
      if (this.loginWait.finish(wait)) this.showLoadedServers()
    }, userId)
  }

  /** If the full list is missing, the player can still choose from the servers that came with the login. */
  private showLoadedServers() {
    if (!gameData.accountInfo.isLoaded()) facade.tipsManager.quickTip.show(SERVER_LIST_MISSING)
    this.doShowServerView()
  }

  doShowServerView() {
    this.startModule.startServerPanel ??= new StartServerPanel(this)
    facade.layerManager.showPanel(this.startModule.startServerPanel)
  }

  // ---- connecting to the server

  enterServer(server: ServerItem, name: string) {
    const { accountInfo, gameConfig } = gameData
    this.isReconnecting = false
    // Late messages from another server must not be taken for messages from this one.
    facade.messageManager.close()
    if (gameConfig.isNoSdkOrTestSdk) accountInfo.userName = name
    accountInfo.serverId = server.id
    accountInfo.serverName = server.name
    const wait = this.loginWait.start(LOGIN_SPINNER, () => showMessage(CONNECTING_FAILED))
    server.getIPPort((ip, port) => {
      if (!this.loginWait.finish(wait)) return
      if (ip && port) this.connectOrQueue(server, name, ip, port)
      else showMessage(CONNECTING_FAILED)
    })
  }

  private connectOrQueue(server: ServerItem, name: string, ip: string, port: number) {
    const { accountInfo, gameConfig } = gameData
    if (gameConfig.isNoSdkOrTestSdk) {
      facade.sdk.setLocalUserId(name)
      facade.sdk.setLocalServer(server.getAreaId(), server.id)
    }
    accountInfo.ip = facade.sdk.chgHostToIp(ip)
    accountInfo.port = port
    gameData.lowValue = server.lowValue
    gameData.selfRankPos = server.selfRankPos
    gameData.totalRank = server.totalRank
    accountInfo.uploadLastServer()
    if (server.selfRankPos === 0) this.connectServer()
    else this.showLoginQueuingPanel()
  }

  connectServer() {
    const { serverName, ip, port } = gameData.accountInfo
    const { messageManager } = facade
    messageManager.setCallbacks(this.onConnected, this.closeCallback, this.onConnectFail, this)
    console.log('连接服务器:', serverName, ip, port)
    this.loginWait.start(LOGIN_SPINNER, () => {
      messageManager.close()
      this.onConnectFail()
    })
    try {
      messageManager.connect(ip, port)
    } catch (error) {
      this.loginWait.stop()
      console.log('连接服务器出错:', error)
      showMessage(`连接服务器出错:${error}`)
    }
  }

  onConnected() {
    console.log('连接成功')
    facade.messageManager.setIsInSpecialPanel(false)
    this.checkAllReady()
  }

  onConnectFail() {
    console.log('连接失败')
    facade.messageManager.setIsInSpecialPanel(false)
    this.askToReconnect(CONNECTING_FAILED)
  }

  /** Called when the connection is lost. */
  closeCallback() {
    console.log('断开连接')
    this.leaveWorld()
    this.askToReconnect(CONNECTION_LOST + describeLogoutReason(gameData.logoutType))
  }

  /** Called when the player confirms the alert about the connection. */
  closeConfirm() {
    // The server would refuse the same login again.
    if (gameData.logoutType === LogoutReason.wrongLogin) return this.backToLogin()
    this.isReconnecting = true
    this.connectServer()
  }

  /**
   * Asks the player to reconnect, and closes an older question about the connection. If he has already tried it, he can
   * also choose another server.
   */
  private askToReconnect(text: string) {
    this.loginWait.stop()
    this.connectionAlert?.dispose()
    const alert = gameData.getAlert()
    this.connectionAlert = alert
    const kind = this.isReconnecting ? AlertKind.okOrCancel : AlertKind.ok
    alert.show(kind, text, null, 0, this, this.closeConfirm, this.chooseOtherServer)
  }

  private chooseOtherServer() {
    if (!this.startModule.startLoginView) this.backToLogin()
  }

  /** Returns to the login screen from anywhere in the game, with or without a connection. */
  backToLogin() {
    facade.messageManager.close()
    this.isReconnecting = false
    this.leaveWorld()
    facade.clearAll()
    facade.moduleManager.openModule(ModuleIds.startLib)
  }

  private leaveWorld() {
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
    facade.dispatcher.tell(EventNames.trigger_walkStop)
    facade.dispatcher.tell(EventNames.global_socketClose)
    this.loginWait.stop()
    facade.panelQuote.cancelLoadingPanel()
    facade.messageManager.setIsInSpecialPanel(false)
  }

  // ---- roles

  /** Opens the role selection, or the role creation for an account without roles. */
  onRoleListUpdate() {
    // The list also arrives after a role is deleted. By then the player may already be creating or entering another
    // one.
    if (this.loginWait.isWaiting()) return
    const hasRoles = gameData.accountInfo.roleList.length > 0
    const path = facade.resPath.getUIPath(hasRoles ? 'outPic/roleSelectBg.png' : 'outPic/roleCreateBg.png')
    // If the background does not load in time, the screen opens without it.
    const wait = this.loginWait.start(LOGIN_SPINNER, () => this.showRoles())
    const arrived = () => {
      facade.resourceManager.removeQuote(path, this)
      if (this.loginWait.finish(wait)) this.showRoles()
    }
    facade.resourceManager.loadImage(path, arrived, this)
  }

  private showRoles() {
    this.isReconnecting = false
    facade.layerManager.closeAllPanels()
    facade.dispatcher.tell(EventNames.global_reconnect)
    if (gameData.accountInfo.roleList.length === 0) this.showCreateRolePanel()
    else this.showChoiseRolePanel()
    this.preLoadStart()
  }

  /** Loads what the player needs next while he chooses a role. */
  preLoadStart() {
    facade.panelQuote.prepareLoadingPanel()
    facade.firstPreLoad.loadStart()
  }

  // ---- screens

  showLoginView() {
    this.loginWait.stop()
    facade.gameScene.clearUpdateView?.()
    this.startModule.startLoginView ??= new StartLoginView(this)
    this.showScreen(this.startModule.startLoginView)
  }

  showCreateRolePanel() {
    this.startModule.createRolePanel ??= new CreateRolePanel(this)
    this.showScreen(this.startModule.createRolePanel)
  }

  showChoiseRolePanel() {
    this.startModule.selectRolePanel ??= new SelectRolePanel(this)
    this.showScreen(this.startModule.selectRolePanel)
  }

  showDeleteRolePanel(userId: number) {
    if (userId <= 0) return
    this.startModule.deleteRolePanel ??= new DeleteRolePanel(userId, this)
    facade.layerManager.showPanel(this.startModule.deleteRolePanel)
  }

  showLoginQueuingPanel() {
    this.startModule.loginQueuingPanel ??= new LoginQueuingPanel(this)
    facade.layerManager.showPanel(this.startModule.loginQueuingPanel)
  }

  closeLoginView() {
    this.startModule.startLoginView?.dispose()
  }

  hideSelectServerView() {
    this.startModule.startServerPanel?.dispose()
  }

  hideCreateRolePanel() {
    this.startModule.createRolePanel?.dispose()
  }

  hideChoiseRolePanel() {
    this.startModule.selectRolePanel?.dispose()
  }

  roleDeleted() {
    this.startModule.selectRolePanel?.initView()
    this.hideDeleteRolePanel()
  }

  hideDeleteRolePanel() {
    this.startModule.deleteRolePanel?.dispose()
  }

  hideLoginQueuingPanel() {
    this.startModule.loginQueuingPanel?.dispose()
  }

  /** Replaces the login screens by the loading panel, which stays until the world is open. */
  clearAllView() {
    this.closeAllScreens()
    facade.panelQuote.showLoadingPanel()
    facade.panelQuote.setLoadingPercent(WORLD_OPENING_PERCENT)
  }

  private closeAllScreens() {
    this.closeLoginView()
    this.hideSelectServerView()
    this.hideCreateRolePanel()
    this.hideChoiseRolePanel()
    this.hideDeleteRolePanel()
    this.backdrop.hide()
    facade.layerManager.showBack()
  }

  private showScreen(screen: QVPanel) {
    this.backdrop.show()
    facade.layerManager.showPanel(screen)
    facade.layerManager.hideBack()
  }
}

function showMessage(text: string) {
  gameData.getAlert().show(AlertKind.ok, text)
}

/** Platforms escape the login values a second time. Line breaks and tabs are not allowed in a URL and are replaced. */
function unescapeValues(values: string) {
  return unescapeText(values).replaceAll('\n', '\\n').replaceAll('\t', '\\t').replaceAll('\r', '\\r')
}

/** Unescapes a text. A text with an invalid escape sequence is returned unchanged. */
function unescapeText(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
