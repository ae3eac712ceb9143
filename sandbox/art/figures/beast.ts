import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, turnX, turnY, type Vec } from '../solid/vector'
import { findJoint, stride } from './pose'

/** A creature on four legs, from a fox to a horse. Sizes are in pixels. */
export interface Beast {
  /** Height of the back above the ground. */
  height: number
  /** From the chest to the rump. */
  long: number
  /** Half the width of the trunk. */
  thick: number
  coat: string
  belly: string
  mane?: string
  /** Colour of the stripes or scales on the back. */
  mark?: string
  neck: readonly [forward: number, up: number]
  head: { size: number; snout: number; ears: 'pointed' | 'round' | 'long' | 'none'; eye?: string }
  horns?: 'antlers' | 'bull' | 'single' | 'tusks'
  tail: 'brush' | 'thin' | 'horse' | 'stub' | 'nine' | 'dragon'
  hooves?: boolean
  harness?: string
  flames?: string
  /** A factor on the thickness of the legs. */
  legs?: number
  /** Colour of the legs and ears, if it differs from the coat. */
  socks?: string
  /** Adds patches around the eyes, in the colour of the legs. */
  patches?: boolean
}

export interface BeastPose {
  /**
   * How far each foot is from its resting place, as a fraction of the beast's height: the two front feet, then the hind
   * feet, each pair beginning with the foot at +x.
   */
  feet: readonly [Vec, Vec, Vec, Vec]
  /** Pixels by which the trunk is raised. */
  lift: number
  /** Degrees by which the trunk rears up. */
  pitch: number
  /** Pixels by which the trunk moves forward. */
  ahead: number
  /** Degrees by which the neck bends forward. */
  nod: number
  /** How far the jaws are open, from 0 to 1. */
  jaw: number
  /** How far the tail swings to the side. */
  tail: number
}

const sineWave = (progress: number) => Math.sin(progress * Math.PI * 2)

export const beastPoses = {
  stand: (progress: number): BeastPose => ({
    feet: [
      [0, 0, 0.03],
      [0, 0, -0.05],
      [0, 0, -0.05],
      [0, 0, 0.05],
    ],
    lift: sineWave(progress) * 0.6,
    pitch: 0,
    ahead: 0,
    nod: sineWave(progress) * 3,
    jaw: 0,
    tail: sineWave(progress),
  }),
  walk: (progress: number): BeastPose =>
    walk(progress, phase => [0, Math.max(0, Math.cos(phase * Math.PI * 2)) * 0.15, sineWave(phase) * 0.24]),
  /** The long steps of a mount under its rider. */
  trot: (progress: number): BeastPose =>
    walk(progress, phase => [0, stride(phase).lift * 0.22, stride(phase).ahead * 0.37]),
  /** Draws back, leaps with open jaws and lands. */
  attack: (progress: number): BeastPose => {
    const leap = Math.sin(Math.min(1, progress * 1.35) * Math.PI)
    const back = progress < 0.3 ? 1 - progress / 0.3 : 0
    return {
      feet: [
        [0, leap * 0.42, leap * 0.34],
        [0, leap * 0.36, leap * 0.42],
        [0, 0, -leap * 0.1],
        [0, 0, -leap * 0.2],
      ],
      lift: leap * 5 - back * 3,
      pitch: leap * 24,
      ahead: leap * 13 - back * 5,
      nod: 10 - leap * 22,
      jaw: leap,
      tail: leap * 2 - back,
    }
  },
}

function walk(progress: number, foot: (phase: number) => Vec): BeastPose {
  return {
    feet: [foot(progress), foot(progress + 0.5), foot(progress + 0.5), foot(progress)],
    lift: sineWave(progress * 2) * 1.6,
    pitch: sineWave(progress * 2 + 0.2) * 2,
    ahead: 0,
    nod: sineWave(progress * 2) * -4,
    jaw: 0,
    tail: sineWave(progress) * 1.6,
  }
}

