import { Container, Sprite as PixiSprite, Rectangle, Texture } from 'pixi.js'
import '../../src/engine/clipping'
import '../../src/engine/drawingBatch'
import { fashions, items } from '../../sandbox/content/ids'
import type { AnimaInfo } from '../../src/data/AnimaInfo'
import { AnimaTypeTable as animas } from '../../src/data/AnimaTypeTable'
import { CommonStaticType as styles } from '../../src/data/CommonStaticType'
import { DirType } from '../../src/data/DirType'
import { engine } from '../../src/engine/engine'
import type { Frame } from '../../src/engine/Frame'
import { Node } from '../../src/engine/Node'
import { WebFiles } from '../../src/engine/WebFiles'
import { CharacterFigure } from '../../src/render/CharacterFigure'
import { PlayerCharacterInfo } from '../../src/render/PlayerCharacterInfo'
import { fillAllTables } from '../support/fillAllTables'
import { makeRoots } from '../support/roots'
import { measurePictures, PICTURE_HEIGHT, PICTURE_WIDTH, type Picture } from './measurePictures'

/**
 * Draws a hundred players who walk and fight in two versions: with the game's figures, and directly with the renderer.
 */

const FIGURE_COUNT = 100
const LAYERS_PER_FIGURE = 4
const FRAMES_BETWEEN_SORTS = 5
const LOADING_FRAMES = 60
/** In each round a player first walks and then attacks. Both times are in frames. */
const ROUND_TIME = 240
const ATTACK_TIME = 80

const directions = [DirType.leftBottom, DirType.rightBottom, DirType.leftTop, DirType.rightTop]
const looks = [
  { career: 1, cloth: 0, weapon: items.ironSword, wing: fashions.crane },
  { career: 1, cloth: fashions.jadeRobe, weapon: items.jadeSword, wing: fashions.phoenix },
  { career: 1, cloth: fashions.crimsonRobe, weapon: items.flameSword, wing: fashions.crane },
  { career: 2, cloth: 0, weapon: items.silkFan, wing: fashions.phoenix },
  { career: 2, cloth: fashions.jadeDress, weapon: items.jadeFan, wing: fashions.crane },
  { career: 2, cloth: fashions.crimsonDress, weapon: items.phoenixFan, wing: fashions.phoenix },
]

/** The place and the action of a player, which both versions draw. */
class Fighter {
  /** Set by `figures.ts` to measure players who only walk. */
  static isPeaceful = false
  x = 0
  y = 0
  dir = directions[0]!
  depth = 0
  isFighting = false

  constructor(readonly index: number) {}

  /** The players begin their rounds at different times, walk along wavy lines, and turn after each round. */
  act(time: number) {
    const age = time + this.index * 17
    const round = Math.floor(age / ROUND_TIME)
    this.isFighting = !Fighter.isPeaceful && age % ROUND_TIME > ROUND_TIME - ATTACK_TIME
    this.dir = directions[(round + this.index) % directions.length]!
    if (this.isFighting) return
    this.x = (this.index * 37 + age) % PICTURE_WIDTH
    this.y = 80 + ((this.index * 53) % 480) + 30 * Math.sin(age / 60)
  }

  makeInfo() {
    const { career, cloth, weapon, wing } = looks[this.index % looks.length]!
    const info = new PlayerCharacterInfo(styles.style_player, { career })
    info.updateStyle({
      [styles.style_fashion_cloth]: cloth,
      [styles.style_Weapon]: weapon,
      [styles.style_fashion_wing]: wing,
    })
    return info
  }
}

const fighters = Array.from({ length: FIGURE_COUNT }, (_, i) => new Fighter(i))
const order = [...fighters]

/** Moves the players, which is the same work for both versions. */
function prepare(time: number) {
  for (const fighter of fighters) fighter.act(time)
  if (time % FRAMES_BETWEEN_SORTS !== 0) return
  order.sort((one, other) => other.y - one.y)
  for (let i = 0; i < order.length; i++) order[i]!.depth = i * LAYERS_PER_FIGURE
}

// ---- with the game's figures

class GameFigure {
  private readonly figure: CharacterFigure
  private isFighting = false

  constructor(
    private readonly fighter: Fighter,
    layer: Node,
  ) {
    this.figure = new CharacterFigure(fighter.makeInfo())
    this.figure.init(fighter.dir, layer)
  }

