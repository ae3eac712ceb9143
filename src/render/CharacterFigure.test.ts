import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../tests/support/FakeFiles'
import { fillTable } from '../../tests/support/fillTable'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { AnimaTypeTable as animas } from '../data/AnimaTypeTable'
import { CommonStaticType as styles } from '../data/CommonStaticType'
import { DirType } from '../data/DirType'
import { BuffStateTemplateInfo } from '../data/templates/BuffStateTemplateList'
import { FashionTemplateInfo } from '../data/templates/FashionTemplateList'
import { FigureTemplateInfo } from '../data/templates/FigureTemplateList'
import { engine } from '../engine/engine'
import { countReferences, Node } from '../engine/Node'
import type { Sprite } from '../engine/Sprite'
import { filled } from '../net/wire'
import { CharacterFigure } from './CharacterFigure'
import { CharacterInfo, type StyleList } from './CharacterInfo'
import { PlayerCharacterInfo } from './PlayerCharacterInfo'

const MINUTE = 60_000
const PLAYER_FRAMES = { 6: 6, 2: 6, 8: 4, 7: 6, 3: 28, 5: 1 }
const MONSTER_FRAMES = { 6: 4, 2: 4, 3: 4, 5: 1 }

const pictures = ['110800', 'robe1', 'robe2', 'robe3', 'sword', 'horse', 'wing']
const fashions: Record<string, number> = {
  robe1: 201,
  robe2: 202,
  robe3: 203,
  sword: 204,
  horse: 205,
  wing: 206,
}
const CHANGED = 60

let files: FakeFiles
let clock: number
let container: Node
let figures: CharacterFigure[] = []

beforeEach(() => {
  clock = 1_000_000
  engine.now = () => clock
  makeRoots()
  gameData.serverTime.syncTime(1_500_000_000)
  files = FakeFiles.install()
  for (const name of pictures)
    files.frames.set(`res/imgs/player/${name}.plist`, frameNames('1', name, PLAYER_FRAMES))
  files.frames.set('res/imgs/monster/tiger.plist', frameNames('8', 'tiger', MONSTER_FRAMES))
  fillTable(gameData.allTemplates.figureTemplateList, [
    ...Object.entries(fashions).map(([path, id]) =>
      filled(FigureTemplateInfo, { id, type: styles.style_Cloth, _path: path }),
    ),
    filled(FigureTemplateInfo, { id: 1, type: styles.style_monster, _path: 'tiger', frameType: 1 }),
  ])
  fillTable(
    gameData.allTemplates.fashionTemplateList,
    Object.values(fashions).map(id => filled(FashionTemplateInfo, { templateId: id, figureId: id })),
  )
  fillTable(gameData.allTemplates.buffStateTemplateList, [
    filled(BuffStateTemplateInfo, { id: CHANGED, effect: 1 }),
  ])
  container = new Node()
})

afterEach(async () => {
  // All tests share the engine's caches, so they must be emptied.
  for (const figure of figures) figure.dispose()
  figures = []
  clock += 3 * MINUTE
  await playFrames(4)
})

function frameNames(kind: string, path: string, counts: Record<number, number>) {
  return Object.entries(counts).flatMap(([action, count]) =>
    [200, 400].flatMap(first =>
      Array.from({ length: count }, (_, i) => `${kind}_${path}_${action}_${first + i}.png`),
    ),
  )
}

const robe = (n: number) => ({ [styles.style_fashion_cloth]: fashions[`robe${n}`]! })
const sword = { [styles.style_ShenBin]: fashions.sword! }
const horse = { [styles.style_fashion_horse]: fashions.horse! }
const wing = { [styles.style_fashion_wing]: fashions.wing! }
const riding = { [styles.style_isHorse]: true }
const changed = { [styles.style_Buff]: CHANGED }

async function showPlayer(styleList: StyleList = {}, dir: number = DirType.rightBottom) {
  const info = new PlayerCharacterInfo(styles.style_player, { career: 1 })
  info.updateStyle(styleList)
  const over = vi.fn()
  const figure = new CharacterFigure(info, over, {})
  figures.push(figure)
  figure.init(dir, container, 10)
  await playFrames(20)
  return { info, figure, over }
}

/** The names of the visible frames, in the order in which they are drawn. */
const shown = () =>
  (container.children as Sprite[]).map(sprite => sprite.getSpriteFrame()?.name.replace('.png', ''))

/** The atlases that are in memory. */
const loaded = () =>
  pictures
    .concat('tiger')
    .filter(
      name =>
        engine.textures.get(`res/imgs/player/${name}.png`) ??
        engine.textures.get(`res/imgs/monster/${name}.png`),
    )

