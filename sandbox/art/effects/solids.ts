import { beastMesh, beastPoses } from '../figures/beast'
import { fox } from '../figures/models'
import { banner, siteAt } from '../maps/buildings'
import { bush, crystals, foliage, rock } from '../maps/nature'
import type { Pen } from '../paint'
import { Mesh, makeMaterial } from '../solid/Mesh'
import { render } from '../solid/render'
import { curve, type Vec } from '../solid/vector'

/** Draws a mesh with its foot at (x, y). */
export function drawMesh(pen: Pen, mesh: Mesh, x: number, y: number, scale: number, turn = 25, tilt = 24) {
  const { width, height } = pen.canvas
  pen.drawImage(render(mesh, width, height, { turn, tilt, x, y, scale }), 0, 0)
}

function buildMesh(build: (mesh: Mesh) => void) {
  const mesh = new Mesh()
  build(mesh)
  return mesh
}

const GOLD = makeMaterial('#f0b840', 1.3)
const STEEL = makeMaterial('#d5e4ee', 1.4, 0.1)
const WOOD = makeMaterial('#8a5a34', 0.2)

export const herb = () => buildMesh(mesh => bush(mesh, siteAt(0), 44, foliage.willow, 3))
export const ore = () =>
  buildMesh(mesh => {
    rock(mesh, siteAt(0), 62, 4)
    crystals(mesh, siteAt(0), 34, '#ffb84a', 2)
  })
export const warBanner = () => buildMesh(mesh => banner(mesh, siteAt(0), '#b8402e'))

export const chest = () =>
  buildMesh(mesh => {
    mesh.box([0, 14, 0], [26, 14, 17], WOOD)
    const lid = Array.from({ length: 9 }, (_, i): [Vec, Vec] => {
      const angle = (i / 8) * Math.PI
      const [y, z] = [28 + Math.sin(angle) * 13, Math.cos(angle) * 17]
      return [
        [-26, y, z],
        [26, y, z],
      ]
    })
    mesh.surface(lid, WOOD)
    for (const x of [-26, 26]) {
      mesh.surface(
        lid.map(([[, y, z]]): [Vec, Vec] => [
          [x, y, z],
          [x, 28, z],
        ]),
        WOOD,
      )
    }
    for (const x of [-22, 0, 22]) {
      mesh.surface(
        lid.map(
          ([[, y, z]]) =>
            [
              [x - 3, y + 0.8, z * 1.04],
              [x + 3, y + 0.8, z * 1.04],
            ] as const,
        ),
        GOLD,
      )
      mesh.box([x, 14, 17], [3, 14, 1.2], GOLD)
    }
    mesh.box([0, 26, 18.6], [6, 7, 2], GOLD)
  })

export const egg = () =>
  buildMesh(mesh => {
    const [shell, spot] = [makeMaterial('#ffe9c4', 0.6), makeMaterial('#f0a060', 0.4)]
    mesh.ball(
      [0, 40, 0],
      [30, 39, 30],
      (around, along) => (Math.sin(around * 38) * Math.sin(along * 17) > 0.55 ? spot : shell),
      { segments: 40, rows: 26 },
    )
  })

/** The pet of the home: it grows from a cub to a fox with nine tails. */
export function homeFoxMesh(stage: 1 | 2 | 3, progress: number) {
  const young = {
    ...fox,
    coat: '#ffb070',
    belly: '#fff6e4',
    flames: undefined,
    head: { ...fox.head, eye: undefined, size: 13 },
    tail: 'brush',
  } as const
  const looks = [
    young,
    { ...fox, flames: undefined, head: { ...fox.head, eye: undefined }, tail: 'brush' } as const,
    fox,
  ]
  return beastMesh(looks[stage - 1]!, beastPoses.stand(progress))
}

