import { LoadOrder } from '../core/LoadOrder'
import type { LoadedFile } from '../core/ResourceManager'
import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { CommonStaticType } from '../data/CommonStaticType'

/** Loads what the login screen is made of, and behind it what the world needs. */
export class StartFiles {
  /** Of what the login cannot open without. */
  private readonly awaited = new Set(['layouts', 'frames', 'background'])
  private question: Promise<unknown> | null = null

  private hasAskedForTables = false
  private _templatesReady = false
  private _descriptionsReady = false
  private _interfaceReady = false
  private _scriptReady = false

  constructor(
    private readonly loginReady: () => unknown,
    private readonly worldReady: () => unknown,
  ) {
    facade.resourceManager.offerAnotherTry = () => this.offerAnotherTry()
    this.loadUIData()
    this.loadUIImage()
    this.loadBackground()
    facade.moduleManager.whenComplete(this.scriptLoaded, this)
  }

  isWorldReady() {
    return this._templatesReady && this._descriptionsReady && this._interfaceReady && this._scriptReady
  }

  // ---- for the login screen

  loadUIData() {
    this.loadBytes(facade.resPath.getUIDataPath(), LoadOrder.now, this.uiDataLoaded)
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
    this.loginPartLoaded('layouts')
  }

  /** The frames that the login shows; the others follow with the tables. */
  loadUIImage() {
    this.loadAtlases([facade.resPath.getUIPlistPath()], LoadOrder.now, missing => {
      if (missing.length === 0) this.loginPartLoaded('frames')
      else this.askToLoadAgain(this.loadUIImage)
    })
  }

  /** One that is missing costs only itself. */
  private loadBackground() {
    const { resPath, resourceManager } = facade
    const arrived = ({ path }: LoadedFile) => {
      resourceManager.removeQuote(path, this)
      this.loginPartLoaded('background')
    }
    const path = resPath.getPlatFromPath(gameData.sources, 'loginBg.png')
    resourceManager.loadImage(path, arrived, this, undefined, LoadOrder.now)
  }

  private loginPartLoaded(part: string) {
    this.awaited.delete(part)
    facade.gameScene.showProgress?.(100 - 25 * this.awaited.size)
    if (this.awaited.size > 0) return
    facade.resourceManager.offerAnotherTry = null
    this.loginReady()
  }

  private async askToLoadAgain(load: () => void) {
    await this.offerAnotherTry()
    load.call(this)
  }

  /** Without the interface only the application can say something. It asks once, whatever is missing. */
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
    this.loadInterface()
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
    this.loadBytes(facade.resPath.getDescriptPath(), LoadOrder.soon, this.descriptionsLoaded)
  }

  /** The game can be played without them, until they have come with another try. */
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
    this.checkWorld()
  }

  /** All that panels take their frames from. Without skills' pictures and faces the game can be played. */
  loadInterface() {
    const { resPath } = facade
    const needed = resPath.getUIPlistPaths().slice(1)
    const others = ['outPic/skillPack.png', 'face/face.png'].map(name => resPath.getUIPath(name))
    this.loadAtlases([...needed, ...others], LoadOrder.soon, missing => {
      if (missing.some(path => needed.includes(path))) {
        this.askToLoadAgain(this.loadInterface)
        return
      }
      facade.layerManager.setupUIPanel()
      this._interfaceReady = true
      this.checkWorld()
    })
  }

  /** Before that the first messages of the world would find nobody who reads them. */
  private scriptLoaded() {
    this._scriptReady = true
    this.checkWorld()
  }

  private checkWorld() {
    if (this.isWorldReady()) this.worldReady()
  }

  // ---- loading

  /** For a file that nobody needs once it is read. */
  private loadBytes(path: string, order: LoadOrder, read: (data: Uint8Array | null) => void) {
    const { resourceManager } = facade
    const arrived = ({ data }: LoadedFile<Uint8Array>) => {
      resourceManager.removeBinaryQuote(path, this)
      read.call(this, data)
    }
    resourceManager.loadBinary(path, arrived, this, CommonStaticType.source_clearImmedia, order)
  }

  /** They stay for good. Tells with the last of them which are not there. */
  private loadAtlases(paths: readonly string[], order: LoadOrder, loaded: (missing: string[]) => void) {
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
      resourceManager.loadPlist(path, arrived, this, CommonStaticType.source_neverClear, order)
    }
  }
}
