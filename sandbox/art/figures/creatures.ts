import { seededRandom } from '../../seededRandom'
import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, multiply, turnX, turnY, type Vec } from '../solid/vector'
import { jointsOf } from './human'
import type { Pose } from './pose'

const EYE = makeMaterial('#1c1210', 0.5)
const EYE_HIGHLIGHT = makeMaterial('#ffffff', 0, 0.7)

function drawEyes(mesh: Mesh, head: Vec, apart: number, ahead: number, size: number, material = EYE) {
  for (const out of [-1, 1]) {
    const place = add(head, [out * apart, 0, ahead])
    mesh.ball(place, [size * 0.7, size, size * 0.4], material, {
      turn: [0, out * 25, 0],
      segments: 10,
      rows: 7,
    })
    if (material === EYE)
      mesh.ball(
        add(place, [-size * 0.2, size * 0.4, size * 0.35]),
        [size * 0.26, size * 0.3, size * 0.2],
        EYE_HIGHLIGHT,
        { segments: 6, rows: 4 },
      )
  }
}

/** A stalk of bamboo that has come to life. */
export function bambooMesh(pose: Pose): Mesh {
  const mesh = new Mesh()
  const { up, hips, knees, shoulders, elbows } = jointsOf(pose)
  const [green, node, pale] = [
    makeMaterial('#7cb350', 0.3),
    makeMaterial('#4f7f32', 0.2),
    makeMaterial('#c9de9a', 0.2),
  ]
  const stalk = (from: Vec, to: Vec, thick: number) => {
    mesh.sweep([from, lerp(from, to, 0.5), to], [thick, thick * 0.92, thick], green, { segments: 12 })
    mesh.ball(to, [thick * 1.22, thick * 1.1, thick * 1.22], node, { segments: 12, rows: 7 })
  }
  for (const side of [0, 1] as const) {
    stalk(hips[side], knees[side], 4.4)
    stalk(knees[side], add(pose.feet[side], [0, 4, 0]), 4)
    mesh.ball(add(pose.feet[side], [0, 2.6, 2]), [4.6, 2.8, 6.4], node, { segments: 10, rows: 6 })
    stalk(shoulders[side], elbows[side], 3.4)
    stalk(elbows[side], pose.hands[side], 3.2)
    drawLeaf(mesh, pose.hands[side], [side === 0 ? 5 : -5, -7, 5], green)
    drawLeaf(mesh, pose.hands[side], [side === 0 ? 7 : -7, 2, 5], pale)
  }
  mesh.sweep(
    [up(0, -4, 0), up(0, 12, 0), up(0, 14, 0), up(0, 34, 0)],
    [11, 10, 10, 11],
    (_, along) => (along > 0.34 && along < 0.67 ? node : green),
    { segments: 20 },
  )
  mesh.sweep([up(0, 33, 0), up(0, 37, 0)], [12.4], node, { segments: 20 })
  mesh.sweep([up(0, 36, 0), up(0, 60, 0), up(0, 61, 0)], [13, 13.4, 0.4], green, { segments: 22 })
  mesh.sweep([up(0, 58.5, 0), up(0, 62, 0)], [14.2], node, { segments: 20 })
  const head = up(0, 48, 0)
  drawEyes(mesh, head, 5, 12, 3.6)
  mesh.ball(add(head, [0, -6, 12.6]), [2.4, 1.3, 0.8], makeMaterial('#a8363a'), { segments: 8, rows: 5 })
  for (const out of [-1, 1])
    mesh.ball(add(head, [out * 8.6, -4.6, 9.8]), [2.2, 1.4, 1], makeMaterial('#f0a080'), {
      segments: 8,
      rows: 5,
    })
  for (let i = 0; i < 9; i++) {
    const angle = (i / 9) * Math.PI * 2
    const lift = 15 + (i % 3) * 6
    drawLeaf(
      mesh,
      up(0, 61, 0),
      [Math.cos(angle) * 19, lift, Math.sin(angle) * 19 - pose.trail * 0.4],
      i % 2 ? green : pale,
    )
  }
  return mesh
}

function drawLeaf(mesh: Mesh, from: Vec, reach: Vec, material: Material) {
  const tip = add(from, reach)
  const middle = add(lerp(from, tip, 0.5), [0, 4, 0])
  mesh.sweep(curve([from, middle, tip], 4), [[0.8, 0.5], [4, 0.7], 0.2], material, {
    segments: 7,
    front: [0, 1, 0.3],
  })
}

