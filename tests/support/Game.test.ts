import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CAVE_COPY, maps } from '../../sandbox/content/ids'
import { sendMail } from '../../sandbox/server/mails'
import { facade, gameData } from '../../src/core/roots'
import { Game } from './Game'
import { runGame } from './play'
import { Traveller } from './Traveller'

let game: Game

beforeEach(async () => {
  game = await Game.start()
})

afterEach(() => game.close())

function addSign(text: string, x: number) {
  const sign = facade.displayFactory.newQVLabel(40)
  sign.text = text
  sign.setPosition(x, 300)
  game.scene.addChild(sign, 1000)
  return sign
}

test('a press waits until the node stands still', async () => {
  const sign = addSign('来', 100)
  const press = vi.fn()
  sign.addListener(sign, press)
  sign.eachFrame(() => {
    sign.x = Math.min(600, sign.x + 20)
  })
  await game.pressText('来')
  expect([press.mock.calls.length, sign.x]).toEqual([1, 600])
})

test('a press fails if nothing takes the touch, or only a node in front of the target', async () => {
  const sign = addSign('来', 300)
  await expect(game.pressText('来')).rejects.toThrow('nobody took the touch')
  sign.addListener(sign, () => {})
  await game.pressText('来')
  const cover = addSign('停停停', 300)
  cover.name = 'cover'
  cover.blockTouches()
  await expect(game.pressText('来')).rejects.toThrow('only "cover" took the touch')
})

test('a press that waits in vain says whether its target is missing, disabled or moving', async () => {
  await expect(game.press('noBtn')).rejects.toThrow('"noBtn", which is not on the screen')
  const button = facade.displayFactory.newQVImageView()
  button.name = 'greyBtn'
  facade.stringUtils.setQVBtnEnabled(button, false)
  game.scene.addChild(button, 1000)
  await expect(game.press('greyBtn')).rejects.toThrow('"greyBtn", which is disabled')
  const sign = addSign('来', 100)
  sign.eachFrame(() => {
    sign.x = (sign.x + 20) % 600
  })
  await expect(game.pressText('来')).rejects.toThrow('"来", which is moving')
})

test('a play fails if the client shows a picture that does not exist', async () => {
  const errors: unknown[] = []
  const showMissingFrame = async () => facade.displayFactory.newQVSprite().setSpriteFrame('icon/none.png')
  await runGame(showMissingFrame, errors)
  expect(errors.map(String)).toEqual([expect.stringContaining('icon/none.png')])
})

test('a press on a cell out of view scrolls its list first', async () => {
  const player = await game.enter()
  for (let i = 0; i < 30; i++) sendMail(player.role, { title: `第${i}封`, text: `${i}号` })
  new Traveller(game).scene.scenePanelController.showMailPanel()
  await game.press('itemLayer__1', 24)
  // The newest mail stands at the top.
  await game.see('5号')
})

test('a play can add other players on a map or in a copy, and skip hours', async () => {
  const { hero } = game.addGuest('甲', { level: 30, mapId: maps.valley.id }).player
  expect([hero.level, hero.zone?.map.mapId]).toEqual([30, maps.valley.id])
  expect(game.addGuest('乙', { copyId: CAVE_COPY }).player.hero.zone?.copyId).toBe(CAVE_COPY)

  await game.enter()
  const day = gameData.serverTime.getOpenDayByCurrentTime()
  await game.skip(24)
  expect(gameData.serverTime.getOpenDayByCurrentTime()).toBe(day + 1)
})

test('a play that is still running when the next one begins is stopped', async () => {
  const late = expect(game.until('the end of time', () => false)).rejects.toThrow('This play is over')
  const next = await Game.start()
  await late
  await game.close()
  await next.enter()
  await next.close()
})
