import { effectRows } from '../../sandbox/content/templates/effects'
import { facade, gameData } from '../../src/core/roots'
import { ColorType } from '../../src/data/ColorType'
import { Label } from '../../src/engine/Label'
import { Node } from '../../src/engine/Node'
import { playOn, Sheet } from './Sheet'

const COLUMNS = 12
/** Everything fits into its cell at this scale. */
const SCALE = 0.42
/** Frames until every atlas is there. */
const LOADING = 90
/** Frames to the middle of what is played once. */
const MOMENT = 13

/** A place of its own for each thing, with its number below. */
function makeStands(names: readonly (number | string)[], columns: number, scale: number) {
  const sheet = new Sheet(columns, Math.ceil(names.length / columns))
  return names.map((name, i) => {
    const { x, y } = sheet.getPlace(i % columns, Math.floor(i / columns))
    const stand = new Node()
    stand.setPosition(x, y + sheet.cellHeight * 0.3)
    stand.setScale(scale)
    sheet.addChild(stand)
    const label = new Label(String(name), 12)
    label.color = ColorType.white
    label.setPosition(x, y - sheet.cellHeight * 0.1)
    sheet.addChild(label, 1)
    return stand
  })
}

/** Asks for all pictures first, so that the effects begin together. */
async function load(ids: readonly number[]) {
  const holder = {}
  for (const id of ids) {
    const effect = gameData.allTemplates.effectTemplateList.getEffect(id)
    if (effect) facade.resourceManager.loadPlist(effect.getLoadPath(), null, holder)
  }
  await playOn(LOADING)
}

async function showEffects() {
  // Tall ones come first, and need the room that small ones leave above them.
  const ids = effectRows.map(row => row.id).reverse()
  await load(ids)
  const stands = makeStands(ids, COLUMNS, SCALE)
  for (const [i, id] of ids.entries()) facade.effectManager.setEffect(id, false, null, stands[i])
  await playOn(MOMENT)
}

/** Each with its last particles in the middle of what they do. */
async function showParticles() {
  const infos = [...gameData.particleInfoList.list].filter(([, info]) => info.isScene)
  await load(infos.flatMap(([, info]) => [info.effectId, info.effectId2]))
  const stands = makeStands(
    infos.map(([key]) => key),
    8,
    0.3,
  )
  const longest = 60
  for (let left = longest; left > 0; left--) {
    for (const [i, [, info]] of infos.entries()) {
      const waves = Math.ceil(info.totalCount / info.createPerFrame)
      const age = Math.min(longest, (waves - 1) * info.createDFrame + MOMENT)
      if (age === left) new info.cls(stands[i]!, info).play()
    }
    await playOn(1)
  }
}

async function showPetals() {
  const info = gameData.particleInfoList.list.get('floower')!
  await load([info.effectId])
  new info.cls(new Sheet(1, 1), info).play()
  await playOn(200)
}

export const effectSheets = { effects: showEffects, particles: showParticles, petals: showPetals }
