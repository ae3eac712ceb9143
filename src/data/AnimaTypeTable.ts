import { AnimaInfo, DEFAULT_LAYER_ORDERS, type FrameSuffixes } from './AnimaInfo'

/**
 * An animation: an entry of the table, or a general request such as `walk`, for which each character chooses an entry.
 */
export type Anima = AnimaInfo | number

const PLAYER_LAYER_COUNT = 4
const TICKS_PER_FRAME = 8

const ATTACK_FRAME_COUNT = 28
/** The ticks for which each frame of the player's attack is shown. `TICKS_OF_HELD_ATTACK_FRAMES` has the exceptions. */
const TICKS_PER_ATTACK_FRAME = 5
const TICKS_OF_HELD_ATTACK_FRAMES: Readonly<Record<number, number>> = {
  1: 9,
  6: 8,
  7: 9,
  14: 8,
  16: 9,
  25: 8,
  26: 10,
}
/**
 * The ticks at which the three strokes of the player's attack begin. Normal attacks follow each other at this interval,
 * and each hits half a second after its stroke begins.
 */
const ATTACK_STROKE_START_TICKS = [0, 54, 108]

/** How long an attack animation lasts, in ticks. Until then no other animation can replace it. */
const ATTACK_TICKS = { player: 80, monster: 40, pet: 60 }

const DEAD_LAYER_ORDERS = [
  [2, 0, 1, 3],
  [2, 0, 1, 3],
  [1, 2, 0, 3],
  [1, 2, 0, 3],
]

/** Frames numbered from 200 face down, those from 400 face up. */
function makeSuffixesForBothFacings(frames: readonly number[]): FrameSuffixes {
  const suffixes = (facing: string) => frames.map(n => `${facing}${String(n).padStart(2, '0')}.png`)
  return [...suffixes('2'), ...suffixes('4')]
}

function makeFrameSuffixes(count: number) {
  return makeSuffixesForBothFacings(Array.from({ length: count }, (_, i) => i))
}

/** The frames of the player's attack, one for each tick. */
function attackSequence() {
  const sequence: number[] = []
  for (let frame = 0; frame < ATTACK_FRAME_COUNT; frame++) {
    const ticks = TICKS_OF_HELD_ATTACK_FRAMES[frame] ?? TICKS_PER_ATTACK_FRAME
    for (let i = 0; i < ticks; i++) sequence.push(frame)
  }
  return makeSuffixesForBothFacings(sequence)
}

/** All layers of a player have the same frames: body, weapon, mount and wings. */
function playerLayers(suffixes: FrameSuffixes) {
  return Array<FrameSuffixes>(PLAYER_LAYER_COUNT).fill(suffixes)
}

function playerAnima(id: number, frameCount: number) {
  return new AnimaInfo(id, playerLayers(makeFrameSuffixes(frameCount)), true, TICKS_PER_FRAME)
}

function creatureAnima(id: number, frameCount: number, unreplaceTime = 0) {
  return new AnimaInfo(id, [makeFrameSuffixes(frameCount)], true, TICKS_PER_FRAME, unreplaceTime)
}

/** NPCs are drawn from the front only, so both facings have the same frames. */
function npcAnima(id: number) {
  const suffixes = ['000.png', '001.png', '002.png', '003.png']
  return new AnimaInfo(id, [[...suffixes, ...suffixes]], true, TICKS_PER_FRAME)
}

/** The animations of all characters that are drawn from sprite sheets. */
export const AnimaTypeTable = {
  // General requests, which each character answers with one of its own animations. No character has one for `behit`.
  stand: 1,
  walk: 2,
  attack: 3,
  behit: 4,
  dead: 5,

  /** The ids of the animations that are attacks. */
  attackList: [3],

  playerStand1: playerAnima(6, 6),
  playerWalk1: playerAnima(2, 6),
  /** Standing on a mount. `playerWalk2` is riding. */
  playerStand2: playerAnima(8, 4),
  playerWalk2: playerAnima(7, 6),
  playerAttack: new AnimaInfo(
    3,
    playerLayers(attackSequence()),
    true,
    1,
    ATTACK_TICKS.player,
    DEFAULT_LAYER_ORDERS,
    ATTACK_STROKE_START_TICKS,
  ),
  playerDead: new AnimaInfo(
    5,
    playerLayers(makeFrameSuffixes(1)),
    true,
    TICKS_PER_FRAME,
    0,
    DEAD_LAYER_ORDERS,
  ),
  npcStand: npcAnima(20),
  monsterStand: creatureAnima(6, 4),
  monsterWalk: creatureAnima(2, 4),
  monsterAttack: creatureAnima(3, 4, ATTACK_TICKS.monster),
  monsterDead: creatureAnima(5, 1),
  petStand: creatureAnima(6, 6),
  petWalk: creatureAnima(2, 6),
  petAttack: creatureAnima(3, 6, ATTACK_TICKS.pet),

  /** True for the attack animations of players, monsters and pets, but not for the request `attack`. */
  isAttackAnima(anima: Anima | null) {
    return anima instanceof AnimaInfo && AnimaTypeTable.attackList.includes(anima.id)
  },

  /** Whether this is the request `dead`. */
  isPlayerDead(anima: Anima | null) {
    return anima === AnimaTypeTable.dead
  },

  /** Compares the entries and not their ids, because the ids are not unique. */
  isRiderAnima(anima: Anima | null) {
    return anima === AnimaTypeTable.playerWalk2 || anima === AnimaTypeTable.playerStand2
  },
}
