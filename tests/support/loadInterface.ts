import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'

/** What is loaded before the first panel of the world: the layouts and the frames that they name. */
export async function loadInterface() {
  gameData.uiDataListII.initFromData(await engine.files.loadBytes(facade.resPath.getUIDataPath()))
  for (const path of facade.resPath.getUIPlistPaths()) await engine.files.loadAtlas(path)
}
