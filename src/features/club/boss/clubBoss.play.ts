import { expect } from 'vitest'
import { clubOf } from '../../../../sandbox/server/clubs'
import { mailsOf } from '../../../../sandbox/server/mails'
import type { ActivePlayer } from '../../../../sandbox/server/Player'
import { listVisible } from '../../../../tests/support/buttons'
import { Finger } from '../../../../tests/support/Finger'
import { findLowestY } from '../../../../tests/support/findLowestY'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { ClubBossItemView } from './ClubBossItemView'

const BOSS_PAGE = 5
const SECOND = 60

const listFoes = ({ hero }: ActivePlayer) =>
  [...(hero.zone?.monsters.values() ?? [])].filter(foe => !foe.isDead)

async function call(game: Game) {
  const player = await game.enter('云中鹤')
  await game.openTab(PanelTabType.sheJiao_club, BOSS_PAGE)
  await game.step(40)
  await game.photograph('club-boss')
  await game.pressText('开 启')
  await game.pressText('确定')
  await game.see('请及时进入活动地图')
  return player
}

play('the names of the club bosses do not cover their feet', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.sheJiao_club, BOSS_PAGE)
  await game.step(60)
  const cards = listVisible(game.scene).filter(node => node instanceof ClubBossItemView)
  expect(cards).toHaveLength(3)
  for (const card of cards) {
    const name = card.find('monsterName').toScene({ x: 0, y: 0 })
    expect(findLowestY(card.find('characterLayer'))).toBeGreaterThan(name.y + 24)
  }
})

play('a deputy summons the club bosses, and everybody who hits them gets a reward', async game => {
  const player = await call(game)
  const club = clubOf(player.role)!
  const { wealth } = club
  await game.photograph('club-boss-called')
  await game.pressText('确定')
  await game.until('the copy', () => game.find('headView'))
  await game.step(60)
  await game.photograph('club-boss-wait')
  for (let boss = 0; boss < 3; boss++) {
    const [foe] = await game.until('a boss', () => listFoes(player)[0] && listFoes(player), 62 * SECOND)
    const isRanked = () => game.texts().filter(text => text === '云中鹤').length > 1
    if (boss === 0) {
      // Automatic fighting leads the character to the bosses. After the first hits it is switched off.
      await game.until('the player in the damage ranking', isRanked, 5 * SECOND)
      await game.step(SECOND)
      await game.photograph('club-boss-fight')
      facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
    } else {
      await game.step(5 * SECOND)
      // The ranking starts anew with each boss.
      expect(isRanked()).toBe(false)
    }
    foe!.hurt(foe!.hp, player.hero)
    await game.step(2 * SECOND)
  }
  await game.see('挑战结束')
  await game.photograph('club-boss-won')
  await game.until('the end of the copy', () => gameData.copyInfo.currentId <= 0, 20 * SECOND)
  expect(mailsOf(player.role).filter(({ title }) => title === '家族伏魔奖励')).toHaveLength(3)
  expect(club.wealth).toBe(wealth)
  await game.openTab(PanelTabType.sheJiao_club, BOSS_PAGE)
  await game.see('已结束')
})

play('a double press summons the club bosses once, and their rewards can be read', async game => {
  const player = await game.enter('云中鹤')
  const club = clubOf(player.role)!
  const { wealth } = club
  await game.openTab(PanelTabType.sheJiao_club, BOSS_PAGE)
  await game.press(game.find('cellList')!.parent!.getChildByName('tipBtn')!)
  await game.step(30)
  await game.photograph('club-boss-ranking')
  await game.press('closeBtn')
  await game.pressText('开 启')
  const yes = await game.until('the button of the question', () => game.find('btn1__1'))
  await game.press(yes)
  new Finger().press(yes)
  await game.see('请及时进入活动地图')
  expect(club.wealth).toBe(wealth - 5000)
})

play('a new member of a large club can summon its bosses on the next day', async game => {
  const player = await game.enter('听雪楼主')
  await game.openTab(PanelTabType.sheJiao_club)
  await game.pressText('自动加入')
  await game.see('家族说明')
  await game.skip(25)
  await game.pressText('伏魔')
  await game.pressText('开 启')
  await game.pressText('确定')
  await game.see('请及时进入活动地图')
  await game.pressText('确定')
  await game.until('the copy', () => game.find('headView'))
  // Automatic fighting kills the bosses.
  await game.until(
    'a mail',
    () => mailsOf(player.role).some(({ title }) => title === '家族伏魔奖励'),
    5 * 60 * SECOND,
  )
})
