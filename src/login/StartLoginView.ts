import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { EventNames } from '../data/EventNames'
import { getText } from '../data/getText'
import { format } from '../host/format'
import { onClick } from '../ui/common/onClick'
import type { Disposable } from '../ui/widgets/Belongings'
import { QVLabel } from '../ui/widgets/QVLabel'
import { QVPanel } from '../ui/widgets/QVPanel'
import type { QVTextField } from '../ui/widgets/QVTextField'
import type { ServerItem } from './ServerItem'
import type { StartController } from './StartController'

const LOGIN_MUSIC = 1001
const LAYOUT_CENTER_X = 600
/** Distance between the version line and the edge of the window. */
const VERSION_MARGIN = 12
const ACCOUNT_Z_ORDER = 9
const MAX_ACCOUNT_LENGTH = 12
const ACCOUNT_FONT_SIZE = 22

/** Frames until the platform's login page opens, so that the player first sees which game it is. */
const LOGIN_DELAY_FRAMES = 100

/** Texts of the version line. A touch on it shows the next one. */
const VERSION_TEXTS: readonly (() => string)[] = [
  () => getText('start.loginTips9', gameData.gameConfig.bigVersion),
  () => {
    const { sdkId, resVersion, agentId } = gameData.gameConfig
    return format('sdkid:{0},res:{1},agentId:{2}', sdkId, resVersion, agentId)
  },
  () => `account:${gameData.accountInfo.userName}`,
  () => `verUrl:${gameData.gameConfig.verUrl}`,
  () => `loginUrl:${gameData.gameConfig.loginUrl}`,
]

/** The login screen, where the player logs in and chooses a server. */
export class StartLoginView extends QVPanel {
  private readonly _nameLabel = this.find('nameLabel', QVLabel)
  private readonly _serverLabel = this.find('serverLabel', QVLabel)
  private readonly _versionLabel = this.find('versionLabel', QVLabel)
  /** Only in builds without a platform, where the player types a name. */
  private _accountField?: QVTextField

  private _backgroundLoaded = false
  /** Frames until the platform's login page may open. */
  private _tickLoginCount = 0
  private loginDelay: Disposable | null = null
  /** Index of the next text of the version line. */
  private _versionState = 0
  private _selectServerInfo?: ServerItem

  constructor(private readonly _controller: StartController) {
    super('startLoginView.ExportJson')
    this.showPictures()
    facade.soundManager.playMusic(LOGIN_MUSIC, true)
    this.addListeners()
    this.serverHandler()
    this.initView()
    this.showAnima()
  }

  initView() {
    this._versionLabel.x = LAYOUT_CENTER_X - gameData.winWidth / 2 + VERSION_MARGIN
    this.changeVersionLabel()
    this.find('tipsLabel', QVLabel).text = getText('start.loginTips4')
    if (gameData.gameConfig.isNoSdkOrTestSdk) this.startWithoutPlatform()
    else this.startLogin()
    facade.sdk.startLock()
    facade.sdk.regNotify()
  }

  addListeners() {
    this.onPress({ enterBtn: this.enterServer, changeServerBtn: this.changeServer })
    onClick(this._nameLabel, this.requireAccount, this)
    onClick(this._versionLabel, this.changeVersionLabel, this)
    this.follow(facade.dispatcher, EventNames.start_selectServer, this.serverHandler)
  }

  getUserId() {
    return this._accountField?.text.trim() ?? gameData.accountInfo.userName
  }

  // ---- account

  /** The player types his account. The screen starts with the last account and server. */
  private startWithoutPlatform() {
    this._accountField = this.addAccountField()
    this._accountField.text = facade.sdk.getLocalUserId() ?? ''
    const serverBefore = this._selectServerInfo
    this._controller.doPostURL(() => {
      // Keeps a server that the player has chosen while the list was loading.
      if (this._selectServerInfo === serverBefore) this.chooseLastServer()
    })
    this._controller.loadTempAndDes()
  }

