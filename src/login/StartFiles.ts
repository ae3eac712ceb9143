import { LoadPriority } from '../core/LoadPriority'
import type { LoadedFile } from '../core/ResourceManager'
import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { CommonStaticType } from '../data/CommonStaticType'

const PERCENT_PER_LOGIN_PART = 25

/** Loads the files of the login screen first, and then those that the world needs. */
export class StartFiles {
  /** The login screen opens when all of these are loaded. */
  private readonly missingLoginParts = new Set(['layouts', 'frames', 'background'])
  private retryQuestion: Promise<unknown> | null = null

  private hasStartedLoadingWorld = false
  private _templatesReady = false
  private _descriptionsReady = false
  private _panelAtlasesReady = false
  private _featuresReady = false

  constructor(
    private readonly onLoginReady: () => unknown,
    private readonly onWorldReady: () => unknown,
  ) {
    facade.resourceManager.offerAnotherTry = () => this.askToRetry()
    this.loadUIData()
    this.loadUIImage()
    this.loadBackground()
    facade.moduleManager.whenComplete(this.featuresLoaded, this)
  }

  isWorldReady() {
    return this._templatesReady && this._descriptionsReady && this._panelAtlasesReady && this._featuresReady
  }

  // ---- for the login screen

  loadUIData() {
    this.loadBytes(facade.resPath.getUIDataPath(), LoadPriority.now, this.uiDataLoaded)
  }

  private uiDataLoaded(data: Uint8Array | null) {
    try {
      if (!data) throw new Error('The layouts are missing')
      gameData.uiDataListII.initFromData(data)
    } catch (error) {
      console.log('ERROR', error)
      this.reloadAfterQuestion(this.loadUIData)
      return
    }
    this.loginPartLoaded('layouts')
  }

  /** Loads the atlas of the login screen. `loadPanelAtlases` loads the others. */
  loadUIImage() {
    this.loadAtlases([facade.resPath.getUIPlistPath()], LoadPriority.now, missing => {
      if (missing.length === 0) this.loginPartLoaded('frames')
      else this.reloadAfterQuestion(this.loadUIImage)
    })
  }

  /** The login screen also opens if this picture is missing. */
  private loadBackground() {
    const { resPath, resourceManager } = facade
    const arrived = ({ path }: LoadedFile) => {
      resourceManager.removeQuote(path, this)
      this.loginPartLoaded('background')
    }
    const path = resPath.getPlatFromPath(gameData.sources, 'loginBg.png')
    resourceManager.loadImage(path, arrived, this, undefined, LoadPriority.now)
  }

  private loginPartLoaded(part: string) {
    this.missingLoginParts.delete(part)
    facade.gameScene.showProgress?.(100 - PERCENT_PER_LOGIN_PART * this.missingLoginParts.size)
    if (this.missingLoginParts.size > 0) return
    facade.resourceManager.offerAnotherTry = null
    this.onLoginReady()
  }

  private async reloadAfterQuestion(load: () => void) {
    await this.askToRetry()
    load.call(this)
  }

  /** Asks only once, however many files are missing. */
  private askToRetry() {
    this.retryQuestion ??= facade.gameScene.askToRetry('游戏资源加载失败，请检查网络。').finally(() => {
      this.retryQuestion = null
    })
    return this.retryQuestion
  }

  // ---- for the world

  /** Starts all downloads for the world. Later calls do nothing, since failed downloads are repeated one by one. */
  loadTempAndDes() {
    if (this.hasStartedLoadingWorld) return
    this.hasStartedLoadingWorld = true
    this.loadTemplates()
    this.loadDescriptions()
    this.loadPanelAtlases()
  }

  loadTemplates() {
    facade.templateLoader.load(this.templatesParsed, this)
  }

  private templatesParsed() {
    console.log('模版解析成功')
    this._templatesReady = true
    this.checkWorldReady()
  }

  loadDescriptions() {
    this.loadBytes(facade.resPath.getDescriptPath(), LoadPriority.soon, this.descriptionsLoaded)
  }

  /** The game can be played without descriptions. If they fail to load, the player can try again from an alert. */
  private descriptionsLoaded(data: Uint8Array | null) {
    try {
      if (!data) throw new Error('The descriptions are missing')
      console.log('描述表加载成功')
      facade.descriptTable.init(data)
    } catch (error) {
      console.log('解析描述表出错：', error)
      const text = `解析描述表出错：${error}`
      gameData.getAlert().show(AlertKind.ok, text, null, 0, this, this.loadDescriptions)
    }
    if (this._descriptionsReady) return
    this._descriptionsReady = true
    this.checkWorldReady()
  }

  /** Loads the atlases of all panels. The game can be played without the pictures of skills and faces. */
  loadPanelAtlases() {
    const { resPath } = facade
    const [_loginAtlas, ...required] = resPath.getUIPlistPaths()
    const optional = ['outPic/skillPack.png', 'face/face.png'].map(name => resPath.getUIPath(name))
    this.loadAtlases([...required, ...optional], LoadPriority.soon, missing => {
      if (missing.some(path => required.includes(path))) {
        this.reloadAfterQuestion(this.loadPanelAtlases)
        return
      }
      facade.layerManager.setupUIPanel()
      this._panelAtlasesReady = true
      this.checkWorldReady()
    })
  }

  /** Called when the scene and all features are loaded. They handle the first messages after the login. */
  private featuresLoaded() {
    this._featuresReady = true
    this.checkWorldReady()
  }

  private checkWorldReady() {
    if (this.isWorldReady()) this.onWorldReady()
  }

  // ---- loading

  /** Loads a file that is not kept in memory, and passes its bytes to `read`, or null if it is missing. */
  private loadBytes(path: string, priority: LoadPriority, read: (data: Uint8Array | null) => void) {
    const { resourceManager } = facade
    const arrived = ({ data }: LoadedFile<Uint8Array>) => {
      resourceManager.removeBinaryQuote(path, this)
      read.call(this, data)
    }
    resourceManager.loadBinary(path, arrived, this, CommonStaticType.source_clearImmedia, priority)
  }

  /** Loads atlases that stay in memory. Calls back once, with the paths of those that failed. */
  private loadAtlases(paths: readonly string[], priority: LoadPriority, loaded: (missing: string[]) => void) {
    const { resourceManager } = facade
    const waiting = new Set(paths)
    const missing: string[] = []
    const arrived = ({ path, isLoaded }: LoadedFile) => {
      resourceManager.removePlistQuote(path, this)
      if (!isLoaded) missing.push(path)
      waiting.delete(path)
      if (waiting.size === 0) loaded(missing)
    }
    for (const path of paths) {
      resourceManager.loadPlist(path, arrived, this, CommonStaticType.source_neverClear, priority)
    }
  }
}
