import type { Node } from '../../engine/Node'
import { BatchParticleEffect } from './BatchParticleEffect'
import { ParticleEffect1 } from './ParticleEffect1'
import { ParticleEffect2 } from './ParticleEffect2'
import { ParticleEffect3 } from './ParticleEffect3'
import { ParticleEffect4 } from './ParticleEffect4'
import { ParticleEffect5 } from './ParticleEffect5'
import { ParticleEffect9011 } from './ParticleEffect9011'
import { ParticleEffect9012 } from './ParticleEffect9012'
import { ParticleEffect9013 } from './ParticleEffect9013'
import { ParticleEffect9014 } from './ParticleEffect9014'
import { ParticleEffect9021 } from './ParticleEffect9021'
import { ParticleEffect9022 } from './ParticleEffect9022'
import { ParticleEffect9023 } from './ParticleEffect9023'
import { ParticleEffect9024 } from './ParticleEffect9024'
import { ParticleEffect9031 } from './ParticleEffect9031'
import { ParticleEffect9032 } from './ParticleEffect9032'
import { ParticleEffect9034 } from './ParticleEffect9034'
import { ParticleEffect9041 } from './ParticleEffect9041'
import { ParticleEffect9042 } from './ParticleEffect9042'
import { ParticleEffect9044 } from './ParticleEffect9044'
import { ParticleEffect9053 } from './ParticleEffect9053'
import { ParticleEffect9999 } from './ParticleEffect9999'
import { ParticleFloower } from './ParticleFloower'

/** Says how a particle effect creates its particles. */
export class ParticleInfo {
  effectId = 0
  // For subclasses that show different effects
  effectId2 = 0
  effectId3 = 0
  /** Ticks after which the effect ends. Pauses do not count. */
  life = 0
  totalCount = 0
  /** Particles in each wave. */
  createPerFrame = 0
  /** Ticks between two waves. */
  createDFrame = 1
  /** Whether the effect is told the direction from the attacker to the target. */
  setDegree = false
  /** Whether the whole effect is rotated to the direction from the attacker to the target. */
  setRotate = false
  /** Whether positions are map coordinates, with y downwards. */
  isScene = true
  cls: new (container: Node, info: ParticleInfo) => BatchParticleEffect = BatchParticleEffect
}

// Values for the last column of `rows`
const aimed = { setDegree: true }
const turnedToTarget = { setRotate: true }
const onScreen = { isScene: false }

type Row = readonly [
  key: number | string,
  cls: ParticleInfo['cls'],
  effectIds: readonly number[],
  life: number,
  totalCount: number,
  createPerFrame: number,
  createDFrame: number,
  flags?: Partial<ParticleInfo>,
]

// biome-ignore format: a table
const rows: readonly Row[] = [
  // key, class, effects, life in ticks, particles in all, particles per wave, ticks between waves
  [9001, ParticleEffect1, [1057], 600, 20, 4, 12],
  [9002, ParticleEffect2, [1057], 600, 18, 3, 12],
  [9003, ParticleEffect3, [8003], 150, 25, 1, 4, aimed],
  [9004, ParticleEffect4, [4002, 4003], 600, 10, 9, 6],
  [9005, ParticleEffect5, [1119], 600, 1000, 1, 1],
  [9011, ParticleEffect9011, [5001], 40, 2, 1, 16, turnedToTarget],
  [9012, ParticleEffect9012, [5004], 100, 11, 1, 4],
  [9013, ParticleEffect9013, [5002], 65, 8, 1, 4, aimed],
  [9014, ParticleEffect9014, [5003], 100, 3, 1, 20],
  [9021, ParticleEffect9021, [4001], 40, 1, 1, 1, turnedToTarget],
  [9022, ParticleEffect9022, [4002], 65, 6, 1, 4, aimed],
  [9023, ParticleEffect9023, [4004], 100, 16, 1, 4],
  [9024, ParticleEffect9024, [4004], 80, 4, 1, 11],
  [9051, BatchParticleEffect, [6001], 40, 1, 1, 1],
  [9052, ParticleEffect9022, [6002], 80, 8, 1, 4, aimed],
  [9053, ParticleEffect9053, [6003], 40, 1, 1, 1],
  [9054, ParticleEffect9012, [6004], 100, 11, 1, 4],
  [9041, ParticleEffect9041, [7001], 40, 1, 1, 1, turnedToTarget],
  [9042, ParticleEffect9042, [7002], 65, 8, 1, 4, aimed],
  [9043, BatchParticleEffect, [7003], 65, 1, 1, 4],
  [9044, ParticleEffect9044, [7004], 65, 8, 8, 4],
  [9031, ParticleEffect9031, [8001], 90, 1, 1, 1],
  [9032, ParticleEffect9032, [8002], 150, 25, 1, 4, aimed],
  [9033, BatchParticleEffect, [8003], 40, 1, 1, 1],
  [9034, ParticleEffect9034, [8004], 200, 80, 5, 1],
  ['floower', ParticleFloower, [125, 126, 127], 400, 200, 15, 10, onScreen],
  ['floower2', ParticleFloower, [128, 129, 130], 400, 200, 15, 10, onScreen],
  [9310, ParticleEffect9999, [30], 120, 1, 1, 1, aimed],
  [9311, ParticleEffect9999, [32], 120, 1, 1, 1, aimed],
  [9312, ParticleEffect9999, [34], 120, 1, 1, 1, aimed],
  [9999, ParticleEffect9999, [60005], 40, 1, 1, 1, aimed],
]

/** All particle effects. Those of skills have numbers, those that cover the screen have names. */
export class ParticleInfoList {
  readonly list: ReadonlyMap<number | string, ParticleInfo> = new Map(
    rows.map(row => [row[0], makeInfo(row)]),
  )
}

function makeInfo([, cls, effectIds, life, totalCount, createPerFrame, createDFrame, flags]: Row) {
  const [effectId = 0, effectId2 = 0, effectId3 = 0] = effectIds
  const plan = { effectId, effectId2, effectId3, life, totalCount, createPerFrame, createDFrame }
  return Object.assign(new ParticleInfo(), plan, { cls }, flags)
}
