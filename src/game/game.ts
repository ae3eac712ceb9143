import { facade } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { ModuleIds } from '../data/ModuleIds'
import { SHIPPED_FILES } from '../engine/Files'
import type { Feature } from '../features/Feature'
import type { GameScene } from '../host/GameScene'
import { LoadingPanel } from '../login/LoadingPanel'
import { StartModule } from '../login/StartModule'
import { UpdateView } from '../login/UpdateView'
import { GameStart } from './GameStart'
import { worldScripts } from './world'

/** The loading screen lies above all layers of the game, which are created behind it. */
const LOADING_SCREEN_Z_ORDER = 100
const MAX_SCRIPT_TRIES = 3

/** Shows the loading screen, and starts the game behind it. */
export function startGame(scene: GameScene) {
  const updateView = new UpdateView(scene.gameConfig, () => openLogin(scene))
  updateView.setTips('正在加载游戏资源…')
  scene.addChild(updateView, LOADING_SCREEN_Z_ORDER)
  scene.showProgress = percent => updateView.setProgress(percent)
  scene.clearUpdateView = () => {
    scene.clearUpdateView = scene.showProgress = undefined
    updateView.dispose()
    loadWorld(scene)
  }
}

function openLogin(scene: GameScene) {
  new GameStart(scene)
  facade.panelQuote.makeLoadingPanel = () => new LoadingPanel()
  facade.moduleManager.setMaker(ModuleIds.startLib, () => new StartModule())
}

/** Loads the scene and all features. The login screen does not need them, so they load while it is shown. */
async function loadWorld(scene: GameScene) {
  try {
    const scripts = await Promise.all(worldScripts.map(loadScript))
    for (const { feature } of scripts) registerFeature(feature)
  } catch (error) {
    scene.printError(error)
    await scene.askToRetry('游戏加载失败，请检查网络。')
    scene.restart()
    return
  }
  facade.moduleManager.complete()
}

/**
 * Retries a failed script once the connection is back. If it still fails, a new build may have replaced the script, or
 * the browser does not request a failed script again. Then only a reload of the page helps.
 */
async function loadScript<T>(load: () => Promise<T>) {
  for (let tries = 1; tries < MAX_SCRIPT_TRIES; tries++) {
    try {
      return await load()
    } catch (error) {
      console.log('ERROR', error)
      await waitForConnection()
    }
  }
  return load()
}

/** Resolves when a file has arrived. The resource manager repeats failed downloads, so any file will do. */
function waitForConnection() {
  const holder = {}
  return new Promise<void>(resolve => {
    const arrived = () => {
      facade.resourceManager.removeBinaryQuote(SHIPPED_FILES, holder)
      resolve()
    }
    facade.resourceManager.loadBinary(SHIPPED_FILES, arrived, holder, CommonStaticType.source_clearImmedia)
  })
}

function registerFeature({ modules = {}, panels = {} }: Feature) {
  facade.panels.add(panels)
  for (const [id, make] of Object.entries(modules)) facade.moduleManager.setMaker(Number(id), make)
}
