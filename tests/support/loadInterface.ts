import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'

/** What the login loads before the first panel: the layouts and the frames that they name. */
export async function loadInterface() {
  gameData.uiDataListII.initFromData(await engine.files.loadBytes(facade.resPath.getUIDataPath()))
  await engine.files.loadAtlas('res/GameUI/luaGameUI0.png')
}