export function beastMesh(beast: Beast, pose: BeastPose): Mesh {
  const mesh = new Mesh()
  const coat = makeMaterial(beast.coat, 0.12)
  const belly = makeMaterial(beast.belly)
  const mane = makeMaterial(beast.mane ?? beast.coat, 0.15)
  const mark = beast.mark ? makeMaterial(beast.mark, 0.15) : null
  const { height, long, thick } = beast
  // When the beast rears up, the trunk turns about the rump.
  const rump: Vec = [0, height - thick, -long * 0.36]
  const body = (x: number, y: number, z: number): Vec =>
    add(add(rump, [0, pose.lift, pose.ahead]), turnX([x, y, z + long * 0.36], -pose.pitch))

  const spine = curve(
    [
      body(0, 0, -long * 0.5),
      body(0, thick * 0.14, -long * 0.3),
      body(0, -thick * 0.06, 0),
      body(0, thick * 0.1, long * 0.3),
      body(0, thick * 0.2, long * 0.46),
    ],
    5,
  )
  mesh.sweep(
    spine,
    [
      [thick * 0.5, thick * 0.55],
      thick,
      [thick * 0.92, thick * 0.95],
      [thick * 1.02, thick * 1.1],
      [thick * 0.6, thick * 0.7],
    ],
    (around, along) => {
      const low = Math.abs(around - 0.5) < 0.13
      if (low) return belly
      if (mark && Math.floor(along * 20) % 2 === 0 && Math.abs(around - 0.5) > 0.2) return mark
      return coat
    },
    { segments: 22, front: [0, 1, 0] },
  )
  drawBeastLegs(mesh, beast, pose, body, coat)
  const head = drawNeck(mesh, beast, pose, body, coat, mane)
  drawBeastHead(mesh, beast, pose, head, coat, belly)
  drawTail(mesh, beast, pose, body, coat, mane)
  if (beast.harness) drawHarness(mesh, beast, body)
  return mesh
}

/** Converts a place in a part's own space into one of the mesh. */
type Place = (x: number, y: number, z: number) => Vec

function drawBeastLegs(mesh: Mesh, beast: Beast, pose: BeastPose, body: Place, coat: Material) {
  const { height, long, thick } = beast
  const leg = (beast.legs ?? 1) * thick * 0.3
  const skin = beast.socks ? makeMaterial(beast.socks, 0.12) : coat
  const foot = beast.hooves ? makeMaterial('#2b2622', 0.4) : skin
  pose.feet.forEach((offset, index) => {
    const front = index < 2
    const out = index % 2 === 0 ? 1 : -1
    const top = body(out * thick * 0.55, -thick * 0.2, front ? long * 0.3 : -long * 0.32)
    const down: Vec = [
      out * thick * 0.62,
      offset[1] * height,
      (front ? long * 0.32 : -long * 0.36) + offset[2] * height + pose.ahead * (front ? 1 : 0.2),
    ]
    const reach = (height - thick) * 0.525
    const knee = findJoint(top, add(down, [0, leg, 0]), reach, reach * 0.92, [0, 0, front ? 1 : -1])
    mesh.sweep(
      curve([top, knee, lerp(knee, down, 0.85)], 4),
      [
        [leg * 2, leg * 2.5],
        [leg * 1.15, leg * 1.3],
        [leg * 0.95, leg],
      ],
      skin,
      { segments: 10 },
    )
    if (beast.flames) {
      mesh.sweep(
        curve(
          [
            lerp(knee, down, 0.6),
            add(lerp(knee, down, 0.7), [0, 3, -7]),
            add(lerp(knee, down, 0.4), [0, 5, -13]),
          ],
          3,
        ),
        [[leg * 1.5, leg * 1.6], leg, 0.2],
        makeMaterial(beast.flames, 0, 0.8),
        { segments: 7 },
      )
    }
    mesh.ball(add(down, [0, leg * 0.8, leg * 0.5]), [leg * 1.25, leg, leg * 1.6], foot, {
      segments: 10,
      rows: 6,
    })
  })
}

function drawNeck(mesh: Mesh, beast: Beast, pose: BeastPose, body: Place, coat: Material, mane: Material) {
  const { long, thick, neck } = beast
  const from = body(0, thick * 0.25, long * 0.4)
  const [forward, up] = neck
  const reach = turnX([0, up, forward], pose.nod - pose.pitch * 0.4)
  const head = add(from, reach)
  const middle = add(from, [0, reach[1] * 0.45, reach[2] * 0.62])
  mesh.sweep(
    curve([from, middle, head], 4),
    [
      [thick * 0.72, thick * 0.95],
      [thick * 0.52, thick * 0.66],
      [thick * 0.46, thick * 0.52],
    ],
    coat,
    { segments: 14, front: [0, 0.6, -1] },
  )
  if (beast.mane) {
    for (let i = 0; i < 7; i++) {
      const part = i / 6
      const base = add(lerp(from, head, part), [0, thick * 0.62 + part * thick * 0.1, -thick * 0.36])
      const tip = add(base, [(i % 2 ? 1 : -1) * thick * 0.36, thick * 0.1, -thick * 0.75 - pose.tail * 1.2])
      mesh.sweep(
        curve([add(base, [0, -2, 4]), base, tip], 3),
        [[thick * 0.3, thick * 0.2], [thick * 0.34, thick * 0.22], 0.3],
        mane,
        { segments: 8 },
      )
    }
  }
  return head
}

