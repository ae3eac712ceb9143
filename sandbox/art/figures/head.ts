import { type Material, type Mesh, makeMaterial, type Radius } from '../solid/Mesh'
import { add, curve, turnX, type Vec } from '../solid/vector'
import type { Joints, Outfit } from './human'
import { GOLD, INK, JEWEL, SKIN, WHITE } from './materials'
import type { Pose } from './pose'

/** Half the height of the eyes, the slope of the brows in degrees, and half the width of the mouth. */
const faces = {
  calm: { eyes: 2.8, brows: 10, mouth: 1.7, iris: '#9a6a3c' },
  keen: { eyes: 2.1, brows: 22, mouth: 1.4, iris: '#4f9a6a' },
  merry: { eyes: 3.1, brows: -4, mouth: 2.5, iris: '#5a7fc0' },
  gentle: { eyes: 2.7, brows: 17, mouth: 1.9, iris: '#8a62c8' },
}

const WILD_STRANDS = [
  [-7.6, 3.4, 2.3],
  [-3.6, 5.6, 2.1],
  [5.4, 5, 2.3],
] as const
const PARTED_STRANDS = [
  [-8.6, 3.2, 2.6],
  [-5.4, 7, 2.4],
  [5.4, 7, 2.4],
  [8.6, 3.2, 2.6],
] as const

/** Converts a place in the head's own space into one of the mesh. */
type Place = (x: number, y: number, z: number) => Vec

/** The face, the hair, and what is worn on the head. */
export function drawHead(mesh: Mesh, outfit: Outfit, pose: Pose, { head, up }: Joints) {
  const skin = makeMaterial(outfit.skin ?? SKIN, 0, 0.42)
  const hair = makeMaterial(outfit.hair, 0.35)
  const at = (x: number, y: number, z: number): Vec => add(head, turnX([x, y, z], pose.lean * 0.25))
  if (outfit.head === 'bull') return drawBullHead(mesh, skin, at)
  mesh.ball(head, [11.2, 12.4, 11], skin, {
    segments: 22,
    rows: 16,
    // Women have a finer chin.
    shape: ([x, y, z]) => [
      x * (y < 0 ? 1 + y * (outfit.woman ? 0.038 : 0.026) : 1),
      y,
      z * (y < 0 ? 1 + y * 0.012 : 1),
    ],
  })
  drawFace(mesh, outfit, at)
  for (const side of [-1, 1]) {
    mesh.ball(at(side * 11, -1, -0.5), [1.6, 2.8, 2.2], skin, { segments: 8, rows: 6 })
  }

  if (outfit.head !== 'bald') {
    // The hairline runs above the brow and down behind the ears.
    const line = (angle: number) => {
      const side = Math.abs(angle)
      if (side < 1.15) return 0.31 + (side / 1.15) ** 2 * 0.1
      return Math.min(0.86, 0.41 + (side - 1.15) * 0.75)
    }
    mesh.dome(at(0, 1.4, -0.7), [12.1, 13, 12.3], line, hair, { segments: 36, rows: 12 })
    drawHair(mesh, outfit, pose, hair, at, up)
  }
  headgear[outfit.head ?? 'pin']?.(mesh, at, outfit, hair)
  if (outfit.beard) {
    const beard = makeMaterial(outfit.beard)
    mesh.sweep(
      curve([at(0, -8.5, 8.4), at(0, -15, 9.4), at(0, -25, 7)], 4),
      [[5, 2.6], [3.6, 2], 0.5],
      beard,
      { segments: 10 },
    )
    for (const side of [-1, 1]) {
      mesh.sweep(
        curve([at(side * 0.6, -5.6, 11), at(side * 3.8, -6.8, 10.2), at(side * 5.6, -11.5, 9)], 3),
        [[0.9, 0.8], [0.9, 0.8], 0.2],
        beard,
        { segments: 6 },
      )
    }
  }
}

