import { GameStart } from './core/GameStart'
import { UpdateView } from './core/UpdateView'
import type { GameScene } from './host/GameScene'

/** Above every layer of the game, which is being built behind it. */
const COVER_ORDER = 100

/** Begins the game on a scene that is already running. */
export function startGame(scene: GameScene) {
  const updateView = new UpdateView(scene.gameConfig, () => new GameStart(scene))
  scene.addChild(updateView, COVER_ORDER)
  scene.clearUpdateView = () => updateView.dispose()
}