function drawBeastHead(
  mesh: Mesh,
  beast: Beast,
  pose: BeastPose,
  head: Vec,
  coat: Material,
  belly: Material,
) {
  const { size, snout, ears, eye } = beast.head
  const at = (x: number, y: number, z: number): Vec =>
    add(head, turnX([x * size, y * size, z * size], pose.nod * 0.6 + 8))
  mesh.ball(head, [size * 0.92, size * 0.94, size], coat, { segments: 16, rows: 11 })
  mesh.sweep(
    curve([at(0, 0, 0.3), at(0, -0.2, 0.9 + snout * 0.5), at(0, -0.3, 0.9 + snout)], 3),
    [
      [size * 0.72, size * 0.62],
      [size * 0.5, size * 0.46],
      [size * 0.4, size * 0.34],
    ],
    coat,
    { segments: 12, front: [0, 1, 0] },
  )
  mesh.ball(at(0, -0.28, 0.92 + snout), [size * 0.42, size * 0.36, size * 0.24], belly, {
    segments: 10,
    rows: 7,
  })
  mesh.ball(
    at(0, -0.08, 1.08 + snout),
    [size * 0.2, size * 0.14, size * 0.12],
    makeMaterial('#22181a', 0.6),
    {
      segments: 8,
      rows: 5,
    },
  )
  mesh.sweep(
    curve([at(0, -0.45, 0.3), at(0, -0.62 - pose.jaw * 0.4, 0.75 + snout * 0.8)], 3),
    [
      [size * 0.5, size * 0.22],
      [size * 0.26, size * 0.12],
    ],
    belly,
    { segments: 10, front: [0, 1, 0] },
  )
  if (pose.jaw > 0.3) {
    mesh.ball(
      at(0, -0.45, 0.7 + snout * 0.5),
      [size * 0.36, size * 0.18, size * 0.4],
      makeMaterial('#a8262a'),
      {
        segments: 8,
        rows: 5,
      },
    )
  }
  const ear = beast.socks ? makeMaterial(beast.socks, 0.12) : coat
  const shining = eye ? makeMaterial(eye, 0.5, 0.9) : makeMaterial('#1c1210', 0.5)
  for (const out of [-1, 1]) {
    const turn: Vec = [0, out * 36, 0]
    if (beast.patches)
      mesh.ball(at(out * 0.5, 0.14, 0.7), [size * 0.3, size * 0.36, size * 0.22], ear, {
        turn,
        segments: 10,
        rows: 7,
      })
    mesh.ball(at(out * 0.53, 0.22, 0.82), [size * 0.17, size * 0.25, size * 0.12], shining, {
      turn,
      segments: 8,
      rows: 6,
    })
    mesh.ball(
      at(out * 0.5 - 0.05, 0.32, 0.93),
      [size * 0.07, size * 0.09, size * 0.06],
      makeMaterial('#ffffff', 0, 0.6),
      { segments: 6, rows: 4 },
    )
    if (ears !== 'none') drawEar(mesh, at, out, size, ears, ear, belly)
  }
  drawHorns(mesh, beast, at, size)
}

const earShapes = {
  long: { tall: 1.7, width: 0.34 },
  pointed: { tall: 1.15, width: 0.34 },
  round: { tall: 0.55, width: 0.42 },
} as const

function drawEar(
  mesh: Mesh,
  at: Place,
  out: number,
  size: number,
  shape: keyof typeof earShapes,
  outside: Material,
  inside: Material,
) {
  const { tall, width } = earShapes[shape]
  mesh.sweep(
    curve(
      [at(out * 0.5, 0.6, -0.1), at(out * 0.78, 0.7 + tall * 0.55, -0.2), at(out * 0.82, 0.72 + tall, -0.32)],
      3,
    ),
    [[size * width, size * 0.18], [size * width * 0.9, size * 0.14], 0.3],
    around => (shape !== 'round' && Math.abs(around > 0.5 ? around - 1 : around) < 0.2 ? inside : outside),
    { segments: 10 },
  )
}