test('a figure walks frame by frame, and turns at once with all its layers', async () => {
  const { figure } = await showPlayer({ ...sword, ...wing })
  expect(figure.playAnima(animas.walk)).toBe(true)
  await playFrames(7)
  expect(shown()).toEqual(['1_wing_6_200', '1_sword_6_200', '1_110800_6_200'])
  await playFrames(1)
  expect(shown()).toEqual(['1_wing_2_200', '1_sword_2_200', '1_110800_2_200'])

  figure.updateDir(DirType.leftTop)
  expect(shown()).toEqual(['1_110800_2_400', '1_sword_2_400', '1_wing_2_400'])
  expect(container.children.map(sprite => sprite.scaleX)).toEqual([-1, -1, -1])
  await playFrames(8)
  expect(figure.playAnima(animas.walk)).toBe(false)
  await playFrames(5 * 8)
  expect(shown()[0]).toBe('1_110800_2_400')
  figure.updateDir(DirType.top)
  await playFrames(8)
  expect([shown().at(-1), container.children[0]!.scaleX]).toEqual(['1_110800_2_201', 1])
})

test('an attack lasts 80 ticks from the last request, and can be stopped early', async () => {
  const { figure, over } = await showPlayer(sword)
  figure.playAnima(animas.attack)
  await playFrames(40)
  expect([figure.playAnima(animas.walk), figure.playAnima(animas.attack)]).toEqual([false, false])
  await playFrames(79)
  expect(over).not.toHaveBeenCalled()
  await playFrames(1)
  expect(over.mock.calls).toEqual([[animas.playerAttack]])

  expect(figure.playAnima(animas.stand)).toBe(true)
  figure.playAnima(animas.attack)
  await playFrames(5)
  figure.stopAttack()
  expect(over).toHaveBeenCalledTimes(2)
  expect(figure.playAnima(animas.walk)).toBe(true)
  figure.stopAttack()
  expect(over).toHaveBeenCalledTimes(2)
})

test('after thirty quick changes a figure has the last look, and keeps no other atlas', async () => {
  const { info, figure } = await showPlayer(robe(1))
  const looks = [
    { ...robe(2), ...sword },
    { ...robe(3), ...horse, ...riding },
    { ...robe(1), ...horse, ...sword },
    changed,
    { ...robe(2), ...wing },
  ]
  for (let i = 0; i < 30; i++) {
    info.updateStyle({ ...looks[i % looks.length] })
    figure.playAnima([animas.stand, animas.walk, animas.attack][i % 3]!)
    if (i % 7 === 0) files.hold()
    if (i % 7 === 4) files.release()
    await playFrames(2)
  }
  files.release()
  info.updateStyle({ ...robe(3), ...sword })
  figure.stopAttack()
  figure.playAnima(animas.stand)
  await playFrames(30)
  expect(shown().map(name => name?.replace(/_\d+$/, ''))).toEqual(['1_sword_6', '1_robe3_6'])

  clock += 3 * MINUTE
  await playFrames(4)
  expect(loaded()).toEqual(['robe3', 'sword'])
  figure.dispose()
  clock += 3 * MINUTE
  await playFrames(4)
  expect(loaded()).toEqual([])
})

test('the old look stays until the new one is loaded, even if that is replaced meanwhile', async () => {
  const { info } = await showPlayer(robe(1))
  files.hold()
  info.updateStyle({ ...robe(2), ...sword })
  await playFrames(4)
  info.updateStyle({ ...robe(3), ...sword })
  clock += 3 * MINUTE
  await playFrames(4)
  expect([shown(), loaded()]).toEqual([[expect.stringMatching('1_robe1_6_20')], ['robe1']])
  files.release()
  await playFrames(20)
  expect(shown().map(name => name?.replace(/_\d+$/, ''))).toEqual(['1_sword_6', '1_robe3_6'])
})

test('a player who mounts is drawn standing until his mount is loaded', async () => {
  const { info } = await showPlayer(horse)
  files.hold()
  info.setIsHorse(true)
  await playFrames(30)
  expect(shown()).toEqual(['1_110800_6_201'])
  files.release()
  await playFrames(1)
  expect(shown()).toEqual(['1_horse_8_200', '1_110800_8_200'])
  info.setIsHorse(false)
  expect(shown()).toEqual(['1_110800_6_200'])
})

test('a rider who attacks again while his mount is reloaded continues the attack', async () => {
  const { figure } = await showPlayer({ ...horse, ...riding })
  figure.playAnima(animas.attack)
  clock += 3 * MINUTE
  await playFrames(80)
  expect(loaded()).toEqual(['110800'])
  files.hold()
  figure.playAnima(animas.stand)
  await playFrames(4)
  figure.playAnima(animas.attack)
  files.release()
  await playFrames(20)
  expect(shown()).toEqual([expect.stringMatching('1_110800_3_2')])
})

