import { AnimaInfo, type FrameSuffixes } from './AnimaInfo'

/** An action as game code asks for it: a request such as `walk`, or an entry of the table itself. */
export type Anima = AnimaInfo | number

const PLAYER_LAYERS = 4
const TICKS_PER_FRAME = 8

/** How long each of the 28 pictures of a player's blow is held: it lingers where the weapon lands. */
const ATTACK_TICKS: Record<number, number> = { 1: 9, 6: 8, 7: 9, 14: 8, 16: 9, 25: 8, 26: 10 }
const ATTACK_PICTURES = 28
/** Three strokes, each of which lands half a second after its beginning. */
const ATTACK_STROKES = [0, 54, 108]

const FALLEN_ORDERS = [
  [2, 0, 1, 3],
  [2, 0, 1, 3],
  [1, 2, 0, 3],
  [1, 2, 0, 3],
]

/** Pictures from 200 on face down, those from 400 on face up. */
function bothDirections(pictures: readonly number[]): FrameSuffixes {
  const suffixes = (facing: string) => pictures.map(n => `${facing}${String(n).padStart(2, '0')}.png`)
  return [...suffixes('2'), ...suffixes('4')]
}

function firstPictures(count: number) {
  return bothDirections(Array.from({ length: count }, (_, i) => i))
}

function attackSequence() {
  const ticksOf = (picture: number) => ATTACK_TICKS[picture] ?? 5
  const pictures = Array.from({ length: ATTACK_PICTURES }, (_, i) => i)
  return bothDirections(pictures.flatMap(picture => Array<number>(ticksOf(picture)).fill(picture)))
}

function playerLayers(suffixes: FrameSuffixes) {
  return Array<FrameSuffixes>(PLAYER_LAYERS).fill(suffixes)
}

function playerAnima(id: number, pictureCount: number) {
  return new AnimaInfo(id, playerLayers(firstPictures(pictureCount)), true, TICKS_PER_FRAME)
}

function creatureAnima(id: number, pictureCount: number, unreplaceTime = 0) {
  return new AnimaInfo(id, [firstPictures(pictureCount)], true, TICKS_PER_FRAME, unreplaceTime)
}

/** An NPC never turns its back. */
function npcAnima(id: number) {
  const suffixes = ['000.png', '001.png', '002.png', '003.png']
  return new AnimaInfo(id, [[...suffixes, ...suffixes]], true, TICKS_PER_FRAME)
}

/** The actions of all sprite-sheet figures, and the requests that a figure answers with one of them. */
export const AnimaTypeTable = {
  stand: 1,
  walk: 2,
  attack: 3,
  behit: 4,
  dead: 5,

  attackList: [3],

  playerStand1: playerAnima(6, 6),
  playerWalk1: playerAnima(2, 6),
  /** On a mount, as `playerWalk2`. */
  playerStand2: playerAnima(8, 4),
  playerWalk2: playerAnima(7, 6),
  playerAttack: new AnimaInfo(3, playerLayers(attackSequence()), true, 1, 80, undefined, ATTACK_STROKES),
  playerDead: new AnimaInfo(5, playerLayers(firstPictures(1)), true, TICKS_PER_FRAME, 0, FALLEN_ORDERS),
  npcStand: npcAnima(20),
  monsterStand: creatureAnima(6, 4),
  monsterWalk: creatureAnima(2, 4),
  monsterAttack: creatureAnima(3, 4, 40),
  monsterDead: creatureAnima(5, 1),
  petStand: creatureAnima(6, 6),
  petWalk: creatureAnima(2, 6),
  petAttack: creatureAnima(3, 6, 60),

  /** Monsters' and pets' attacks count too. */
  isAttackAnima(anima: Anima | null) {
    return anima instanceof AnimaInfo && AnimaTypeTable.attackList.includes(anima.id)
  },

  isPlayerDead(anima: Anima | null) {
    return anima === AnimaTypeTable.dead
  },

  /** The entries themselves: other figures use the same ids for something else. */
  isRiderAnima(anima: Anima | null) {
    return anima === AnimaTypeTable.playerWalk2 || anima === AnimaTypeTable.playerStand2
  },
}
