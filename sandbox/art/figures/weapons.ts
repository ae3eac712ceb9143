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
const grips: Readonly<Record<GodWeaponKind, readonly [scale: number, height: number]>> = {
  cudgel: [0.42, 100],
  blade: [0.33, 20],
  axe: [0.46, 62],
}

export function weaponMesh(weapon: Weapon, pose: Pose): Mesh {
  if ('light' in weapon) return heldGodWeapon(weapon.kind, weapon.light, pose)
  const mesh = new Mesh()
  const materials = {
    blade: makeMaterial(weapon.blade, weapon.kind === 'fan' ? 0.15 : 1.2, weapon.splendour * 0.12),
    metal: makeMaterial(weapon.metal, 1.2),
    jewel: makeMaterial(weapon.jewel, 1.2, 0.45),
  }
  if (weapon.kind === 'fan') drawFan(mesh, pose.hands[0], pose.fan, weapon, materials)
  else drawSword(mesh, pose.hands[0], pose.blade, weapon, materials)
  return mesh
}

function heldGodWeapon(kind: GodWeaponKind, light: string, { hands: [hand], blade }: Pose) {
  const [scale, height] = grips[kind]
  const aside = normalize(cross(blade, TOWARDS_VIEWER))
  const flat = cross(aside, blade)
  return godWeaponMesh(kind, light).deform(([x, y, z]) =>
    add(hand, multiply(add(add(multiply(aside, x), multiply(blade, y - height)), multiply(flat, z)), scale)),
  )
}

type WeaponMaterials = Readonly<Record<'blade' | 'metal' | 'jewel', Material>>

function drawSword(
  mesh: Mesh,
  hand: Vec,
  ahead: Vec,
  { splendour }: CareerWeapon,
  materials: WeaponMaterials,
) {
  const at = (along: number) => add(hand, multiply(ahead, along))
  const flat: Vec = [1, 0, 0]
  const width = 2.9 + splendour * 0.9
  const long = 50 + splendour * 6
  const grip = makeMaterial('#4a2f22', 0.2)
  mesh.sweep([at(-9), at(7)], [1.6], grip, { segments: 8, front: flat })
  mesh.ball(at(-10), 2.4, materials.metal, { segments: 10, rows: 7 })
  mesh.sweep(
    [at(6.4), at(9.4)],
    [
      [6 + splendour * 1.4, 2.2],
      [4.8 + splendour, 2],
    ],
    materials.metal,
    { segments: 10, front: flat },
  )
  mesh.ball(at(7.8), 2.3, materials.jewel, { segments: 10, rows: 7 })
  // The most splendid swords have a wavy edge, like a flame.
  const waver = (along: number) => (splendour === 2 ? 1 + Math.sin(along * 16) * 0.16 : 1)
  mesh.sweep(
    curve([at(9), at(long * 0.4), at(long * 0.7), at(long * 0.92), at(long + 8)], 4),
    [[width, 0.9], [width * 0.92, 0.8], [width * 0.9, 0.7], [width * 0.86, 0.6], 0.2],
    materials.blade,
    { segments: 8, front: flat, fold: (_, along) => waver(along) },
  )
  const groove = splendour > 0 ? materials.jewel : materials.metal
  mesh.sweep(
    [at(10), at(long * 0.82)],
    [
      [0.9, 1.2],
      [0.5, 0.9],
    ],
    groove,
    { segments: 6, front: flat },
  )
  if (splendour === 0) return
  const thread = makeMaterial('#c8382c', 0.2)
  const from = at(-12)
  const fall = curve([from, add(from, [0, -5, -1]), add(from, [0.5, -13, -2])], 3)
  mesh.sweep(fall, [0.7, 1.6, [2.2, 1.4]], thread, { segments: 7 })
}

function drawFan(mesh: Mesh, hand: Vec, ahead: Vec, { splendour }: CareerWeapon, materials: WeaponMaterials) {
  const side = normalize(cross(TOWARDS_VIEWER, ahead))
  const reach = 27 + splendour * 5
  const ribs = 14
  const at = (angle: number, radius: number, lift = 0) =>
    add(
      add(hand, multiply(TOWARDS_VIEWER, lift)),
      add(multiply(ahead, Math.cos(angle) * radius), multiply(side, Math.sin(angle) * radius)),
    )
  const angleOf = (rib: number) => ((rib / ribs) * 2 - 1) * 1.25
  const edge = (rib: number) => (splendour === 2 && rib % 2 === 0 ? 1.16 : 1)
  const rows = [0.3, 0.5, 0.72, 0.9, 1].map((part, row) =>
    Array.from({ length: ribs + 1 }, (_, rib) =>
      at(angleOf(rib), reach * part * (row > 2 ? edge(rib) : 1), rib % 2 ? 0.9 : -0.9),
    ),
  )
  mesh.surface(rows, (_, along) =>
    along < 0.25 || along > 0.8
      ? materials.metal
      : along < 0.5 && splendour > 0
        ? materials.jewel
        : materials.blade,
  )
  for (const rib of [0, ribs]) {
    mesh.sweep(
      [at(angleOf(rib), -2), at(angleOf(rib), reach * edge(rib))],
      [1.1, [1.5, 1.1]],
      materials.metal,
      { segments: 6 },
    )
  }
  for (let rib = 2; rib < ribs; rib += 3) {
    mesh.sweep([at(angleOf(rib), 1, 0.6), at(angleOf(rib), reach * 0.95, 1)], [0.55], materials.metal, {
      segments: 5,
    })
  }
  mesh.ball(at(0, 1.5, 0.5), 2, materials.jewel, { segments: 8, rows: 6 })
}
