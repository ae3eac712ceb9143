import { facade } from '../../core/roots'
import { type Anima, AnimaTypeTable } from '../../data/AnimaTypeTable'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import type { FigurePlayerInfo } from '../../features/player/FigurePlayerInfo'
import { CharacterFigure } from '../../render/CharacterFigure'
import type { CharacterInfo } from '../../render/CharacterInfo'
import { PlayerCharacterInfo } from '../../render/PlayerCharacterInfo'
import type { Text } from '../widgets/QVNode'
import { QVNode } from '../widgets/QVNode'

/** A player as the others see him, or the id of a figure's template. */
export type Somebody = Pick<FigurePlayerInfo, 'career' | 'characterInfo'> | number

export interface FigureOptions {
  dir?: number
  x?: number
  y?: number
  scale?: number
  anima?: Anima
  /** It stands like a picture. */
  isStill?: boolean
  zOrder?: number
  /** Without his mount, for which not every place has room. */
  isOnFoot?: boolean
}

/** Puts somebody into the place that the layout has for a figure, instead of who stood there. */
export function showFigure(owner: QVNode, name: string, who: Somebody | null, options: FigureOptions = {}) {
  const place = owner.find(name)
  const known = place.children.find(child => child instanceof WindowFigure)
  const figure = known ?? owner.put(name, new WindowFigure(), options.zOrder)
  figure.show(who, options)
}

class WindowFigure extends QVNode {
  private figure: CharacterFigure | null = null
  private info: CharacterInfo | null = null
  /** Who stands there, or how he looks, and in which way. */
  private shown: readonly unknown[] = []

  show(who: Somebody | null, options: FigureOptions) {
    const { dir = DirType.rightBottom, x = 0, y = 0, scale = 1, anima = AnimaTypeTable.stand } = options
    this.setPosition(x, y)
    const look = who && typeof who !== 'number' ? describeLook(who) : who
    const shown = [look, dir, scale, anima, options.isStill, options.isOnFoot]
    // Made anew, it would be gone until its pictures are there.
    if (shown.every((each, i) => each === this.shown[i])) return
    this.shown = shown
    this.figure = this.drop(this.figure)
    this.info = this.drop(this.info)
    if (who === null) return
    this.info = this.own(
      typeof who === 'number' ? facade.getCharacterInfo(who, anima) : copyLook(who, options.isOnFoot),
    )
    this.figure = this.own(new CharacterFigure(this.info))
    if (options.isStill) this.figure.stillAnima()
    this.figure.init(dir, this)
    this.figure.setScale(scale)
  }
}

const describeLook = ({ career, characterInfo }: Exclude<Somebody, number>) =>
  JSON.stringify([career, characterInfo.getStyleList()])

/** The model may clear its lists while the window is still open. */
function copyLook({ career, characterInfo }: Exclude<Somebody, number>, isOnFoot = false) {
  const info = new PlayerCharacterInfo(CommonStaticType.style_player, { career })
  info.updateStyle({ ...characterInfo.getStyleList() })
  if (isOnFoot) info.setIsHorse(false)
  return info
}

/** One of the first three of a ranking. */
export interface Winner {
  name: Text
  value: Text
  player: Somebody | null
}

/** The names of the layout; "#" stands for the place, 1 to 3. */
export interface PodiumNames {
  name: string
  value: string
  figure: string
  /** What is seen only beside a winner. */
  marks?: readonly string[]
}

const NOBODY = '虚位以待'

/** The first three of a ranking with their figures. */
export function showPodium(
  owner: QVNode,
  winners: readonly (Winner | null | undefined)[],
  { name, value, figure, marks = [] }: PodiumNames,
  options?: FigureOptions,
) {
  for (const place of ['1', '2', '3']) {
    const winner = winners[Number(place) - 1]
    const at = (text: string) => text.replace('#', place)
    owner.setTexts({ [at(name)]: winner?.name ?? NOBODY, [at(value)]: winner?.value })
    owner.reveal(Boolean(winner), ...marks.map(at))
    showFigure(owner, at(figure), winner?.player ?? null, { ...options, isOnFoot: true })
  }
}