export const gourd = (grade: number) =>
  buildMesh(mesh => {
    const skin = makeMaterial(['#d99a4a', '#4fae7a', '#b45ae0'][grade]!, 1, 0.1)
    mesh.ball([0, 18, 0], [19, 18, 19], skin, { segments: 20, rows: 14 })
    mesh.ball([0, 43, 0], 11.5, skin, { segments: 18, rows: 12 })
    mesh.sweep(
      [
        [0, 28, 0],
        [0, 36, 0],
      ],
      [10, 8],
      makeMaterial('#c8382c', 0.4),
      { segments: 16 },
    )
    mesh.sweep(
      curve(
        [
          [0, 52, 0],
          [0, 59, 0],
          [5, 64, 0],
        ],
        3,
      ),
      [3.4, 2.6, 1.6],
      WOOD,
      { segments: 8 },
    )
  })

export const coins = () =>
  buildMesh(mesh => {
    const copper = makeMaterial('#e0a050', 1.2)
    for (const [x, y, z] of [
      [-9, 2, 4],
      [8, 2, 6],
      [0, 2, -6],
      [-2, 6, 2],
      [4, 6, -1],
      [0, 10, 1],
    ] as const) {
      mesh.sweep(
        [
          [x, y - 2, z],
          [x, y + 2, z],
        ],
        [9],
        copper,
        { segments: 14 },
      )
      mesh.ball([x, y + 2, z], [9, 0.8, 9], copper, { segments: 14, rows: 4 })
      mesh.box([x, y + 2.8, z], [2.4, 0.6, 2.4], makeMaterial('#6a4218'))
    }
  })

export const ingot = () =>
  buildMesh(mesh => {
    mesh.ball([0, 8, 0], [19, 9, 11], GOLD, {
      segments: 22,
      rows: 12,
      shape: ([x, y, z]) => [x, y + (Math.abs(x) / 19) ** 2 * 8, z],
    })
    mesh.ball([0, 14, 0], [9, 8, 8], GOLD, { segments: 16, rows: 10 })
  })

export const bag = (color: string) =>
  buildMesh(mesh => {
    const cloth = makeMaterial(color, 0.2)
    mesh.ball([0, 14, 0], [17, 15, 15], cloth, { segments: 20, rows: 12 })
    mesh.sweep(
      [
        [0, 25, 0],
        [0, 30, 0],
        [0, 39, 0],
      ],
      [[9, 8], 5, [12, 10]],
      cloth,
      { segments: 16, fold: angle => 1 + Math.sin(angle * 7) * 0.12 },
    )
    mesh.sweep(
      [
        [0, 28, 0],
        [0, 32, 0],
      ],
      [6.6],
      GOLD,
      { segments: 14 },
    )
  })

const FRONT: Vec = [0, 0, 1]

/** The sword that floats beside a player. */
export const divineSword = (colour: string) =>
  buildMesh(mesh => {
    const glowing = makeMaterial(colour, 1.2, 0.5)
    mesh.sweep(
      [
        [0, 0, 0],
        [0, 34, 0],
      ],
      [3.4],
      makeMaterial('#5a3a2a', 0.3),
      { segments: 10 },
    )
    mesh.ball([0, -3, 0], 6, GOLD, { segments: 12, rows: 8 })
    mesh.sweep(
      curve(
        [
          [-24, 40, 0],
          [0, 35, 0],
          [24, 40, 0],
        ],
        4,
      ),
      [2, [6, 5], 2],
      GOLD,
      { segments: 10 },
    )
    mesh.ball([0, 37, 4], [5, 5, 4], glowing, { segments: 12, rows: 8 })
    mesh.sweep(
      curve(
        [
          [0, 40, 0],
          [0, 120, 0],
          [0, 170, 0],
          [0, 196, 0],
        ],
        5,
      ),
      [[10, 2.6], [9, 2.4], [8, 2], 0.4],
      STEEL,
      { segments: 8, front: FRONT },
    )
    mesh.sweep(
      [
        [0, 44, 0],
        [0, 165, 0],
      ],
      [
        [2.4, 3.6],
        [1.6, 2.6],
      ],
      glowing,
      { segments: 6, front: FRONT },
    )
  })