test('a buff can transform a player during an attack, and back', async () => {
  const { info, figure, over } = await showPlayer({ ...robe(1), ...sword })
  figure.playAnima(animas.attack)
  await playFrames(20)
  info.updateStyle({ ...robe(1), ...sword, ...changed })
  await playFrames(8)
  expect(shown()).toEqual(['8_tiger_3_200'])
  await playFrames(40)
  expect(over.mock.calls).toEqual([[animas.monsterAttack]])
  figure.setUseBuffChange(false)
  info.reflesh()
  await playFrames(8)
  expect(shown()).toEqual([expect.stringMatching('1_robe1_3_20')])
})

test('a figure that was hidden while it loaded stays hidden until it is shown', async () => {
  files.hold()
  const { figure } = await showPlayer()
  figure.hide()
  figure.setAlpha(100)
  figure.move(3, 4)
  files.release()
  await playFrames(10)
  expect(shown()).toEqual([])
  figure.show()
  expect(container.children).toMatchObject([{ x: 3, y: 4, opacity: 100, zOrder: 13 }])
  figure.setZIndex(20)
  figure.setColor({ r: 160, g: 160, b: 160 })
  expect(container.children).toMatchObject([{ zOrder: 23, color: { r: 160 } }])
  figure.setColor(null)
  expect(container.children).toMatchObject([{ color: { r: 255, g: 255, b: 255 } }])
})

test('a silhouette is shown until the first picture of a figure is loaded', async () => {
  files.hold()
  const { figure } = await showPlayer()
  figure.show()
  expect(container.children).toHaveLength(1)
  files.release()
  await playFrames(10)
  expect(shown()).toEqual([expect.stringMatching('1_110800_6_20')])
})

test('a figure that is disposed while it loads leaves nothing behind', async () => {
  const before = [countReferences(), facade.ticker.getTickCount()]
  files.hold()
  const { info, figure, over } = await showPlayer({ ...robe(1), ...sword })
  figure.dispose()
  files.release()
  await playFrames(10)
  clock += 3 * MINUTE
  await playFrames(4)
  expect([countReferences(), facade.ticker.getTickCount()]).toEqual(before)
  expect([info.getListenerCount(), loaded(), shown(), over.mock.calls]).toEqual([0, [], [], []])
})

test('a disposed figure plays no animation', async () => {
  const { figure } = await showPlayer()
  figure.dispose()
  clock += 3 * MINUTE
  await playFrames(4)
  const ticks = facade.ticker.getTickCount()
  expect(figure.playAnima(animas.walk)).toBe(false)
  await playFrames(20)
  expect([shown(), loaded(), facade.ticker.getTickCount()]).toEqual([[], [], ticks])
})

test('an atlas that cannot be loaded leaves only its layer empty, and is requested again', async () => {
  files.missingPaths.add('res/imgs/player/wing.png')
  const { figure } = await showPlayer(wing)
  expect(shown()).toEqual(['1_110800_6_201'])
  files.missingPaths.clear()
  figure.playAnima(animas.walk)
  await playFrames(10)
  expect(shown()).toEqual(['1_wing_2_200', '1_110800_2_200'])
})

test('a missing frame stops the figure until its next animation', async () => {
  const print = vi.spyOn(console, 'log').mockImplementation(() => {})
  files.frames.set('res/imgs/player/robe1.plist', frameNames('1', 'robe1', { 6: 2, 2: 6 }))
  const { figure } = await showPlayer(robe(1))
  await playFrames(30)
  expect(shown()).toEqual(['1_robe1_6_201'])
  expect(print.mock.calls.filter(([text]) => String(text).startsWith('#empty'))).toEqual([
    ['#empty frame:1_robe1_6_202.png{"20":201}'],
  ])
  figure.playAnima(animas.walk)
  await playFrames(8)
  expect(shown()).toEqual(['1_robe1_2_200'])
})

describe('a monster', () => {
  function showMonster() {
    const info = new CharacterInfo(styles.style_monster, animas.stand)
    info.updateStyle({ [styles.style_monster]: 1 })
    const over = vi.fn()
    const figure = new CharacterFigure(info, over, {})
    figures.push(figure)
    figure.init(DirType.rightTop, container)
    return { figure, over }
  }

  test('keeps its last frame if it does not have the requested animation', async () => {
    const { figure, over } = showMonster()
    await playFrames(10)
    expect(figure.playAnima(animas.dead)).toBe(true)
    await playFrames(50)
    expect([shown(), over.mock.calls]).toEqual([['8_tiger_6_400'], []])
    figure.playAnima(animas.monsterDead)
    await playFrames(8)
    expect(shown()).toEqual(['8_tiger_5_400'])
  })

  test('shows only one frame after its animations have been stopped', async () => {
    const { figure } = showMonster()
    figure.stillAnima()
    await playFrames(60)
    expect(shown()).toEqual(['8_tiger_6_400'])
  })
})
