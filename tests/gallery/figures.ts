import { fashions, figurePictures, items } from '../../sandbox/content/ids'
import { facade, gameData } from '../../src/core/roots'
import { type Anima, AnimaTypeTable as animas } from '../../src/data/AnimaTypeTable'
import { CommonStaticType as styles } from '../../src/data/CommonStaticType'
import { DirType } from '../../src/data/DirType'
import { CharacterFigure } from '../../src/render/CharacterFigure'
import type { CharacterInfo } from '../../src/render/CharacterInfo'
import { PlayerCharacterInfo } from '../../src/render/PlayerCharacterInfo'
import { playOn, Sheet } from './Sheet'

/** In which the game shows its figures; the left ones are the right ones mirrored. */
const DIRECTIONS = [DirType.leftBottom, DirType.rightBottom, DirType.leftTop, DirType.rightTop]
/** Frames until every atlas is there. */
const LOADING = 120
/** Frames until a player's and a creature's blow lands. */
const PLAYERS_MOMENT = 40
const CREATURES_MOMENT = 24

/** One figure in one action, once for each direction. */
interface Act {
  info: CharacterInfo
  request: Anima
  /** From its place on the ground to the middle of its picture. */
  foot: number
}

/** Rows of figures, all in the middle of what they do. */
async function perform(rows: readonly (readonly Act[])[], height: number, moment: number) {
  const sheet = new Sheet(rows[0]!.length * DIRECTIONS.length, rows.length)
  const scale = sheet.cellHeight / height
  const figures = rows.flatMap((row, i) =>
    row.flatMap(({ info, request, foot }, j) =>
      DIRECTIONS.map((dir, k) => {
        const figure = new CharacterFigure(info)
        figure.init(dir, sheet, i * 10)
        const { x, y } = sheet.getPlace(j * DIRECTIONS.length + k, i)
        figure.setScale(scale)
        figure.move(x, y + foot * scale)
        return { figure, request }
      }),
    ),
  )
  await playOn(LOADING)
  for (const { figure, request } of figures) figure.playAnima(request)
  await playOn(moment)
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
  const onFoot = [animas.stand, animas.walk, animas.attack, animas.dead].map(request =>
    heroes.map(hero => ({ info: dress(hero, false), request, foot: 20 })),
  )
  const riding = [animas.stand, animas.walk].map(request =>
    heroes.map(hero => ({ info: dress(hero, true), request, foot: 40 })),
  )
  return perform([...onFoot, ...riding], 200, PLAYERS_MOMENT)
}

// ---- the others

type Name = keyof typeof figurePictures

function act(name: Name, request: Anima): Act {
  const id = figurePictures[name]
  const row = gameData.allTemplates.figureTemplateList.getFigure(id)!
  return { info: facade.getCharacterInfo(id, animas.stand), request, foot: row.getOffsetY() }
}

/** A row for each action. */
function showCreatures(names: readonly Name[], requests: readonly Anima[], height: number) {
  const rows = requests.map(request => names.map(name => act(name, request)))
  return perform(rows, height, CREATURES_MOMENT)
}

const { stand, walk, attack, monsterDead } = animas
const fight = [stand, walk, attack, monsterDead]

export const figureSheets = {
  newcomers: () => showHeroes(newcomers),
  jadeHeroes: () => showHeroes(jadeHeroes),
  crimsonHeroes: () => showHeroes(crimsonHeroes),
  monsters: () => showCreatures(['bambooSprite', 'greyWolf'], fight, 180),
  spirits: () => showCreatures(['foxSpirit', 'caveGhost'], fight, 190),
  golem: () => showCreatures(['stoneGolem'], fight, 230),
  bullKing: () => showCreatures(['bullKing'], fight, 350),
  pets: () => showCreatures(['littlePanda', 'blueDragonling', 'fireSparrow'], fight.slice(0, 3), 260),
  townspeople: () => showCreatures(['elder', 'smith', 'herbalist', 'beastMaster', 'envoy'], [stand], 900),
}
