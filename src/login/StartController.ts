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
import { LogoutReason, logoutReasons } from './logoutReasons'
import { readReply } from './readReply'
import { SelectRolePanel } from './SelectRolePanel'
import type { ServerItem } from './ServerItem'
import { StartFiles } from './StartFiles'
import { StartLoginView } from './StartLoginView'
import type { StartModule } from './StartModule'
import { StartServerPanel } from './StartServerPanel'
import { toInt } from './toInt'

/** Whoever asks for the list of servers before he has a name. */
const NOBODY = 'vexom'

const MARK = 'loginServer'
const LIST_MARK = 'loadServerList'
/** The first map's loading moves the bar on from here. */
const WORLD_OPENS = 5
const CONNECTING_FAILED = '连接服务器失败，请重新连接'
const CONNECTION_LOST = '服务器连接断开，请重新连接'
const LOGIN_SILENT = '登录服务器无响应，请检查网络'
const LIST_MISSING = '服务器列表加载失败，请稍后再试'

const PANELS = [
  'startLoginView',
  'startServerPanel',
  'loginQueuingPanel',
  'selectRolePanel',
  'createRolePanel',
  'deleteRolePanel',
] as const

interface Reply<Data> {
  rs: number | string
  msg: string
  data: Data
}

/** Leads the player from the first files to the opening of the world, and back to it when the connection is lost. */
export class StartController {
  private readonly files: StartFiles
  private readonly backdrop = new Backdrop()
  private readonly awaited = facade.accountMessageSender.awaited
  private connectionAlert: QVPanel | null = null
  /** The player asked for the connection again, and did not get as far as his roles since. */
  private isTryingAgain = false