function drawFace(mesh: Mesh, outfit: Outfit, at: Place) {
  const { woman } = outfit
  const { eyes, brows, mouth, iris } = faces[outfit.face ?? 'calm']
  for (const side of [-1, 1]) {
    const turn: Vec = [0, side * 24, 0]
    mesh.ball(at(side * 4.5, -1.9, 9.75), [2.35, woman ? eyes + 0.4 : eyes, 0.8], INK, {
      turn,
      segments: 12,
      rows: 8,
    })
    mesh.ball(at(side * 4.6, -3.6, 10.25), [1.25, 0.9, 0.5], makeMaterial(iris, 0, 0.4), {
      turn,
      segments: 8,
      rows: 6,
    })
    mesh.ball(at(side * 4.3 - 0.6, -0.9, 10.6), [0.95, 1.05, 0.4], WHITE, { turn, segments: 6, rows: 5 })
    mesh.ball(
      at(side * 4.9, 3, 9.75),
      [2.7, woman ? 0.45 : 0.75, 0.6],
      makeMaterial(outfit.head === 'bald' ? '#4a3020' : outfit.hair),
      {
        turn: [0, side * 26, side * (woman ? brows - 16 : brows)],
        segments: 8,
        rows: 5,
      },
    )
    if (woman) {
      const lash = [at(side * 4, 0.9, 10.6), at(side * 6.6, 0.2, 9.7), at(side * 8.6, 1.6, 8.2)]
      const widths: Radius[] = [[0.5, 0.4], [0.7, 0.5], 0.1]
      mesh.sweep(curve(lash, 4), widths, INK, { segments: 6 })
    }
    mesh.ball(at(side * 6.6, -5.2, 8.2), [1.8, 1.1, 0.5], makeMaterial('#f5ab90'), {
      turn: [0, side * 40, 0],
      segments: 8,
      rows: 5,
    })
  }
  mesh.ball(
    at(0, -7.1, 9.9),
    [woman ? mouth - 0.4 : mouth, 0.6, 0.5],
    makeMaterial(woman ? '#d2434a' : '#a9584a'),
    {
      segments: 8,
      rows: 5,
    },
  )
  if (woman)
    mesh.ball(at(0, 3.8, 11), [0.7, 1.3, 0.4], makeMaterial('#d8382e', 0, 0.3), { segments: 6, rows: 5 })
}

function drawHair(mesh: Mesh, outfit: Outfit, pose: Pose, hair: Material, at: Place, up: Joints['up']) {
  const back = pose.trail
  // Strands over the brow. Women wear them parted.
  for (const [x, y, size] of outfit.woman ? PARTED_STRANDS : WILD_STRANDS) {
    mesh.sweep(
      curve([at(x * 0.3 + 0.6, 12.4, 6), at(x * 0.8, 9.4, 9.8), at(x, y, 10.6 - Math.abs(x) * 0.3)], 3),
      [[size, 1.2], [size, 1.2], 0.3],
      hair,
      { segments: 8 },
    )
  }
  const reach = outfit.woman ? 27 : 15
  for (const side of [-1, 1]) {
    const tip = at(side * 10.8, -reach, 4 - back * 0.3)
    mesh.sweep(
      curve([at(side * 11, 4, 3), at(side * 11.6, -5, 3.6), tip], 4),
      [[1.3, 1.9], [1.2, 1.7], 0.3],
      hair,
      { segments: 8 },
    )
  }
  if (outfit.head === 'buns' || outfit.head === 'helmet') return
  drawBackHair[outfit.hairstyle ?? 'loose'](mesh, hair, { at, up, back, end: outfit.woman ? -2 : 12 })
}

interface BackHair {
  at: Place
  up: Joints['up']
  /** How far the hair trails behind, and the height at which it ends. */
  back: number
  end: number
}

/** Draws the hair at the back of the head. */
const drawBackHair: Record<
  NonNullable<Outfit['hairstyle']>,
  (mesh: Mesh, hair: Material, fall: BackHair) => void