  update() {
    const { fighter, figure } = this
    figure.move(fighter.x, fighter.y)
    figure.updateDir(fighter.dir)
    figure.setZIndex(fighter.depth)
    if (this.isFighting === fighter.isFighting) return
    // A figure refuses another animation until its attack is over. Then it is asked again in the next frame.
    const isPlaying = figure.playAnima(fighter.isFighting ? animas.attack : animas.walk)
    if (isPlaying) this.isFighting = fighter.isFighting
  }
}

async function makeGamePicture(): Promise<Picture> {
  const { scene } = makeRoots()
  engine.files.device = await WebFiles.open()
  fillAllTables()
  scene.view.scale.y = -1
  scene.view.position.y = PICTURE_HEIGHT
  const layer = new Node()
  layer.enableRenderGroup()
  scene.addChild(layer)
  const figures = fighters.map(fighter => new GameFigure(fighter, layer))
  for (let i = 0; i < LOADING_FRAMES; i++) {
    engine.step()
    while (engine.files.pending > 0) await new Promise(resolve => setTimeout(resolve, 1))
  }
  return {
    root: scene.view,
    update() {
      for (const figure of figures) figure.update()
      engine.step()
    },
  }
}

// ---- directly with the renderer

interface Layer {
  sprite: PixiSprite
  walk: readonly Texture[]
  attack: readonly Texture[]
  /** Index of the layer in the figure, where empty layers count, too. */
  index: number
}

/** Draws a player without the game's figures: the renderer gets the same sprites from the same atlases directly. */
class DirectFigure {
  private readonly layers: readonly Layer[]
  private age = 0
  private isFighting = false

  constructor(
    private readonly fighter: Fighter,
    container: Container,
  ) {
    const { picPaths } = fighter.makeInfo().getLayerPaths(animas.playerWalk1)
    this.layers = picPaths.flatMap((path, index) => {
      if (!path) return []
      const sprite = new PixiSprite({ anchor: 0.5 })
      container.addChild(sprite)
      const cutFrames = (anima: AnimaInfo) =>
        anima.frames[index]!.map(suffix => cutTexture(`1_${path}_${anima.id}_${suffix}`))
      return { sprite, walk: cutFrames(animas.playerWalk1), attack: cutFrames(animas.playerAttack), index }
    })
  }

  update() {
    const { fighter } = this
    if (this.isFighting !== fighter.isFighting) {
      this.isFighting = fighter.isFighting
      this.age = 0
    }
    this.age++
    const anima = fighter.isFighting ? animas.playerAttack : animas.playerWalk1
    const isUp = fighter.dir === DirType.leftTop || fighter.dir === DirType.rightTop
    const isLeft = fighter.dir === DirType.leftTop || fighter.dir === DirType.leftBottom
    const isNewFrame = this.age % anima.framePlayCount === 0
    const firstFrame = anima.getDirOffset(fighter.dir)
    const frame = firstFrame + (Math.floor(this.age / anima.framePlayCount) % anima.frameCount)
    const [ordersFromBehind, , ordersFromFront] = anima.layerOrders
    const orders = (isUp ? ordersFromBehind : ordersFromFront)!
    for (const { sprite, walk, attack, index } of this.layers) {
      sprite.position.set(fighter.x, PICTURE_HEIGHT - fighter.y)
      sprite.zIndex = fighter.depth + orders[index]!
      if (!isNewFrame) continue
      sprite.scale.set(isLeft ? -1 : 1, 1)
      sprite.texture = (fighter.isFighting ? attack : walk)[frame]!
    }
  }
}

function makeRendererPicture(): Picture {
  const root = new Container()
  const container = new Container({ isRenderGroup: true, sortableChildren: true })
  root.addChild(container)
  const figures = fighters.map(fighter => new DirectFigure(fighter, container))
  return {
    root,
    update() {
      for (const figure of figures) figure.update()
    },
  }
}

const textures = new Map<string, Texture>()

/** Returns the texture of a frame. All figures share it. */
function cutTexture(name: string) {
  const frame = engine.frames.get(name)
  if (!frame) throw new Error(`There is no ${name}`)
  const texture = textures.get(name) ?? toTexture(frame)
  textures.set(name, texture)
  return texture
}

function toTexture({ texture, width, height, left, right, bottom, top, u0, v0 }: Frame) {
  const { source } = texture
  const size = [right - left, top - bottom] as const
  return new Texture({
    source,
    frame: new Rectangle(u0 * source.width, v0 * source.height, ...size),
    trim: new Rectangle(left, height - top, ...size),
    orig: new Rectangle(0, 0, width, height),
  })
}

const ours = await makeGamePicture()
await measurePictures({ ours, direct: makeRendererPicture() }, prepare)
Object.assign(window, { Fighter })
