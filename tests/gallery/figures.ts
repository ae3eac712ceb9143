import { cast } from '../../sandbox/art/figures/cast'
import { fashions, figurePictures, items } from '../../sandbox/content/ids'
import { facade, gameData } from '../../src/core/roots'
import { type Anima, AnimaTypeTable as animas } from '../../src/data/AnimaTypeTable'
import { CommonStaticType as styles } from '../../src/data/CommonStaticType'
import { DirType } from '../../src/data/DirType'
import { CharacterFigure } from '../../src/render/CharacterFigure'
import type { CharacterInfo } from '../../src/render/CharacterInfo'
import { PlayerCharacterInfo } from '../../src/render/PlayerCharacterInfo'
import { playOn, Sheet } from './Sheet'

/** The directions of the game's figures. Those to the left are mirrored. */
const DIRECTIONS = [DirType.leftBottom, DirType.rightBottom, DirType.leftTop, DirType.rightTop]
/** Frames until all atlases are loaded. */
const LOADING_FRAMES = 120
/** Frames until the attack of a player and of a creature hits. */
const PLAYER_HIT_FRAME = 40
const CREATURE_HIT_FRAME = 24

/** A figure with one animation, which is shown in each direction. */
interface Pose {
  info: CharacterInfo
  animation: Anima
  /** The distance from the ground under the figure to the middle of its picture. */
  footOffset: number
}

/** Shows rows of figures, all in the middle of their animations. */
async function showPoses(rows: readonly (readonly Pose[])[], height: number, frames: number) {
  const sheet = new Sheet(rows[0]!.length * DIRECTIONS.length, rows.length)
  const scale = sheet.cellHeight / height
  const figures: { figure: CharacterFigure; animation: Anima }[] = []
  for (const [row, poses] of rows.entries()) {
    let column = 0
    for (const { info, animation, footOffset } of poses) {
      for (const direction of DIRECTIONS) {
        const figure = new CharacterFigure(info)
        figure.init(direction, sheet, row * 10)
        const { x, y } = sheet.getPlace(column++, row)
        figure.setScale(scale)
        figure.move(x, y + footOffset * scale)
        figures.push({ figure, animation })
      }
    }
  }
  await playOn(LOADING_FRAMES)
  for (const { figure, animation } of figures) figure.playAnima(animation)
  await playOn(frames)
}

// ---- players

interface Hero {
  career: number
  cloth?: number
  weapon: number
  wing?: number
  mount: number
}

const { deer, tiger, crane, phoenix, jadeRobe, crimsonRobe, jadeDress, crimsonDress } = fashions

const newcomers: Hero[] = [
  { career: 1, weapon: items.ironSword, mount: deer },
  { career: 2, weapon: items.silkFan, mount: tiger },
]

const jadeHeroes: Hero[] = [
  { career: 1, cloth: jadeRobe, weapon: items.jadeSword, wing: crane, mount: tiger },
  { career: 2, cloth: jadeDress, weapon: items.jadeFan, wing: crane, mount: deer },
]

const crimsonHeroes: Hero[] = [
  { career: 1, cloth: crimsonRobe, weapon: items.flameSword, wing: phoenix, mount: deer },
  { career: 2, cloth: crimsonDress, weapon: items.phoenixFan, wing: phoenix, mount: tiger },
]

function dress({ career, cloth = 0, weapon, wing = 0, mount }: Hero, isRiding: boolean) {
  const info = new PlayerCharacterInfo(styles.style_player, { career })
  info.updateStyle({
    [styles.style_fashion_cloth]: cloth,
    [styles.style_Weapon]: weapon,
    [styles.style_fashion_wing]: wing,
    [styles.style_fashion_horse]: mount,
    [styles.style_isHorse]: isRiding,
  })
  return info
}

function showHeroes(heroes: readonly Hero[]) {
  const onFoot = [animas.stand, animas.walk, animas.attack, animas.dead].map(animation =>
    heroes.map(hero => ({ info: dress(hero, false), animation, footOffset: 20 })),
  )
  const riding = [animas.stand, animas.walk].map(animation =>
    heroes.map(hero => ({ info: dress(hero, true), animation, footOffset: 40 })),
  )
  return showPoses([...onFoot, ...riding], 200, PLAYER_HIT_FRAME)
}

// ---- monsters, pets and townspeople

type FigureName = keyof typeof figurePictures

function makePose(name: FigureName, animation: Anima): Pose {
  const id = figurePictures[name]
  const row = gameData.allTemplates.figureTemplateList.getFigure(id)!
  return { info: facade.getCharacterInfo(id, animas.stand), animation, footOffset: row.getOffsetY() }
}

/** Shows a row for each animation. */
function showCreatures(names: readonly FigureName[], animations: readonly Anima[], height: number) {
  const rows = animations.map(animation => names.map(name => makePose(name, animation)))
  return showPoses(rows, height, CREATURE_HIT_FRAME)
}

const { stand, walk, attack, monsterDead } = animas
/** Above the head of a creature, for its attacks. In pixels of its picture. */
const ROOM_FOR_ATTACKS = 100

/** A sheet for each monster and each pet, under its name in `figurePictures`. */
const creatureSheets = Object.fromEntries(
  (Object.keys(cast) as FigureName[]).flatMap(name => {
    const look = cast[name]
    if (look.layer !== 'monster' && look.layer !== 'pet') return []
    const animations = look.layer === 'pet' ? [stand, walk, attack] : [stand, walk, attack, monsterDead]
    return [[name, () => showCreatures([name], animations, look.height + ROOM_FOR_ATTACKS)]]
  }),
)

export const figureSheets = {
  newcomers: () => showHeroes(newcomers),
  jadeHeroes: () => showHeroes(jadeHeroes),
  crimsonHeroes: () => showHeroes(crimsonHeroes),
  ...creatureSheets,
  townspeople: () =>
    showCreatures(['elder', 'smith', 'herbalist', 'beastMaster', 'envoy', 'hunter'], [stand], 900),
}
