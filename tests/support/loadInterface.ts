import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'

/** Loads what every panel needs: the layouts, and the atlases with their pictures. */
export async function loadInterface() {
  gameData.uiDataListII.initFromData(await engine.files.loadBytes(facade.resPath.getUIDataPath()))
  for (const path of facade.resPath.getUIPlistPaths()) await engine.files.loadAtlas(path)
}
