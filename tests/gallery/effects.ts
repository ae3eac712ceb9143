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
/** Everything fits into its cell at this scale. */
const SCALE = 0.42
/** Frames until every atlas is there. */
const LOADING = 90
/** Frames to the middle of what is played once. */
const MOMENT = 13
/** The most frames that an effect of many particles gets before its picture. */
const LONGEST = 60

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

type ParticleRow = [key: number | string, info: ParticleInfo]

/** Those that fly or run towards somebody need a long way. */
const isAimed = ([, { cls, setDegree }]: ParticleRow) =>
  setDegree || cls === ParticleEffect2 || cls === ParticleEffect5
const trail = [
  { x: 0, y: 0 },
  { x: 600, y: 200 },
  { x: 1200, y: -100 },
]

/** Each with its last particles in the middle of what they do. */
async function showParticles(
  choose: (row: ParticleRow) => boolean,
  columns: number,
  scale: number,
  left = 0,
) {
  const rows = [...gameData.particleInfoList.list].filter(row => row[1].isScene && choose(row))
  await load(rows.flatMap(([, info]) => [info.effectId, info.effectId2]))
  const keys = rows.map(([key]) => key)
  const stands = makeStands(keys, columns, scale)
  for (const stand of stands) stand.x -= left
  for (let time = LONGEST; time > 0; time--) {
    for (const [i, [, info]] of rows.entries()) {
      const waves = Math.ceil(info.totalCount / info.createPerFrame)
      if (Math.min(LONGEST, (waves - 1) * info.createDFrame + MOMENT) !== time) continue
      const effect = new info.cls(stands[i]!, info)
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