/** Colours of a stone golem. `crest` adds horns, for golems of a higher rank. */
export interface Rock {
  stone: string
  dark: string
  moss: string
  rune: string
  crest?: string
}

const GREY_ROCK: Rock = { stone: '#9a9c94', dark: '#6c716f', moss: '#7a9a4f', rune: '#62f0d8' }

/** A golem built of rocks. */
export function golemMesh(pose: Pose, look: Rock = GREY_ROCK): Mesh {
  const mesh = new Mesh()
  const random = seededRandom(7)
  const { up, hips, knees, shoulders, elbows } = jointsOf(pose)
  const [stone, dark, moss, rune] = [
    makeMaterial(look.stone),
    makeMaterial(look.dark),
    makeMaterial(look.moss),
    makeMaterial(look.rune, 0, 1),
  ]
  const rock = (place: Vec, radii: Vec, material = stone) => {
    const bumps = Array.from(
      { length: 6 },
      () => [random() * 4, random() * 4, random() * 4, 0.05 + random() * 0.08] as const,
    )
    mesh.ball(place, radii, material, {
      segments: 9,
      rows: 6,
      shape: point => {
        let grow = 1
        for (const [a, b, c, size] of bumps)
          grow +=
            Math.sin((point[0] / radii[0]) * 3 + a) *
            Math.cos((point[1] / radii[1]) * 3 + b) *
            Math.sin((point[2] / radii[2]) * 3 + c) *
            size
        return multiply(point, grow)
      },
    })
  }
  for (const side of [0, 1] as const) {
    const out = side === 0 ? 1 : -1
    rock(lerp(hips[side], knees[side], 0.5), [8, 11, 8], dark)
    rock(add(lerp(knees[side], pose.feet[side], 0.5), [out * 2, 0, 0]), [9, 11, 9])
    rock(add(pose.feet[side], [out * 2, 4, 3]), [10, 5, 12], dark)
    rock(add(shoulders[side], [out * 9, 3, 0]), [12, 11, 12])
    mesh.ball(add(shoulders[side], [out * 10, 11, 0]), [8, 4, 8], moss, { segments: 10, rows: 6 })
    rock(add(lerp(shoulders[side], elbows[side], 0.7), [out * 10, -3, 0]), [8, 11, 8], dark)
    rock(add(pose.hands[side], [out * 9, 0, 2]), [11, 13, 12])
    mesh.ball(add(pose.hands[side], [out * 9, 2, 13]), [2, 4, 1], rune, { segments: 8, rows: 5 })
  }
  rock(up(0, 2, 0), [14, 10, 12], dark)
  rock(up(0, 23, 1), [21, 20, 17])
  rock(up(0, 47, 3), [11, 10, 11])
  mesh.ball(up(-2, 56, 2), [8, 3.5, 8], moss, { segments: 10, rows: 6 })
  mesh.ball(up(0, 24, 17.4), [4.4, 6.6, 2], rune, { segments: 6, rows: 4 })
  drawEyes(mesh, up(0, 47.5, 3), 4.6, 10, 2.8, rune)
  if (look.crest) {
    const metal = makeMaterial(look.crest, 0.9)
    for (const out of [-1, 1]) {
      drawHorn(mesh, [up(out * 7, 54, 3), up(out * 15, 62, 4), up(out * 14, 74, 8)], 4.4, metal)
      drawHorn(mesh, [up(out * 20, 42, 0), up(out * 28, 50, -2), up(out * 34, 60, -6)], 5.4, metal)
    }
    mesh.ball(up(0, 56, 8), [4, 5, 3], metal, { segments: 8, rows: 6 })
  }
  return mesh
}

function drawHorn(mesh: Mesh, line: readonly Vec[], thick: number, material: Material) {
  const widths = [thick, thick * 0.8, 0.3]
  mesh.sweep(curve([...line], 4), widths, material, { segments: 10 })
}

