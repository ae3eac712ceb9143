import { expect } from 'vitest'
import { Finger } from '../../../../tests/support/Finger'
import { findNode } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { MenuHand } from '../../../../tests/support/MenuHand'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { gameData } from '../../../core/roots'
import { engine } from '../../../engine/engine'
import type { QVImageView } from '../../../ui/widgets/QVImageView'
import { GuideClickContainer } from '../guide/GuideClickContainer'
import { SceneTaskItem } from '../track/SceneTaskItem'
import { GuideRiderView } from './GuideRiderView'

const GOAL = 20
const PLANT = 'ImageView_974199__3'
/** Frames between two looks, and those after which a player who sees nothing happen presses again. */
const [STEP, PATIENCE] = [10, 120]
/** In milliseconds: it takes some five minutes. */
const LONGEST = 15 * 60_000

/** What a newcomer does with what he sees, first things first. Answers false when nothing asks for a touch. */
async function act(game: Game) {
  const { x, y } = { x: gameData.winWidth / 2, y: gameData.winHeight / 2 }
  if (findNode(game.scene, node => node instanceof GuideRiderView)) {
    engine.touches.began(0, { x, y: y - 100 })
    engine.touches.ended(0, { x, y: y + 100 })
  } else if (findNode(game.scene, node => node instanceof GuideClickContainer)) await game.touch(x, y)
  else if (game.find('jumpBtn')) await game.press('bg')
  else if (findButton(game)) new Finger().press(findButton(game)!)
  else if (game.find('dialogLabel')) await game.press('itemLayer', 0)
  else return false
  return true
}

const findButton = (game: Game) => game.find('openBtn') ?? game.find('okBtn') ?? game.find('taskBtn')

/** Where the panel of a newcomer's copy points. */
async function gather(game: Game) {
  const plant = game.find<QVImageView>(PLANT)
  if (!plant?.isTouchEnabled()) return false
  await game.press(plant)
  return true
}

/** In copies he fights, elsewhere the track leads him on. */
async function goOn(game: Game) {
  if (gameData.copyInfo.currentId > 0) return new MenuHand(game).press('afk')
  const row = findNode(game.scene, node => node instanceof SceneTaskItem && node.y === 0)
  if (row) await game.press(row)
}

play(
  'a newcomer comes to level 20 by touching what he is shown',
  async game => {
    const { role, hero } = await game.enter()
    const traveller = new Traveller(game)
    const end = game.clock.now + LONGEST
    for (let idle = 0; role.self.level < GOAL; idle += STEP) {
      await game.step(STEP)
      expect(game.clock.now, `the time, at level ${role.self.level}`).toBeLessThan(end)
      if (!hero?.zone || !traveller.isThere) continue
      expect(hero.hp, `his life, at level ${role.self.level}`).toBeGreaterThan(0)
      const { self } = traveller
      const isAtWork = self.isWalking || self.stateInfo.getAttacking() || self.getCollectId() >= 0
      if ((await act(game)) || (!isAtWork && (await gather(game)))) idle = 0
      else if (isAtWork || self.stateInfo.getAFK()) idle = 0
      else if (idle >= PATIENCE) {
        idle = 0
        await goOn(game)
      }
    }
  },
  { hasWelcome: true },
)
