import { expect } from 'vitest'
import { CopyInstance } from '../../../../sandbox/server/world/CopyInstance'
import { bytes } from '../../../../tests/support/bytes'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import { ByteArray } from '../../../net/ByteArray'
import { filled, packed } from '../../../net/wire'
import { type ClubBossCopyInfo, ClubBossDamage, ClubBossRanking } from '../ClubBossCopyInfo'

const CLUB_BOSS = 16610
const TRIAL = 16710
const TREASURE_HUNT = 31001
const GUARD = 51101

/** Enters the copy directly, since the usual way there belongs to another feature. */
async function enter(game: Game, copyId: number) {
  const player = await game.enter('云中鹤')
  new CopyInstance(game.world, { copyId }).admit(player.hero)
  await game.until('the copy', () => gameData.copyInfo.currentId === copyId && game.find('board'))
  await game.step(30)
  return player
}

play('the panel of the club boss shows the damage ranking, and announces the next boss', async game => {
  const player = await enter(game, CLUB_BOSS)
  const run = gameData.copyInfo.getCopyInfo(CLUB_BOSS) as ClubBossCopyInfo
  const tell = (monsterId: number, monsterCurHp: number, own: number) => {
    const damageRankList = Array.from({ length: 12 }, (_, i) =>
      filled(ClubBossDamage, { rank: 1, userId: i, nick: `族人${i}`, damage: 100_000 * (i + 1) }),
    )
    damageRankList[0] = filled(ClubBossDamage, { userId: player.role.id, nick: '云中鹤', damage: own })
    const state = filled(ClubBossRanking, { monsterId, monsterCurHp, damageRankList })
    const input = new ByteArray()
    input.initFromBytes([...packed(out => state.writeTo(out))])
    run.setDamageRankInfo(input)
  }
  tell(901402, 500, 650_000)
  await game.step(20)
  await game.photograph('club-boss')
  expect(game.texts()).toEqual(expect.arrayContaining(['族人11', '65万', '7']))
  tell(901402, 0, 10)
  await game.see('下个BOSS10秒后刷新')
  expect(game.texts()).toContain('10+')
  await game.photograph('club-boss-fallen')
  tell(901403, 5, 10)
  await game.until('the next boss', () => !game.texts().includes('下个BOSS10秒后刷新'))
  facade.dispatcher.tell(EventNames.copy_finish)
  await game.see('挑战结束，即将退出地图！')
  await game.photograph('club-boss-end')
  await game.until('the city', () => gameData.copyInfo.currentId <= 0, 700)
})

play('the exit countdown of a copy does not end the next copy', async game => {
  await enter(game, CLUB_BOSS)
  facade.dispatcher.tell(EventNames.copy_finish)
  await game.see('挑战结束，即将退出地图！')
  facade.copyTester.exitCopy()
  await game.until('the city', () => gameData.copyInfo.currentId <= 0 && !game.find('board'))
  await game.until('the map', () => facade.panelQuote.getLoadingPercent() === 0)
  facade.copyTester.enterCopy(GUARD, 0)
  await game.until('the next copy', () => gameData.copyInfo.currentId === GUARD)
  await game.until('the end of the countdown', () => !game.texts().includes('挑战结束，即将退出地图！'))
  await game.step(60)
  expect(gameData.copyInfo.currentId).toBe(GUARD)
})

play(
  'the panel of the club trial shows the boss, the progress, and the wait for the next boss',
  async game => {
    await enter(game, TRIAL)
    const { clubBossInfo } = gameData.warDatas
    const rows = gameData.allTemplates.rankAwardTemplateList
      .getTypeList(RankAwardType.clubTrial)!
      .filter(({ stage }) => stage === gameData.selfPlayerInfo!.xianwei)
    const [first = 0, second = 0] = rows.map(({ exCondition }) => exCondition[0]!)
    clubBossInfo.setShiLianCopyInfo(bytes('000dc119 00 02 05'))
    clubBossInfo.setShiLianSelfInfo(
      bytes(`00000000 ${second.toString(16).padStart(8, '0')} 01 ${first.toString(16).padStart(8, '0')}`),
    )
    await game.step(30)
    await game.photograph('club-trial')
    expect(game.texts()).toEqual(expect.arrayContaining(['银角大王', '3/5', '5秒后刷新下一只BOSS']))
  },
)

play('the player can stay in the treasure hunt after its beast is dead', async game => {
  await enter(game, TREASURE_HUNT)
  await game.photograph('treasure-hunt')
  facade.dispatcher.tell(EventNames.copy_finish)
  await game.pressText('取消')
  await game.step(60)
  expect(gameData.copyInfo.currentId).toBe(TREASURE_HUNT)
})
