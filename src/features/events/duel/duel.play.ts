import { expect, vi } from 'vitest'
import { attackPose } from '../../../../sandbox/art/figures/pose'
import { items, sounds } from '../../../../sandbox/content/ids'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import type { Node } from '../../../engine/Node'
import { Sprite } from '../../../engine/Sprite'
import { filled } from '../../../net/wire'
import { RankDouShenItemInfo } from '../../rank/RankDouShenItemInfo'
import { DuelOutcome, duelReply } from '../eventMessages'
import { DouShenPlayer } from './DouShenPlayer'

/** Sends the result of a duel to the player, and waits until the duel begins on the screen. */
async function startDuel(game: Game, outcome: number) {
  const player = game.world.activePlayers()[0]!
  const guard = filled(RankDouShenItemInfo, { rank: 40 })
  guard.setPlayerInfo()
  gameData.warDatas.douShenInfo.challenge(guard)
  const award = { exp: 900, honour: 50, items: [[items.silverBox, 2]] as [number, number][] }
  player.post(duelReply, { outcome, rank: 40, ...award })
  await game.until('the duel', () => game.find('jumpBtn'))
}

play('a duel is played to its end, and then its result is shown', async game => {
  await game.enter('云中鹤')
  const playSound = vi.spyOn(facade.soundManager, 'playSound')
  await startDuel(game, DuelOutcome.won)
  await game.step(60)
  await game.photograph('duel')
  // Leaving a copy clears the duel in the model. The panel must go on showing it.
  gameData.warDatas.clearCopyId()
  await game.step(72)
  await game.photograph('duel-blow')
  await game.step(240)
  await game.photograph('duel-end')
  expect(playSound).toHaveBeenCalledWith(sounds.swordHeart)
  expect(game.find('outBtn')).toBeNull()
  await game.see('挑战胜利新排名')
  expect([game.find('jumpBtn'), gameData.isShowGetTip]).toEqual([null, true])
  await game.photograph('duel-result')
})

play('a duel can be skipped, and a logout during a duel shows no result', async game => {
  await game.enter('云中鹤')
  await game.until('the place of the player', () => gameData.rankInfo.doushenSelfRank === 55)
  await game.step(90)
  await startDuel(game, DuelOutcome.won)
  // The result of a second duel, which arrives during the first one
  await startDuel(game, DuelOutcome.lost)
  // The model's rankings are cleared at each full hour.
  await game.skip(1)
  await game.step(60)
  await game.press('jumpBtn')
  await game.see('挑战失败保持排名：第55名')
  await game.press('outBtn')
  await startDuel(game, DuelOutcome.lost)
  await game.step(30)
  facade.sdk.logout()
  await game.step(600)
  expect(game.find('outBtn')).toBeNull()
})

/** Whether the fighter's weapon is stretched out in front of him. */
function isStriking(fighter: Node): boolean {
  const name = fighter instanceof Sprite ? fighter.getSpriteFrame()?.name : undefined
  const picture = name && /_3_2(\d\d)\.png$/.exec(name)?.[1]
  return picture ? attackPose(Number(picture)).blade[2] > 0.8 : fighter.children.some(isStriking)
}

play('in a duel each hit is shown together with the swing of the weapon', async game => {
  await game.enter('云中鹤')
  await startDuel(game, DuelOutcome.won)
  const [own, other] = game.find('jumpBtn')!.parent!.children.filter(node => node instanceof DouShenPlayer)
  const hurt = vi.spyOn(other!, 'reduceBlood')
  const blows: number[] = []
  const strokes: number[] = []
  for (let frame = 0; frame < 400; frame++) {
    await game.step()
    if (hurt.mock.calls.length > blows.length) blows.push(frame)
    if (isStriking(own!)) strokes.push(frame)
  }
  const late = blows.filter(blow => !strokes.some(stroke => Math.abs(stroke - blow) < 12))
  expect([blows.length, late]).toEqual([5, []])
})
