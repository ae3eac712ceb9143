import { facade } from '../core/roots'
import { ModuleIds } from '../data/ModuleIds'
import type { Feature } from '../features/Feature'
import type { GameScene } from '../host/GameScene'
import { LoadingPanel } from '../login/LoadingPanel'
import { StartModule } from '../login/StartModule'
import { UpdateView } from '../login/UpdateView'
import { GameStart } from './GameStart'

/** Above every layer of the game, which is being built behind it. */
const COVER_ORDER = 100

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
    const { features } = await import('./world')
    for (const feature of features) handOver(feature)
  } catch (error) {
    scene.printError(error)
    await scene.sayMissing('游戏加载失败，请检查网络。')
    scene.restart()
    return
  }
  facade.moduleManager.complete()
}

function handOver({ modules = {}, panels = {} }: Feature) {
  facade.panels.add(panels)
  for (const [id, make] of Object.entries(modules)) facade.moduleManager.setMaker(Number(id), make)
}