/** The pale ghost of the cave, with long sleeves and glowing eyes. */
export function ghostMesh(pose: Pose): Mesh {
  const mesh = new Mesh()
  const { up, shoulders, elbows } = jointsOf(pose)
  const [robe, deep, skin, fire, hair] = [
    makeMaterial('#9fc8d0', 0.2, 0.18),
    makeMaterial('#34607a', 0, 0.1),
    makeMaterial('#dff2ee', 0, 0.25),
    makeMaterial('#7dfbe4', 0, 1),
    makeMaterial('#1b2733', 0.3),
  ]
  const fade = (along: number): Material => ({
    color: [0, 1, 2].map(k => robe.color[k as 0]! + (deep.color[k as 0]! - robe.color[k as 0]!) * along) as [
      number,
      number,
      number,
    ],
    shine: 0.1,
    light: 0.18,
  })
  const sway = pose.trail * 0.8
  mesh.sweep(
    curve(
      [up(0, 33, 0), up(0, 14, 0), up(0, -8, -sway * 0.5), up(3, -24, -sway), up(-5, -38, -sway * 1.8)],
      5,
    ),
    [[11, 7], [9, 7.6], [13, 11], [8, 7], 0.4],
    (_, along) => fade(along),
    { segments: 24, fold: (angle, along) => 1 + Math.sin(angle * 7 + along * 4) * 0.1 * along },
  )
  for (const side of [0, 1] as const) {
    const hand = add(pose.hands[side], [0, 10, 8])
    mesh.sweep(
      curve([shoulders[side], elbows[side], hand], 5),
      [5, [6, 7], [6, 13]],
      (_, along) => fade(along * 0.9),
      { segments: 14, front: [0, -1, 0] },
    )
    mesh.ball(add(hand, [0, 1, 3]), [2.6, 4.6, 2.6], skin, { segments: 8, rows: 6 })
    for (let i = -1; i <= 1; i++)
      mesh.sweep([add(hand, [i * 1.6, -2, 4]), add(hand, [i * 2.4, -8, 7])], [0.9, 0.2], skin, {
        segments: 5,
      })
  }
  const head = up(0, 47, 2)
  mesh.ball(head, [10.6, 12.6, 10.4], skin, { segments: 18, rows: 12 })
  drawEyes(mesh, add(head, [0, 0.6, 0]), 4.2, 9.3, 3.4, fire)
  mesh.ball(add(head, [0, -7, 8.6]), [2.6, 2.6, 1.4], EYE, { segments: 10, rows: 6 })
  mesh.dome(
    add(head, [0, 1.6, -1]),
    [11.8, 13.2, 11.8],
    angle => (Math.abs(angle) < 0.9 ? 0.36 : Math.min(0.9, 0.36 + (Math.abs(angle) - 0.9))),
    hair,
    { rows: 12 },
  )
  for (const x of [-9, -3, 4, 9]) {
    mesh.sweep(
      curve(
        [
          add(head, [x, 2, -8]),
          add(head, [x * 1.2, -20, -10 - sway * 0.5]),
          add(head, [x * 1.4, -38, -9 - sway * 1.4]),
        ],
        4,
      ),
      [[4, 2.5], [3.4, 2], 0.3],
      hair,
      { segments: 8 },
    )
  }
  const flame = up(-19, 56, 4)
  mesh.sweep(
    curve(
      [
        add(flame, [0, -5, 0]),
        flame,
        add(flame, [1 + pose.wings, 7, -2]),
        add(flame, [-1 - pose.wings, 14, -3]),
      ],
      4,
    ),
    [1, 4.6, 2.6, 0.2],
    fire,
    { segments: 10 },
  )
  return mesh
}

/**
 * A young dragon that swims through the air. `progress` is the moment in the cycle of its movement, from 0 to 1.
 * `lunge` is how far it strikes, from 0 to 1.
 */