> = {
  loose(mesh, hair, { at, up, back, end }) {
    const line = [
      at(0, 4, -9),
      add(up(0, 34, -9.5), [0, 0, -back * 0.2]),
      add(up(0, end + 12, -11.5), [0, 0, -back * 0.75]),
      add(up(0, end, -10), [0, back * 0.5, -back * 1.3]),
    ]
    const widths: Radius[] = [
      [9.4, 4.4],
      [9.6, 3.8],
      [7.4, 3],
      [0.8, 0.6],
    ]
    const fold = (angle: number) => 1 + Math.sin(angle * 9) * 0.05
    mesh.sweep(curve(line, 5), widths, hair, { segments: 20, fold })
  },
  /** A ponytail that is tied high up. */
  tail(mesh, hair, { at, up, back, end }) {
    mesh.ball(at(0, 8, -12), [3.4, 3.4, 3], GOLD, { segments: 10, rows: 7 })
    const line = [
      at(0, 8, -11),
      at(0, 11, -19 - back * 0.2),
      add(up(0, 34, -20), [0, 0, -back * 0.9]),
      add(up(0, end + 4, -15), [0, back * 0.9, -back * 1.7]),
    ]
    const widths: Radius[] = [2.6, [5.4, 4.6], [5, 4], 0.5]
    mesh.sweep(curve(line, 5), widths, hair, { segments: 14 })
  },
  braid(mesh, hair, { at, up, back, end }) {
    const line = curve(
      [
        at(0, 2, -10),
        add(up(0, 32, -11), [0, 0, -back * 0.2]),
        add(up(0, end, -11), [0, back * 0.4, -back * 1.1]),
      ],
      7,
    )
    line.forEach((knot, i) => {
      const size = 5.6 - (i / line.length) * 2.8
      mesh.ball(add(knot, [i % 2 ? 1 : -1, 0, 0]), [size, size * 0.9, size * 0.8], hair, {
        segments: 10,
        rows: 7,
      })
    })
    mesh.ball(line.at(-1)!, [2.8, 2.2, 2.6], GOLD, { segments: 8, rows: 6 })
  },
  short(mesh, hair, { at }) {
    const line = [at(0, 4, -8), at(0, -6, -9.5), at(0, -14, -7.5)]
    const widths: Radius[] = [
      [10, 4.6],
      [9.6, 4.2],
      [5, 1.6],
    ]
    mesh.sweep(curve(line, 4), widths, hair, { segments: 18 })
  },
}

type DrawHeadgear = (mesh: Mesh, at: Place, outfit: Outfit, hair: Material) => void

const headgear: Partial<Record<NonNullable<Outfit['head']>, DrawHeadgear>> = {
  pin(mesh, at, _outfit, hair) {
    mesh.ball(at(0, 17, -3), [5, 4.8, 5], hair, { segments: 14, rows: 9 })
    mesh.sweep([at(0, 12.6, -2.6), at(0, 15.4, -3)], [4.8, 4], GOLD, { segments: 14 })
    mesh.sweep([at(-10.5, 16.4, -3), at(10.5, 17.6, -3)], [0.8, 0.8], GOLD, { segments: 6, front: [0, 1, 0] })
    mesh.ball(at(10.8, 17.6, -3), 1.8, JEWEL, { segments: 8, rows: 6 })
  },
  crown(mesh, at, outfit, hair) {
    headgear.pin!(mesh, at, outfit, hair)
    for (const [x, height] of [
      [-3.8, 5],
      [0, 8],
      [3.8, 5],
    ] as const) {
      mesh.sweep([at(x, 14, 2.6), at(x * 1.15, 14 + height, 2)], [[1.9, 0.8], 0.2], GOLD, { segments: 6 })
    }
    mesh.ball(at(0, 15.4, 3.4), [1.6, 1.9, 1], makeMaterial('#e0413a', 1.2, 0.2), { segments: 8, rows: 6 })
  },
  helmet(mesh, at, outfit) {
    const metal = makeMaterial(outfit.plate ?? '#9aa7ad', 1.1)
    const line = (angle: number) =>
      Math.min(0.76, Math.abs(angle) < 0.85 ? 0.33 : 0.33 + (Math.abs(angle) - 0.85) * 1.1)
    mesh.dome(at(0, 2, -0.8), [13.2, 14.2, 13.4], line, (_, along) => (along > 0.88 ? GOLD : metal), {
      rows: 16,
    })
    mesh.sweep(
      curve([at(0, 16, -1), at(0, 24, -5), at(0, 22, -15), at(0, 12, -20)], 4),
      [1.4, [2.4, 3], [2.4, 3.4], 0.3],
      makeMaterial('#c8382c'),
      { segments: 10 },
    )
  },
  horns(mesh, at, outfit) {
    const metal = makeMaterial(outfit.plate ?? '#9aa7ad', 1.1)
    for (const side of [-1, 1]) {
      const line = [at(side * 6, 10, 1), at(side * 13, 18, 1), at(side * 10, 31, 5)]
      const widths = [4.2, 3.8, 0.3]
      mesh.sweep(curve(line, 5), widths, metal, { segments: 12 })
    }
    mesh.ball(at(0, 10, 9.4), [3, 2.6, 1.6], metal, { segments: 10, rows: 7 })
  },
  loops(mesh, at, _outfit, hair) {
    const petals = makeMaterial('#f7a8bc', 0.3)
    for (const side of [-1, 1]) {
      const loop = [at(side * 2, 11, -3), at(side * 4, 22, -4), at(side * 11, 21, -4), at(side * 8, 9, -3)]
      mesh.sweep(curve(loop, 6), [2.1], hair, { segments: 10 })
    }
    for (let i = 0; i < 5; i++) {
      const angle = (i / 5) * 2 * Math.PI
      const place = at(Math.sin(angle) * 2.6, 12.4 + Math.cos(angle) * 2.6, 7)
      mesh.ball(place, [2, 2, 1], petals, { segments: 8, rows: 6 })
    }
    mesh.ball(at(0, 12.4, 8), [1.4, 1.4, 1], GOLD, { segments: 8, rows: 6 })
    for (const y of [6, 3, 0]) mesh.ball(at(12, y, 1.5), [0.9, 1.1, 0.9], JEWEL, { segments: 6, rows: 5 })
  },
  buns(mesh, at, outfit, hair) {
    for (const side of [-1, 1]) {
      mesh.ball(at(side * 9, 13, -2), 5, hair, { segments: 12, rows: 8 })
      mesh.sweep([at(side * 7, 10, -1.6), at(side * 8, 11.6, -1.8)], [4, 4], makeMaterial(outfit.sash, 0.3), {
        segments: 10,
      })
    }
  },
  hat(mesh, at, outfit) {
    const felt = makeMaterial(outfit.trim, 0.1)
    mesh.sweep(
      [at(0, 9.6, -1), at(0, 11, -1), at(0, 19, -2.4), at(0, 19.6, -2.4)],
      [13.2, 12.8, [9.6, 9], 0.3],
      (_, along) => (along < 0.3 ? GOLD : felt),
      { segments: 20 },
    )
  },
  straw(mesh, at) {
    const straw = makeMaterial('#d9b465')
    const dark = makeMaterial('#b98c42')
    mesh.sweep(
      [at(0, 6.4, -0.5), at(0, 13, -0.8), at(0, 20, -1)],
      [22, 11.5, 0.3],
      around => (Math.floor(around * 24) % 2 ? straw : dark),
      { segments: 24 },
    )
  },
}

