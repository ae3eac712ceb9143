import { effectRows } from '../../sandbox/content/templates/world/effects'
import { facade, gameData } from '../../src/core/roots'
import { ColorType } from '../../src/data/ColorType'
import { Label } from '../../src/engine/Label'
import { Node } from '../../src/engine/Node'
import { ParticleEffect2 } from '../../src/render/particles/ParticleEffect2'
import { ParticleEffect5 } from '../../src/render/particles/ParticleEffect5'
import type { ParticleInfo } from '../../src/render/particles/ParticleInfoList'
import { playOn, Sheet } from './Sheet'

const COLUMNS = 12
/** At this scale each effect fits into its cell. */
const SCALE = 0.42
/** Frames until all atlases are loaded. */
const LOADING_FRAMES = 90
/** Frames to the middle of an effect that plays once. */
const FRAMES_TO_MIDDLE = 13
/** The longest time that an effect of many particles gets before the picture, in frames. */
const MAX_FRAMES = 60

/** Makes a place for each effect, with its name below. */
function addEffectPlaces(names: readonly (number | string)[], columns: number, scale: number) {
  const sheet = new Sheet(columns, Math.ceil(names.length / columns))
  return names.map((name, i) => {
    const { x, y } = sheet.getPlace(i % columns, Math.floor(i / columns))
    const place = new Node()
    place.setPosition(x, y + sheet.cellHeight * 0.3)
    place.setScale(scale)
    sheet.addChild(place)
    const label = new Label(String(name), 12)
    label.color = ColorType.white
    label.setPosition(x, y - sheet.cellHeight * 0.1)
    sheet.addChild(label, 1)
    return place
  })
}

/** Loads all pictures first, so that the effects begin together. */
async function load(ids: readonly number[]) {
  const holder = {}
  for (const id of ids) {
    const effect = gameData.allTemplates.effectTemplateList.getEffect(id)
    if (effect) facade.resourceManager.loadPlist(effect.getLoadPath(), null, holder)
  }
  await playOn(LOADING_FRAMES)
}

async function showEffects() {
  // Reversed, so that the tall effects at the beginning of the table stand below small ones, which leave them room.
  const ids = effectRows.map(row => row.id).reverse()
  await load(ids)
  const places = addEffectPlaces(ids, COLUMNS, SCALE)
  for (const [i, id] of ids.entries()) facade.effectManager.setEffect(id, false, null, places[i])
  await playOn(FRAMES_TO_MIDDLE)
}

type ParticleRow = [key: number | string, info: ParticleInfo]

/** Effects that fly or run to a target. They need larger places on the sheet. */
const isAimed = ([, { cls, setDegree }]: ParticleRow) =>
  setDegree || cls === ParticleEffect2 || cls === ParticleEffect5
/** The path of effects that leave a trail. */
const trail = [
  { x: 0, y: 0 },
  { x: 600, y: 200 },
  { x: 1200, y: -100 },
]

/** Shows effects of many particles. Each starts early enough for its last particles to be half done in the picture. */
async function showParticles(
  choose: (row: ParticleRow) => boolean,
  columns: number,
  scale: number,
  left = 0,
) {
  const rows = [...gameData.particleInfoList.list].filter(row => row[1].isScene && choose(row))
  await load(rows.flatMap(([, info]) => [info.effectId, info.effectId2]))
  const keys = rows.map(([key]) => key)
  const places = addEffectPlaces(keys, columns, scale)
  for (const place of places) place.x -= left
  for (let framesLeft = MAX_FRAMES; framesLeft > 0; framesLeft--) {
    for (const [i, [, info]] of rows.entries()) {
      const waves = Math.ceil(info.totalCount / info.createPerFrame)
      if (Math.min(MAX_FRAMES, (waves - 1) * info.createDFrame + FRAMES_TO_MIDDLE) !== framesLeft) continue
      const effect = new info.cls(places[i]!, info)
      if (effect instanceof ParticleEffect5) effect.setPoints(trail)
      effect.play()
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

export const effectSheets = {
  effects: showEffects,
  particles: () => showParticles(row => !isAimed(row), 6, 0.25),
  missiles: () => showParticles(isAimed, 3, 0.3, 160),
  petals: showPetals,
}
