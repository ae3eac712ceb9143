import { expect } from 'vitest'
import { copies } from '../../../../sandbox/content/copies'
import { storyRows } from '../../../../sandbox/content/templates/tasks/story'
import { HOME_SERVER } from '../../../../sandbox/server/gameServers'
import { give } from '../../../../sandbox/server/goods'
import { gainExperience } from '../../../../sandbox/server/growth'
import type { Gift } from '../../../../sandbox/server/Inventory'
import { experienceOf, findItemRow } from '../../../../sandbox/server/rows'
import { starsOf } from '../../../../sandbox/server/stars'
import type { Game } from '../../../../tests/support/Game'
import { killMonsters } from '../../../../tests/support/killMonsters'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { Newcomer } from '../../../../tests/support/Newcomer'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { EquipTemplateInfo } from '../../../data/templates/EquipTemplateInfo'
import type { TaskTemplateInfo } from '../../../data/templates/TaskTemplateList'

const [DEER, CLOUDS, TREASURE] = [20101, 20104, 20105]

play('in a tutorial copy the player fights, gathers plants and wins a companion', async game => {
  const player = await game.enter()
  facade.copyMessageSender.sendEnterCopy(TREASURE)
  await game.see('扫清洞口的妖兽')
  await game.step(60)
  await game.photograph('newly-fight')
  const { hero } = player
  const finishFight = async () => {
    // Skips the dialogue.
    await game.step(10)
    if (game.find('jumpBtn')) await game.press('jumpBtn')
    for (const monster of hero.zone!.monsters.values()) if (!monster.isDead) monster.hurt(monster.hp, hero)
  }
  await finishFight()
  await game.see('采集解封灵草')
  await game.step(30)
  await game.photograph('newly-gather')
  await game.press('ImageView_974199__3')
  await game.see('击退护宝的石将军')
  await finishFight()
  await game.see('取回葫芦')
  await game.press('ImageView_974199__3')
  await game.see('领取 5')
  await game.step(20)
  await game.photograph('newly-won')
  await game.press('okBtn')
  await game.until('the city', () => gameData.copyInfo.currentId <= 0)
  expect(game.find('okBtn')).toBeNull()
})

play('automatic fighting stops while there is a herb to gather, and goes on afterwards', async game => {
  const player = await game.enter()
  facade.copyMessageSender.sendEnterCopy(DEER)
  await game.see('击退洞中的妖兽')
  await game.press('jumpBtn')
  facade.guideShow(0)
  await new MenuDriver(game).press('afk')
  const { self } = new Traveller(game)
  await game.until('automatic fighting', () => self.stateInfo.getAFK())
  await game.press('board')
  expect(self.stateInfo.getAFK()).toBe(true)
  killMonsters(player)
  await game.see('用鹿草引来灵鹿')
  await game.step(120)
  expect([self.stateInfo.getAFK(), self.isWalking]).toEqual([false, false])
  // The pointing finger stays until everything is gathered. The player touches where it points.
  const isLured = () => game.texts().some(text => text.includes('击退竹灵'))
  for (let touches = 0; touches < 8 && !isLured(); touches++) {
    await game.press('ImageView_974199__3')
    await game.step(110)
  }
  expect(isLured()).toBe(true)
  await game.until('automatic fighting to go on', () => self.stateInfo.getAFK())
})

/** Plays a tutorial copy without plants up to its last wave. */
async function playToLastWave(game: Game) {
  const player = await game.enter()
  facade.copyMessageSender.sendEnterCopy(CLOUDS)
  await game.until('the copy', () => gameData.copyInfo.currentId === CLOUDS)
  await game.arrive()
  const run = gameData.copyInfo.getCopyInfo(CLOUDS)
  for (let wave = 1; wave < 3; wave++) {
    await game.until(`wave ${wave}`, () => run.currentWave === wave)
    killMonsters(player)
  }
  await game.until('the last wave', () => run.currentWave === 3)
  while (game.find('jumpBtn')) await game.press('jumpBtn')
  return player
}

play('a player who dies with the last monster revives before the award is shown', async game => {
  const player = await playToLastWave(game)
  const { hero } = player
  hero.hurt(hero.hp, hero)
  hero.broadcastHp({ showsNumber: true })
  hero.broadcastState()
  await game.see('安全复活')
  killMonsters(player)
  await game.step(120)
  expect(game.find('okBtn')).toBeNull()
  await game.until('the button to revive', () => game.texts().includes('安全复活'))
  await game.press('btn1')
  await game.see('领取 5')
})

play('the award window does not open over the question about a lost connection', async game => {
  const player = await playToLastWave(game)
  killMonsters(player)
  await game.step(5)
  player.close()
  await game.see('服务器连接断开')
  await game.step(120)
  expect(game.find('okBtn')).toBeNull()
})

/** The equipment that the story gives before a task. */
function listGear(task: TaskTemplateInfo, career: number) {
  const awards = storyRows.slice(0, storyRows.indexOf(task)).flatMap(({ awardList }) => awardList)
  return awards
    .filter(({ templateId }) => findItemRow(templateId) instanceof EquipTemplateInfo)
    .filter(({ needCareer }) => needCareer === 0 || needCareer === career)
    .map(({ templateId, count }): Gift => [templateId, count])
}

const trialTasks = storyRows.filter(({ termList: [[id = 0] = []] }) => copies.NEWLY_COPYIDLIST.includes(id))

for (const career of [1, 2]) {
  play(
    `career ${career} wins each tutorial copy with the equipment from the story, and never dies`,
    async game => {
      game.world.addRole('青云', HOME_SERVER, '初来乍到', career, 1)
      const player = await game.enter()
      for (const task of trialTasks) {
        gainExperience(player, experienceOf(task.minLv) - player.role.self.exp)
        give(player, listGear(task, career))
        await game.step(150)
        const won = starsOf(player.role).size
        facade.copyMessageSender.sendEnterCopy(task.termList[0]![0]!)
        await game.until('the copy', () => gameData.copyInfo.currentId > 0)
        // A death fails the test.
        await new Newcomer(game, player, { readsConversations: true }).playUntil(
          () => gameData.copyInfo.currentId <= 0,
        )
        expect(starsOf(player.role).size, task.title).toBe(won + 1)
        await game.arrive()
      }
    },
  )
}