export function dragonMesh(progress: number, lunge: number): Mesh {
  const mesh = new Mesh()
  const [scales, belly, mane, horn] = [
    makeMaterial('#3f8fd8', 0.5),
    makeMaterial('#f2e2b0', 0.2),
    makeMaterial('#ffb64a', 0.2),
    makeMaterial('#ecd9a8', 0.7),
  ]
  const phase = progress * Math.PI * 2
  const spine = curve(
    Array.from({ length: 9 }, (_, i): Vec => {
      const along = i / 8
      return [
        Math.sin(phase + along * 5) * 7 * (1 - along * 0.4),
        24 + along * 26 + Math.cos(phase + along * 6) * 5 + Math.sin(along * 3.1) * 7,
        -34 + along * 56 + lunge * 12 * along,
      ]
    }),
    4,
  )
  mesh.sweep(
    spine,
    [0.6, 4, [6.4, 6.6], [7.4, 7.8], [6.6, 7], [5.6, 6]],
    around => (Math.abs(around - 0.5) < 0.15 ? belly : scales),
    { segments: 16, front: [0, 1, 0] },
  )
  spine.forEach((place, i) => {
    if (i < 3 || i % 3 || i > spine.length - 3) return
    mesh.sweep([add(place, [0, 4, 1]), add(place, [0, 12, -5])], [[1.4, 2.8], 0.2], mane, {
      segments: 6,
      front: [0, 0, 1],
    })
  })
  for (const index of [10, 24]) {
    for (const out of [-1, 1]) {
      const from = spine[index]!
      const foot = add(from, [out * 8, -12 + Math.sin(phase + index) * 2, 5 + lunge * 6])
      mesh.sweep(curve([from, add(from, [out * 7, -4, -1]), foot], 3), [3.4, 2.6, 2], scales, { segments: 8 })
      mesh.ball(foot, [2.9, 2, 3.9], mane, { segments: 8, rows: 5 })
    }
  }
  const head = add(spine.at(-1)!, [0, 5, 5])
  mesh.ball(head, [9.4, 8.6, 9.4], scales, { segments: 16, rows: 11 })
  mesh.ball(add(head, [0, -2.2, 8]), [5.6, 4.2, 6], belly, { segments: 12, rows: 8 })
  drawEyes(mesh, add(head, [0, 2, 0]), 5.2, 6.8, 3.4)
  for (const out of [-1, 1]) {
    mesh.ball(add(head, [out * 2, -0.6, 13.4]), [0.9, 0.8, 0.6], EYE, { segments: 6, rows: 4 })
    mesh.sweep(
      curve([add(head, [out * 4, 6, -2]), add(head, [out * 6.4, 13, -5]), add(head, [out * 6, 18, -10])], 3),
      [1.6, 1.2, 0.2],
      horn,
      { segments: 7 },
    )
    mesh.sweep(
      curve(
        [
          add(head, [out * 4, -2.6, 11]),
          add(head, [out * 11, -1, 13]),
          add(head, [out * 15, 5 + Math.sin(phase) * 2, 9]),
        ],
        4,
      ),
      [0.7, 0.5, 0.2],
      mane,
      { segments: 5 },
    )
    mesh.sweep(
      curve([add(head, [out * 7, 0, -4]), add(head, [out * 11, -1, -11]), add(head, [out * 10, 3, -17])], 3),
      [[3, 2], [2.6, 1.6], 0.2],
      mane,
      { segments: 7 },
    )
  }
  return mesh
}

/** A bird of fire. */
export function sparrowMesh(progress: number, lunge: number): Mesh {
  const mesh = new Mesh()
  const [red, gold, pale, beak] = [
    makeMaterial('#e8502e', 0.2, 0.15),
    makeMaterial('#ffbe3a', 0.2, 0.35),
    makeMaterial('#ffe9c0', 0.1, 0.1),
    makeMaterial('#5a3320', 0.5),
  ]
  const phase = progress * Math.PI * 2
  const beat = Math.sin(phase)
  const body: Vec = [0, 36 + Math.cos(phase) * 3, lunge * 14]
  const at = (x: number, y: number, z: number): Vec => add(body, turnX([x, y, z], 12 + lunge * 22))
  mesh.ball(
    body,
    [10.4, 11, 13],
    around => (Math.abs(around > 0.5 ? around - 1 : around) < 0.18 ? pale : red),
    { turn: [-14, 0, 0], segments: 20, rows: 12 },
  )
  const head = at(0, 13, 9)
  mesh.ball(head, [8.6, 8.4, 8.6], red, { segments: 16, rows: 11 })
  mesh.sweep([add(head, [0, -1, 7]), add(head, [0, -2.6, 14])], [[2.6, 2.2], 0.2], beak, { segments: 8 })
  drawEyes(mesh, add(head, [0, 1.4, 0]), 4.8, 6.2, 2.9)
  for (const [x, y] of [
    [-3, 10],
    [0, 14],
    [3, 10],
  ] as const) {
    drawLeaf(mesh, add(head, [x, 6, -2]), [x, y, -6], gold)
  }
  for (const out of [-1, 1]) {
    for (let i = 0; i < 7; i++) {
      const spread = i / 6
      const reach = turnY([out * (26 - spread * 9), 6 + beat * 17 * (1 - spread * 0.4), -5 - spread * 20], 0)
      drawLeaf(mesh, at(out * 7, 4, 3 - spread * 8), reach, i % 2 ? red : gold)
    }
  }
  for (let i = -2; i <= 2; i++)
    drawLeaf(mesh, at(i * 1.5, -1, -11), [i * 6, 7 - beat * 5, -25], i % 2 ? red : gold)
  return mesh
}
