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
import { scripts } from './world'

/** Above every layer of the game, which is being built behind it. */
const COVER_ORDER = 100
const SCRIPT_TRIES = 3

/** Begins the game on a scene that is already running. */
export function startGame(scene: GameScene) {
  const updateView = new UpdateView(scene.gameConfig, () => openLogin(scene))
  updateView.setTips('正在加载游戏资源…')
  scene.addChild(updateView, COVER_ORDER)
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

/** Only once the login is on the screen, which needs nothing of it. */
async function loadWorld(scene: GameScene) {
  try {
    for (const { feature } of await Promise.all(scripts.map(loadScript))) handOver(feature)
  } catch (error) {
    scene.printError(error)
    await scene.sayMissing('游戏加载失败，请检查网络。')
    scene.restart()
    return
  }
  facade.moduleManager.complete()
}

/**
 * Asks for it again when the line is back. One that fails even then is gone, since a new build took its place, or the
 * browser does not ask twice.
 */
async function loadScript<T>(load: () => Promise<T>) {
  for (let tries = 1; tries < SCRIPT_TRIES; tries++) {
    try {
      return await load()
    } catch (error) {
      console.log('ERROR', error)
      await lineIsBack()
    }
  }
  return load()
}

/** Any file will do: it comes with the line. */
function lineIsBack() {
  const holder = {}
  return new Promise<void>(resolve => {
    const arrived = () => {
      facade.resourceManager.removeBinaryQuote(SHIPPED_FILES, holder)
      resolve()
    }
    facade.resourceManager.loadBinary(SHIPPED_FILES, arrived, holder, CommonStaticType.source_clearImmedia)
  })
}

function handOver({ modules = {}, panels = {} }: Feature) {
  facade.panels.add(panels)
  for (const [id, make] of Object.entries(modules)) facade.moduleManager.setMaker(Number(id), make)
}
