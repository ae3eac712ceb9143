import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, cross, curve, multiply, normalize, type Vec } from '../solid/vector'
import { type GodWeaponKind, godWeaponMesh } from './godWeapons'
import type { Pose } from './pose'

export type Weapon = CareerWeapon | { kind: GodWeaponKind; light: string }

/** A player's sword or fan. The higher its splendour, the larger it is and the more it glows. */
interface CareerWeapon {
  kind: 'sword' | 'fan'
  blade: string
  metal: string
  jewel: string
  splendour: 0 | 1 | 2
}

/** Flat weapons turn their face in this direction, so that they can be seen from the front and from behind. */
const TOWARDS_VIEWER: Vec = normalize([-0.6, 0.2, 0.77])

/** How large a god weapon is in the hand, and the height at which it is held. */
const grips: Readonly<Record<GodWeaponKind, { scale: number; height: number }>> = {
  cudgel: { scale: 0.42, height: 100 },
  blade: { scale: 0.33, height: 20 },
  axe: { scale: 0.46, height: 62 },
}

export function weaponMesh(weapon: Weapon, pose: Pose): Mesh {
  if ('light' in weapon) return heldGodWeapon(weapon.kind, weapon.light, pose)
  return weapon.kind === 'fan' ? fanMesh(weapon, pose) : swordMesh(weapon, pose)
}

/** Moves an upright god weapon into the hand, and turns it like a blade. */
function heldGodWeapon(kind: GodWeaponKind, light: string, { hands: [hand], blade }: Pose) {
  const { scale, height } = grips[kind]
  const aside = normalize(cross(blade, TOWARDS_VIEWER))
  const face = cross(aside, blade)
  return godWeaponMesh(kind, light).deform(([x, y, z]) => {
    const inHand = add(add(multiply(aside, x), multiply(blade, y - height)), multiply(face, z))
    return add(hand, multiply(inHand, scale))
  })
}

const metalOf = ({ metal }: CareerWeapon) => makeMaterial(metal, 1.2)
const jewelOf = ({ jewel }: CareerWeapon) => makeMaterial(jewel, 1.2, 0.45)

/** The flat side of a sword faces sideways. */
const SWORD_FACE: Vec = [1, 0, 0]

function swordMesh(sword: CareerWeapon, { hands: [hand], blade }: Pose) {
  const mesh = new Mesh()
  const at = (distance: number) => add(hand, multiply(blade, distance))
  addHilt(mesh, sword, at)
  addBlade(mesh, sword, at)
  if (sword.splendour > 0) addTassel(mesh, at(-12))
  return mesh
}

/** Returns the point of the sword at a distance from the hand. */
type AlongSword = (distance: number) => Vec

function addHilt(mesh: Mesh, sword: CareerWeapon, at: AlongSword) {
  const { splendour } = sword
  const metal = metalOf(sword)
  const grip = makeMaterial('#4a2f22', 0.2)
  mesh.addTube([at(-9), at(7)], [1.6], grip, { segments: 8, front: SWORD_FACE })
  const pommel = at(-10)
  mesh.addBall(pommel, 2.4, metal, { segments: 10, rows: 7 })
  const guard = [at(6.4), at(9.4)]
  const guardRadii = [
    [6 + splendour * 1.4, 2.2],
    [4.8 + splendour, 2],
  ] as const
  mesh.addTube(guard, guardRadii, metal, { segments: 10, front: SWORD_FACE })
  mesh.addBall(at(7.8), 2.3, jewelOf(sword), { segments: 10, rows: 7 })
}

function addBlade(mesh: Mesh, sword: CareerWeapon, at: AlongSword) {
  const { splendour } = sword
  const half = 2.9 + splendour * 0.9
  const length = 50 + splendour * 6
  const steel = makeMaterial(sword.blade, 1.2, splendour * 0.12)
  // The most splendid swords have a wavy edge, like a flame.
  const isWavy = splendour === 2
  const fold = (_angle: number, along: number) => (isWavy ? 1 + Math.sin(along * 16) * 0.16 : 1)
  mesh.addTube(
    curve([at(9), at(length * 0.4), at(length * 0.7), at(length * 0.92), at(length + 8)], 4),
    [[half, 0.9], [half * 0.92, 0.8], [half * 0.9, 0.7], [half * 0.86, 0.6], 0.2],
    steel,
    { segments: 8, front: SWORD_FACE, fold },
  )
  addGroove(mesh, sword, [at(10), at(length * 0.82)])
}