function drawHorns(mesh: Mesh, { horns: kind }: Beast, at: Place, size: number) {
  const horn = makeMaterial('#ecd9a8', 0.7)
  if (kind === 'single') {
    mesh.sweep(
      curve([at(0, 0.75, 0.35), at(0, 1.5, 0.75), at(0, 2.3, 0.85)], 3),
      [size * 0.22, size * 0.15, 0.2],
      horn,
      { segments: 8 },
    )
  }
  for (const out of [-1, 1]) {
    if (kind === 'bull') {
      mesh.sweep(
        curve([at(out * 0.6, 0.6, 0), at(out * 1.4, 0.9, 0.1), at(out * 1.6, 1.7, 0.5)], 4),
        [size * 0.26, size * 0.2, 0.2],
        horn,
        { segments: 8 },
      )
    }
    if (kind === 'tusks') {
      mesh.sweep(
        curve([at(out * 0.4, -0.5, 1.2), at(out * 0.62, -0.3, 1.6), at(out * 0.62, 0.3, 1.7)], 3),
        [size * 0.14, 0.2],
        horn,
        { segments: 7 },
      )
    }
    if (kind === 'antlers') {
      const stem = [at(out * 0.4, 0.7, -0.1), at(out * 0.8, 1.5, -0.5), at(out * 1, 2.5, -0.4)]
      mesh.sweep(curve(stem, 4), [size * 0.16, size * 0.12, 0.2], horn, { segments: 7 })
      mesh.sweep(
        curve([stem[1]!, at(out * 1.1, 1.9, 0.1), at(out * 1.1, 2.3, 0.35)], 3),
        [size * 0.1, 0.2],
        horn,
        { segments: 6 },
      )
    }
  }
}

function drawTail(mesh: Mesh, beast: Beast, pose: BeastPose, body: Place, coat: Material, mane: Material) {
  const { long, thick, tail } = beast
  const from = body(0, thick * 0.4, -long * 0.48)
  const sway = pose.tail * thick * 0.28
  const brush = (turn: number, rise: number, reach: number, width: number) => {
    const to = (along: number, up: number): Vec =>
      add(from, turnY([sway * along, up * reach, -along * reach], turn))
    mesh.sweep(
      curve([from, to(0.5, rise * 0.35), to(0.95, rise * 0.8), to(1.12, rise * 1.25)], 5),
      [width * 0.35, width, width * 0.95, 0.4],
      (_, along) => (along > 0.74 ? makeMaterial(beast.belly) : coat),
      { segments: 12 },
    )
  }
  if (tail === 'brush') brush(0, 0.75, thick * 2.7, thick * 0.56)
  if (tail === 'nine')
    for (let i = -2; i <= 2; i++) brush(i * 27, 0.95 - Math.abs(i) * 0.16, thick * 3, thick * 0.5)
  if (tail === 'stub')
    mesh.ball(from, [thick * 0.3, thick * 0.3, thick * 0.34], coat, { segments: 8, rows: 6 })
  if (tail === 'thin' || tail === 'dragon') {
    const tip = add(from, [sway, thick * 0.5, -thick * 2.6])
    mesh.sweep(
      curve([from, add(from, [sway * 0.4, -thick * 0.7, -thick * 1.3]), tip], 5),
      [thick * 0.24, thick * 0.17, thick * 0.12],
      coat,
      { segments: 8 },
    )
    mesh.ball(tip, [thick * 0.3, thick * 0.3, thick * 0.55], mane, { segments: 8, rows: 6 })
  }
  if (tail === 'horse') {
    mesh.sweep(
      curve(
        [
          from,
          add(from, [sway * 0.3, thick * 0.1, -thick * 0.9]),
          add(from, [sway, -thick * 1.1, -thick * 1.4]),
          add(from, [sway * 1.5, -thick * 2.5, -thick * 1.3]),
        ],
        4,
      ),
      [thick * 0.2, thick * 0.42, thick * 0.36, 0.4],
      mane,
      { segments: 12 },
    )
  }
}

/** Saddle, cloth and reins. */
function drawHarness(mesh: Mesh, { harness: color, thick, long }: Beast, body: Place) {
  const cloth = makeMaterial(color!, 0.1)
  const gold = makeMaterial('#e0ab45', 1.1)
  const row = (z: number, over: number) =>
    Array.from({ length: 13 }, (_, i): Vec => {
      const angle = -1.9 + (i / 12) * 3.8
      return body(Math.sin(angle) * (thick + over), Math.cos(angle) * (thick + over) - 0.6, z)
    })
  const rows = [-0.2, -0.1, 0, 0.1, 0.2].map(part => row(part * long, 1.6))
  mesh.surface(rows, (around, along) =>
    around < 0.09 || around > 0.91 || along < 0.25 || along > 0.75 ? gold : cloth,
  )
  mesh.ball(body(0, thick + 1.6, 0), [thick * 0.52, 2.6, long * 0.15], makeMaterial('#5a2e1e', 0.5), {
    segments: 14,
    rows: 8,
  })
  const strap = row(long * 0.36, 0.9)
  mesh.sweep(strap, [1.2], gold, { segments: 6 })
}