  private addAccountField() {
    const size = { width: 300, height: 30 }
    const isPassword = false
    const hint = getText('start.loginTips1')
    const { displayFactory } = facade
    const field = displayFactory.newQVTextField(
      size,
      MAX_ACCOUNT_LENGTH,
      ACCOUNT_FONT_SIZE,
      isPassword,
      undefined,
      hint,
    )
    field.name = 'accountField'
    this.addOwn(field, ACCOUNT_Z_ORDER).setPosition(this._nameLabel.x, this._nameLabel.y)
    return field
  }

  private chooseLastServer() {
    const [areaId = 0, serverId = 0] = facade.sdk.getLocalServer()
    const server = gameData.accountInfo.getInfo(areaId, serverId)
    if (server) gameData.accountInfo.setCurrent(server)
  }

  /** Opens the platform's login page after a moment. */
  startLogin() {
    gameData.accountInfo.clearData()
    this.serverHandler()
    this._tickLoginCount = LOGIN_DELAY_FRAMES
    this.loginDelay = this.eachFrame(this.tickLogin)
  }

  tickLogin() {
    this._tickLoginCount--
    if (this._tickLoginCount < 0 && this._backgroundLoaded) this.requireAccount()
  }

  /** Returns whether the account is known. If it is not, opens the platform's login page. */
  private requireAccount() {
    this.loginDelay = this.drop(this.loginDelay)
    if (gameData.gameConfig.isNoSdkOrTestSdk || gameData.accountInfo.dataComplete) return true
    this._controller.loadTempAndDes()
    this._controller.doSdkLogin()
    return false
  }

  // ---- server

  private enterServer() {
    if (!this.requireAccount()) return
    const server = this._selectServerInfo
    const { quickTip } = facade.tipsManager
    if (this.getUserId() === '') quickTip.show(getText('start.loginTips1'))
    else if (!server) quickTip.show('请选择服务器')
    else if (!server.isUnderMaintenance) this._controller.enterServer(server, this.getUserId())
    else if (server.msg) gameData.getAlert().show(AlertKind.ok, server.msg)
    else quickTip.show('服务器正在维护，请稍等')
  }

  private changeServer() {
    if (this.requireAccount()) this._controller.showSelectServerView()
  }

  /** Shows the server that the player has chosen. */
  serverHandler() {
    this.setSelectServerInfo(gameData.accountInfo.getCurrent())
  }

  setSelectServerInfo(server: ServerItem | undefined) {
    const { gameConfig, accountInfo } = gameData
    this._selectServerInfo = server
    this._serverLabel.text = server?.name ?? '点击选择服务器'
    if (gameConfig.isNoSdkOrTestSdk) return
    const { dataComplete, userName } = accountInfo
    this._nameLabel.text = dataComplete ? facade.sdk.confirmUserName(userName) : '未登录'
  }

  // ---- version line and pictures

  changeVersionLabel() {
    this._versionLabel.text = VERSION_TEXTS[this._versionState]!()
    this._versionState = (this._versionState + 1) % VERSION_TEXTS.length
  }

  /** Plays the animation of the login screen, if the build supports skeletal animation. */
  private showAnima() {
    const print = (event: string) => console.log('#animaCB', event)
    const anima = facade.displayFactory.newAnima('dljm', print, this)
    if (!anima) return
    this.addOwn(anima).setPosition(604, 326)
    anima.play('dljm')
  }

  private showPictures() {
    const { resPath } = facade
    const { sources } = gameData
    this.showPicture('bg', resPath.getPlatFromPath(sources, 'loginBg.png'), () => {
      this._backgroundLoaded = true
    })
    this.showPicture('logoIcon', resPath.getPlatFromPath(sources, 'logo.png'))
    this.showPicture('enterBtn', 'outPic/loginBtn.png')
  }
}
