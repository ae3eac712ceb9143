import type { LoadedFile } from '../core/ResourceManager'
import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { CommonStaticType } from '../data/CommonStaticType'

/** Loads what the login screen is made of, and behind it what the world needs. */
export class StartFiles {
  private hasAskedForTables = false
  private _templatesReady = false
  private _descriptionsReady = false
  private _scriptReady = false
  private question: Promise<unknown> | null = null

  constructor(
    private readonly loginReady: () => unknown,
    private readonly worldReady: () => unknown,
  ) {
    facade.resourceManager.offerAnotherTry = () => this.offerAnotherTry()
    this.loadUIData()
    facade.moduleManager.whenComplete(this.scriptLoaded, this)
  }

  isWorldReady() {
    return this._templatesReady && this._descriptionsReady && this._scriptReady
  }

  // ---- for the login screen

  loadUIData() {
    this.loadBytes(facade.resPath.getUIDataPath(), this.uiDataLoaded)
  }

  private uiDataLoaded(data: Uint8Array | null) {
    try {
      if (!data) throw new Error('The layouts are missing')
      gameData.uiDataListII.initFromData(data)
    } catch (error) {
      console.log('ERROR', error)
      this.askToLoadAgain(this.loadUIData)
      return
    }
    this.loadUIImage()
  }

  /** No panel can be shown without the atlases; a background that fails costs only itself. */
  loadUIImage() {
    const { resPath, resourceManager, gameScene } = facade
    const atlases = [resPath.getUIPlistPath(), resPath.getUIPath('outPic/skillPack.png')]
    const background = resPath.getPlatFromPath(gameData.sources, 'loginBg.png')
    const waiting = new Set([...atlases, background])
    let isMissing = false
    const arrived = ({ path, isLoaded }: LoadedFile) => {
      if (path === background) resourceManager.removeQuote(path, this)
      else if (!isLoaded) isMissing = true
      waiting.delete(path)
      gameScene.showProgress?.(100 - 25 * waiting.size)
      if (waiting.size > 0) return
      if (isMissing) this.askToLoadAgain(this.loadUIImage)
      else this.openLogin()
    }
    gameScene.showProgress?.(25)
    for (const path of atlases) resourceManager.loadPlist(path, arrived, this)
    resourceManager.loadImage(background, arrived, this)
  }

  private openLogin() {
    facade.resourceManager.offerAnotherTry = null
    this.loginReady()
  }

  private async askToLoadAgain(load: () => void) {
    await this.offerAnotherTry()
    load.call(this)
  }

  /** Without the interface only the application can say something; for all files that are missing it asks once. */
  private offerAnotherTry() {
    this.question ??= facade.gameScene.sayMissing('游戏资源加载失败，请检查网络。').finally(() => {
      this.question = null
    })
    return this.question
  }

  // ---- for the world

  /** Once: the tables are asked for again by who reads them. */
  loadTempAndDes() {
    if (this.hasAskedForTables) return
    this.hasAskedForTables = true
    this.loadTemplates()
    this.loadDescriptions()
  }

  loadTemplates() {
    facade.templateLoader.load(this.templatesParsed, this)
  }

  private templatesParsed() {
    console.log('模版解析成功')
    this._templatesReady = true
    this.checkWorld()
  }

  loadDescriptions() {
    this.loadBytes(facade.resPath.getDescriptPath(), this.descriptionsLoaded)
  }

  /** The game can be played without them. */
  private descriptionsLoaded(data: Uint8Array | null) {
    this._descriptionsReady = true
    try {
      if (!data) throw new Error('The descriptions are missing')
      console.log('描述表加载成功')
      facade.descriptTable.init(data)
    } catch (error) {
      console.log('解析描述表出错：', error)
      gameData.getAlert().show(AlertKind.ok, `解析描述表出错：${error}`)
    }
    this.checkWorld()
  }

  /** Before that the first messages of the world would find nobody who reads them. */
  private scriptLoaded() {
    this._scriptReady = true
    this.checkWorld()
  }

  private checkWorld() {
    if (this.isWorldReady()) this.worldReady()
  }

  /** For a file that nobody needs once it is read. */
  private loadBytes(path: string, read: (data: Uint8Array | null) => void) {
    const { resourceManager } = facade
    const arrived = ({ data }: LoadedFile<Uint8Array>) => {
      resourceManager.removeBinaryQuote(path, this)
      read.call(this, data)
    }
    resourceManager.loadBinary(path, arrived, this, CommonStaticType.source_clearImmedia)
  }
}
