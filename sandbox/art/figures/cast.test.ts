import { readFileSync } from 'node:fs'
import { beforeAll, expect, test } from 'vitest'
import type { AnimaInfo } from '../../../src/data/AnimaInfo'
import { AnimaTypeTable as actions } from '../../../src/data/AnimaTypeTable'
import type { FrameData } from '../../../src/engine/Frame'
import { needContent } from '../../../tests/support/needContent'
import { figurePictures } from '../../content/ids'
import { figureRows } from '../../content/templates/world/figures'
import { cast, type FigureLook } from './cast'

beforeAll(needContent)

const folders: Record<FigureLook['layer'], string> = {
  body: 'player',
  weapon: 'player',
  mount: 'player',
  wings: 'player',
  monster: 'monster',
  pet: 'monster',
  npc: 'npc',
}

const { playerStand1, playerWalk1, playerStand2, playerWalk2, playerAttack, playerDead } = actions
const onFoot = [playerStand1, playerWalk1, playerAttack, playerDead]
const riding = [playerStand2, playerWalk2]

const played: Record<FigureLook['layer'], AnimaInfo[]> = {
  body: [...onFoot, ...riding],
  wings: [...onFoot, ...riding],
  weapon: onFoot,
  mount: riding,
  monster: [actions.monsterStand, actions.monsterWalk, actions.monsterAttack, actions.monsterDead],
  pet: [actions.petStand, actions.petWalk, actions.petAttack],
  npc: [actions.npcStand],
}

const names = Object.keys(cast) as (keyof typeof cast)[]

function frameList(name: keyof typeof cast): Record<string, FrameData> {
  const path = `public/res/imgs/${folders[cast[name].layer]}/${figurePictures[name]}.plist`
  return JSON.parse(readFileSync(path, 'utf8'))
}

function prefix(name: keyof typeof cast, action: number) {
  const { layer } = cast[name]
  if (layer === 'npc') return `3_${figurePictures[name]}_`
  return `${folders[layer] === 'player' ? 1 : 8}_${figurePictures[name]}_${action}_`
}

test.each(names)('%s has every frame that the client plays', name => {
  const list = frameList(name)
  const asked = played[cast[name].layer].flatMap(({ id, frames }) =>
    frames[0]!.map(suffix => prefix(name, id) + suffix),
  )
  expect(asked.filter(frame => !list[frame])).toEqual([])
})

/** How far the lowest visible pixel of a frame lies below the middle of the untrimmed picture. */
function lowest({ rect, offset, originalSize }: FrameData) {
  return (offset?.y ?? 0) + rect.height - (originalSize ?? rect).height / 2
}

test.each(names.filter(name => cast[name].layer === 'body'))(
  '%s keeps its feet in place while standing',
  name => {
    const list = frameList(name)
    for (const facing of [200, 400]) {
      const feet = Array.from({ length: 6 }, (_, n) => lowest(list[`${prefix(name, 6)}${facing + n}.png`]!))
      expect(Math.max(...feet) - Math.min(...feet)).toBeLessThanOrEqual(1)
      // The feet stand 20 pixels below the middle; the toes reach a little lower.
      expect(feet[0]).toBeGreaterThan(18)
      expect(feet[0]).toBeLessThan(30)
    }
  },
)

test.each(names.filter(name => cast[name].layer === 'monster' && 'beast' in cast[name]))(
  '%s reacts to taps from head to tail',
  name => {
    const list = frameList(name)
    const standing = actions.monsterStand.frames
      .flat()
      .map(suffix => list[prefix(name, actions.monsterStand.id) + suffix]!)
    const ends = standing.flatMap(({ rect, offset, originalSize }) => {
      const left = offset!.x - originalSize!.width / 2
      return [-left, left + rect.width]
    })
    const { _pwidth } = figureRows.find(({ id }) => id === figurePictures[name])!
    expect(Math.max(...ends)).toBeLessThanOrEqual(_pwidth / 2)
  },
)