  constructor(private readonly startModule: StartModule) {
    this.files = new StartFiles(
      () => this.uiImageLoaded(),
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

  panelClose({ data }: GameEvent<QVPanel>) {
    for (const name of PANELS) if (this.startModule[name] === data) this.startModule[name] = null
  }

  // ---- files

  private uiImageLoaded() {
    facade.messageManager.close()
    this.showLoginView()
  }

  /** What the login screen can do without, and the world cannot. */
  loadTempAndDes() {
    this.files.loadTempAndDes()
  }

  /** Runs when the connection stands and when the last file is there; whichever comes later sends the login. */
  checkAllReady() {
    if (!facade.messageManager.isConnect()) return
    if (!this.files.isWorldReady()) {
      this.awaitWorld()
      return
    }
    facade.clearAll()
    facade.accountMessageSender.sendLogin()
  }

  /** A slow download keeps its mark. A broken one has none: the mark would lie above the question about it. */
  private awaitWorld() {
    this.awaited.start(MARK, isWaiting => {
      if (isWaiting) this.awaitWorld()
    })
  }

  // ---- login at the platform

  doSdkLogin() {
    if (gameData.accountInfo.dataComplete) facade.sdk.userCenter()
    facade.sdk.showLogin(this.sdkLoginReturn, this)
  }

  private sdkLoginReturn(isSuccess: boolean, values: string) {
    console.log('#doSdkLogin', isSuccess)
    if (!isSuccess) {
      this.refuseLogin('sdk失败')
      console.log('#登录失败？重试？')
      return
    }
    const address = `${gameData.gameConfig.loginUrl}${facade.sdk.getSdkSuffix()}.php`
    // Without the values, which let anybody in.
    console.log('#login url', address)
    const isAwaited = this.awaited.start(MARK, () => this.refuseLogin(LOGIN_SILENT))
    facade.resourceManager.loadRemoteTxt(`${address}?${unescapeValues(values)}`, ({ data }) => {
      if (!isAwaited()) return
      const { rs, msg, data: user } = readReply<Reply<LoginReply>>(data) ?? {}
      console.log('#ret', rs, msg)
      if (toInt(rs) === 1 && user) gameData.accountInfo.parseUserInfo(user)
      else this.refuseLogin(msg || '未知空返回')
    })
  }

  private refuseLogin(reason: string) {
    gameData.getAlert().show(AlertKind.ok, `登录失败：${reason}`, null, 0, this, this.doSdkLogin)
  }

  // ---- choosing a server

  /** Calls back whatever comes of it. */
  doPostURL(callback: () => unknown, userId?: string | null, callbackTarget?: unknown) {
    const url = gameData.gameConfig.getServerUrl(userId || NOBODY)
    console.log('#load server list: ', url)
    const { serverList } = gameData.accountInfo
    facade.resourceManager.loadRemoteTxt(url, ({ data }) => {
      // Another account has come meanwhile, and has a list of its own.
      if (gameData.accountInfo.serverList !== serverList) return
      const { rs, data: list } = readReply<Reply<ServerListReply>>(data) ?? {}
      if (toInt(rs) === 1 && list) gameData.accountInfo.parseServerList(list, true)
      callback.call(callbackTarget)
    })
  }

  showSelectServerView() {
    const { accountInfo, gameConfig } = gameData
    if (accountInfo.isLoaded()) {
      this.doShowServerView()
      return
    }
    if (!gameConfig.isNoSdkOrTestSdk && !accountInfo.dataComplete) return
    const isAwaited = this.awaited.start(LIST_MARK, () => this.serverListLoaded())
    const userId = this.startModule.startLoginView?.getUserId()
    this.doPostURL(() => {
      if (isAwaited()) this.serverListLoaded()
    }, userId)
  }

  /** Or not: what came with the login may still be enough. */
  private serverListLoaded() {
    if (!gameData.accountInfo.isLoaded()) facade.tipsManager.quickTip.show(LIST_MISSING)
    this.doShowServerView()
  }

  doShowServerView() {
    this.startModule.startServerPanel ??= new StartServerPanel(this)
    facade.layerManager.showPanel(this.startModule.startServerPanel)
  }

  // ---- entering it

  enterServer(server: ServerItem, name: string) {
    const { accountInfo, gameConfig } = gameData
    this.isTryingAgain = false
    // What another server would still answer must not be taken for this one's.
    facade.messageManager.close()
    if (gameConfig.isNoSdkOrTestSdk) accountInfo.userName = name
    accountInfo.serverId = server.id
    accountInfo.serverName = server.name
    const isAwaited = this.awaited.start(MARK, () => showMessage(CONNECTING_FAILED))
    server.getIPPort((ip, port) => {
      if (!isAwaited()) return
      if (ip && port) this.addressKnown(server, name, ip, port)
      else showMessage(CONNECTING_FAILED)
    })
  }

  private addressKnown(server: ServerItem, name: string, ip: string, port: number) {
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
    this.awaited.start(MARK, () => {
      messageManager.close()
      this.onConnectFail()
    })
    try {
      messageManager.connect(ip, port)
    } catch (error) {
      this.awaited.stop()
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

  closeCallback() {
    console.log('断开连接')
    this.connectionEnds()
    const { logoutType } = gameData
    const number = logoutType ? `(${logoutType})` : ''
    this.askToReconnect(CONNECTION_LOST + (logoutReasons[logoutType ?? 0] ?? number))
  }

  closeConfirm() {
    // Another try with the same login would be refused, too.
    if (gameData.logoutType === LogoutReason.wrongLogin) return this.backToLogin()
    this.isTryingAgain = true
    this.connectServer()
  }

  /** One question at a time. Who has tried in vain may also go back and choose another server. */
  private askToReconnect(text: string) {
    this.awaited.stop()
    this.connectionAlert?.dispose()
    const alert = gameData.getAlert()
    this.connectionAlert = alert
    const kind = this.isTryingAgain ? AlertKind.okOrCancel : AlertKind.ok
    alert.show(kind, text, null, 0, this, this.closeConfirm, this.chooseAnother)
  }

  private chooseAnother() {
    if (!this.startModule.startLoginView) this.backToLogin()
  }

  /** The one way back to the login, from wherever the player is, with and without a connection. */
  backToLogin() {
    facade.messageManager.close()
    this.isTryingAgain = false
    this.connectionEnds()
    facade.clearAll()
    facade.moduleManager.openModule(ModuleIds.startLib)
  }

  private connectionEnds() {
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
    facade.dispatcher.tell(EventNames.trigger_walkStop)
    facade.dispatcher.tell(EventNames.global_socketClose)
    this.awaited.stop()
    facade.panelQuote.cancelLoadingPanel()
    facade.messageManager.setIsInSpecialPanel(false)
  }

  // ---- roles

  onRoleListUpdate() {
    // After a role was deleted the list may come anew: who is making or entering one already goes on with that.
    if (this.awaited.isWaiting()) return
    const isNew = gameData.accountInfo.roleList.length === 0
    const path = facade.resPath.getUIPath(isNew ? 'outPic/roleCreateBg.png' : 'outPic/roleSelectBg.png')
    // Without its background the screen is still of use.
    const isAwaited = this.awaited.start(MARK, () => this.showRoles())
    const arrived = () => {
      facade.resourceManager.removeQuote(path, this)
      if (isAwaited()) this.showRoles()
    }
    facade.resourceManager.loadImage(path, arrived, this)
  }

  private showRoles() {
    this.isTryingAgain = false
    facade.layerManager.closeAllPanels()
    facade.dispatcher.tell(EventNames.global_reconnect)
    if (gameData.accountInfo.roleList.length === 0) this.showCreateRolePanel()
    else this.showChoiseRolePanel()
    this.preLoadStart()
  }

  preLoadStart() {
    facade.panelQuote.prepareLoadingPanel()
    facade.firstPreLoad.loadStart()
  }

  // ---- screens

  showLoginView() {
    this.awaited.stop()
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

  /** The world is about to open. */
  clearAllView() {
    this.closeLoginView()
    this.hideSelectServerView()
    this.hideCreateRolePanel()
    this.hideChoiseRolePanel()
    this.hideDeleteRolePanel()
    this.backdrop.hide()
    facade.layerManager.showBack()
    facade.panelQuote.showLoadingPanel()
    facade.panelQuote.setLoadingPercent(WORLD_OPENS)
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

/** The platform escapes its values for the way through the application; a line end in them would end the address. */
function unescapeValues(values: string) {
  const marks: Readonly<Record<string, string>> = { '\n': '\\n', '\t': '\\t', '\r': '\\r' }
  let text = values
  try {
    text = decodeURIComponent(values)
  } catch {
    // Whatever is no escape is meant as it stands.
  }
  return text.replace(/[\n\t\r]/g, mark => marks[mark]!)
}
