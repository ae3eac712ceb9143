import { facade, gameData } from '../../core/roots'
import { type Anima, AnimaTypeTable } from '../../data/AnimaTypeTable'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import type { FigurePlayerInfo } from '../../features/player/FigurePlayerInfo'
import { CharacterFigure } from '../../render/CharacterFigure'
import type { CharacterInfo } from '../../render/CharacterInfo'
import { PlayerCharacterInfo } from '../../render/PlayerCharacterInfo'
import type { Text } from '../widgets/QVNode'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

/** How far a player's feet are below the middle of his figure, in points. */
export const FEET_TO_CENTER = 20
const SHADOW_Z_ORDER = -1

type PlayerLook = Pick<FigurePlayerInfo, 'career' | 'characterInfo'>
/** What a figure is made from: a player, or the id of a figure template. */
export type FigureSource = PlayerLook | number

export interface FigureOptions {
  dir?: number
  x?: number
  y?: number
  scale?: number
  anima?: Anima
  /** Shows only the first frame of the animation. */
  isStill?: boolean
  zOrder?: number
  /** Hides the mount, for places that are too small for it. */
  isOnFoot?: boolean
  /** By default only players have a shadow, since other figures often hover over a glowing circle. */
  hasShadow?: boolean
}

/** Shows a figure at a place of the layout. It replaces the previous one; with null the place becomes empty. */
export function showFigure(
  owner: QVNode,
  name: string,
  source: FigureSource | null,
  options: FigureOptions = {},
) {
  const place = owner.find(name)
  const existing = place.children.find(child => child instanceof WindowFigure)
  const figure = existing ?? owner.put(name, new WindowFigure(), options.zOrder)
  figure.show(source, options)
}

/**
 * Adds the shadow of a figure that is centred at (0, 0), with its feet `footOffset` points below. The shadow waits until
 * the pictures of the figure are loaded.
 */
export function addShadow(owner: QVNode, figure: CharacterFigure, footOffset: number) {
  const shadow = owner.addOwn(new QVSprite(), SHADOW_Z_ORDER)
  shadow.setFrame('sceneShadow.png')
  shadow.y = -footOffset
  shadow.visible = false
  const wait = shadow.eachFrame(() => {
    if (!figure.hasPicture) return
    shadow.visible = true
    shadow.drop(wait)
  })
  return shadow
}

class WindowFigure extends QVNode {
  private figure: CharacterFigure | null = null
  private shadow: QVSprite | null = null
  private info: CharacterInfo | null = null
  /** The look and options of the current figure, to notice when nothing has changed. */
  private shownState: readonly unknown[] = []

  show(source: FigureSource | null, options: FigureOptions) {
    const { dir, x = 0, y = 0, scale, anima, isStill, isOnFoot } = options
    this.setPosition(x, y)
    const state = [getLookKey(source), dir, scale, anima, isStill, isOnFoot]
    // A new figure would be invisible until its pictures are loaded, so an unchanged one is kept.
    if (state.every((value, i) => value === this.shownState[i])) return
    this.shownState = state
    this.figure = this.drop(this.figure)
    this.info = this.drop(this.info)
    this.shadow = this.drop(this.shadow)
    if (source !== null) this.createFigure(source, options)
  }

  private createFigure(source: FigureSource, options: FigureOptions) {
    const { dir = DirType.rightBottom, scale = 1, anima = AnimaTypeTable.stand, isStill, isOnFoot } = options
    const isPlayer = typeof source !== 'number'
    const info = isPlayer ? copyLook(source, isOnFoot) : facade.getCharacterInfo(source, anima)
    this.info = this.own(info)
    this.figure = this.own(new CharacterFigure(info))
    if (isStill) this.figure.stillAnima()
    this.figure.init(dir, this)
    this.figure.setScale(scale)
    const hasShadow = options.hasShadow ?? isPlayer
    if (!hasShadow) return
    this.shadow = addShadow(this, this.figure, scale * getFootOffset(source, info))
    this.shadow.setScale(scale)
  }
}

/**
 * How far the feet are below the figure's middle, in points. Only known for a player after `figure.init`, since he may
 * ride.
 */
function getFootOffset(source: FigureSource, info: CharacterInfo) {
  if (info instanceof PlayerCharacterInfo) return info.getYOffset() || FEET_TO_CENTER
  const figure = gameData.allTemplates.figureTemplateList.getFigure(Number(source))
  return figure?.getFootOffset() ?? FEET_TO_CENTER
}

/** Two sources with the same key look the same. */
function getLookKey(source: FigureSource | null) {
  if (source === null || typeof source === 'number') return source
  return JSON.stringify([source.career, source.characterInfo.getStyleList()])
}

/** Copies the look, because the player's model may be cleared while the window is still open. */
function copyLook({ career, characterInfo }: PlayerLook, isOnFoot = false) {
  const info = new PlayerCharacterInfo(CommonStaticType.style_player, { career })
  info.updateStyle({ ...characterInfo.getStyleList() })
  if (isOnFoot) info.setIsHorse(false)
  return info
}

/** One of the first three in a ranking. */
export interface Winner {
  name: Text
  value: Text
  player: FigureSource | null
}

/** The layout names of the widgets for the first three ranks. "#" stands for the rank. */
export interface PodiumNames {
  name: string
  value: string
  figure: string
  /** Further widgets, which are hidden if nobody has the rank. */
  marks?: readonly string[]
}

const NO_WINNER = '虚位以待'

/** Shows the first three of a ranking with their figures, names and scores. */
export function showPodium(
  owner: QVNode,
  winners: readonly (Winner | null | undefined)[],
  { name, value, figure, marks = [] }: PodiumNames,
  options?: FigureOptions,
) {
  for (const rank of [1, 2, 3]) {
    const winner = winners[rank - 1]
    const withRank = (layoutName: string) => layoutName.replace('#', String(rank))
    owner.setTexts({ [withRank(name)]: winner?.name ?? NO_WINNER, [withRank(value)]: winner?.value })
    owner.reveal(Boolean(winner), ...marks.map(withRank))
    showFigure(owner, withRank(figure), winner?.player ?? null, { ...options, isOnFoot: true })
  }
}