/** The head of the bull king, a boss. */
function drawBullHead(mesh: Mesh, hide: Material, at: Place) {
  const [muzzle, horn, fire, mane] = [
    makeMaterial('#c99b78'),
    makeMaterial('#f0dcae', 0.8),
    makeMaterial('#ff5a2e', 0, 1),
    makeMaterial('#2a1512', 0.2),
  ]
  mesh.ball(at(0, 2, 0), [12.6, 12.6, 12], hide, { segments: 18, rows: 12 })
  mesh.ball(at(0, -6.4, 10.4), [8.4, 6.8, 7.4], muzzle, { segments: 14, rows: 9 })
  const ring = Array.from({ length: 9 }, (_, i) => {
    const angle = Math.PI * (1 + i / 8)
    return at(Math.cos(angle) * 3.2, -8.4 + Math.sin(angle) * 4, 17.6)
  })
  mesh.sweep(ring, [0.9], GOLD, { segments: 6 })
  for (const side of [-1, 1]) {
    mesh.ball(at(side * 3.4, -5, 17), [1.6, 1.2, 0.8], INK, { segments: 7, rows: 5 })
    mesh.ball(at(side * 5.4, 3.4, 10), [2.5, 1.9, 1], fire, {
      turn: [0, side * 25, side * 20],
      segments: 10,
      rows: 6,
    })
    mesh.ball(at(side * 5.6, 6, 10), [4.2, 1.3, 1.6], mane, {
      turn: [0, side * 25, side * 24],
      segments: 10,
      rows: 6,
    })
    mesh.sweep(
      curve([at(side * 8, 9, 0), at(side * 20, 12, 1), at(side * 25, 20, 5), at(side * 21, 29, 9)], 4),
      [4.4, 4, 2.8, 0.3],
      (_, along) => (along < 0.16 ? GOLD : horn),
      { segments: 10 },
    )
    mesh.ball(at(side * 14, 3, -1), [5, 2.4, 2], hide, { turn: [0, 0, side * -18], segments: 10, rows: 6 })
  }
  for (const x of [-7, -2.4, 2.4, 7]) {
    mesh.sweep(
      curve([at(x * 0.5, 14, 3), at(x, 10, -10), at(x * 1.5, -14, -13)], 4),
      [[4, 2.4], [4.6, 3], 0.4],
      mane,
      { segments: 8 },
    )
  }
}