/** The groove along a blade. That of a splendid sword glows like its jewel. */
function addGroove(mesh: Mesh, sword: CareerWeapon, line: readonly Vec[]) {
  const material = sword.splendour > 0 ? jewelOf(sword) : metalOf(sword)
  const radii = [
    [0.9, 1.2],
    [0.5, 0.9],
  ] as const
  mesh.addTube(line, radii, material, { segments: 6, front: SWORD_FACE })
}

/** A red tassel that hangs from the pommel. */
function addTassel(mesh: Mesh, top: Vec) {
  const thread = makeMaterial('#c8382c', 0.2)
  const line = curve([top, add(top, [0, -5, -1]), add(top, [0.5, -13, -2])], 3)
  mesh.addTube(line, [0.7, 1.6, [2.2, 1.4]], thread, { segments: 7 })
}

/** The ribs of a fan are numbered from 0 at one edge to this number at the other. */
const LAST_RIB = 14

/** An open fan with ribs of metal. It faces the viewer. */
function fanMesh(fan: CareerWeapon, { hands: [hand], fan: ahead }: Pose) {
  const mesh = new Mesh()
  const { splendour } = fan
  const metal = metalOf(fan)
  const length = 27 + splendour * 5
  const aside = normalize(cross(TOWARDS_VIEWER, ahead))
  /** A place on a rib, at a distance from the hand. `lift` moves it towards the viewer. */
  const onRib = (rib: number, distance: number, lift = 0) => {
    const angle = ((rib / LAST_RIB) * 2 - 1) * 1.25
    const forward = multiply(ahead, Math.cos(angle) * distance)
    const sideways = multiply(aside, Math.sin(angle) * distance)
    return add(add(hand, multiply(TOWARDS_VIEWER, lift)), add(forward, sideways))
  }
  // Every other rib of the most splendid fans sticks out.
  const lengthOf = (rib: number) => (splendour === 2 && rib % 2 === 0 ? 1.16 : 1)
  mesh.addSurface(fanRows(onRib, length, lengthOf), fanPattern(fan))
  for (const rib of [0, LAST_RIB]) {
    const outerRib = [onRib(rib, -2), onRib(rib, length * lengthOf(rib))]
    mesh.addTube(outerRib, [1.1, [1.5, 1.1]], metal, { segments: 6 })
  }
  for (let rib = 2; rib < LAST_RIB; rib += 3) {
    const innerRib = [onRib(rib, 1, 0.6), onRib(rib, length * 0.95, 1)]
    mesh.addTube(innerRib, [0.55], metal, { segments: 5 })
  }
  mesh.addBall(onRib(LAST_RIB / 2, 1.5, 0.5), 2, jewelOf(fan), { segments: 8, rows: 6 })
  return mesh
}

type PlaceOnRib = (rib: number, distance: number, lift?: number) => Vec

/** The folded paper between the ribs, from the hand to the edge. */
const fanRows = (onRib: PlaceOnRib, length: number, lengthOf: (rib: number) => number) =>
  [0.3, 0.5, 0.72, 0.9, 1].map(fraction =>
    Array.from({ length: LAST_RIB + 1 }, (_, rib) => {
      const isOuterPart = fraction > 0.8
      const fold = rib % 2 ? 0.9 : -0.9
      return onRib(rib, length * fraction * (isOuterPart ? lengthOf(rib) : 1), fold)
    }),
  )

/** Metal at both ends, and a band in the colour of the jewel. */
function fanPattern(fan: CareerWeapon) {
  const paper = makeMaterial(fan.blade, 0.15, fan.splendour * 0.12)
  const metal = metalOf(fan)
  const band = fan.splendour > 0 ? jewelOf(fan) : paper
  return (_around: number, along: number): Material => {
    if (along < 0.25 || along > 0.8) return metal
    return along < 0.5 ? band : paper
  }
}
