import { expect } from 'vitest'
import { maps } from '../../../../sandbox/content/ids'
import { Finger } from '../../../../tests/support/Finger'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'

const RING_TASKS = 3

play(
  'the points of daily activities open boxes and buy activity levels, and a new day closes the boxes',
  async game => {
    await game.enter('云中鹤')
    const player = game.world.activePlayers()[0]!
    const { combat } = player.role.self
    await game.openTab(PanelTabType.ll)
    await game.step(60)
    await game.photograph('daily-activities')
    const { activityInfo } = gameData
    const [level, points] = [activityInfo.lilianLevel, activityInfo.totalActivity]
    expect([level, points]).toEqual([20, 700])
    await game.press('sendBtn')
    // One press buys levels up to the next multiple of six: here four. A second press right after it has no effect.
    new Finger().press(game.find('sendBtn')!)
    await game.until('the new level', () => activityInfo.lilianLevel === 24)
    expect(activityInfo.totalActivity).toBe(700 - 4 * 50)
    expect(player.role.self.combat).toBeGreaterThan(combat)
    await game.until('the new price', () => game.texts().includes('50 x6次'))
    await game.press('box1')
    await game.pressText('领取')
    await game.until('the claimed box', () => activityInfo.awardList.has(30))
    await game.step(30)
    await game.photograph('daily-activities-boxes')
    // New points are shown at once, and a new day begins with closed boxes.
    game.world.actionDone.emit(player, 'purchase', 1, 1)
    await game.until('the new points', () => activityInfo.activity === 74)
    await game.skip(13)
    await game.until('a new day', () => activityInfo.activity === 0)
    // The claimed box shows its points again.
    await game.until(
      'the box to be closed again',
      () => game.texts().includes('30') && !game.texts().includes('已领取'),
    )
  },
)

play('the remaining ring tasks can be finished at once for the price in the question', async game => {
  await game.enter('云中鹤')
  const { taskId } = gameData.taskList.getTaskByType(RING_TASKS)!
  game.world.actionDone.emit(game.world.activePlayers()[0]!, 'task', taskId, 7)
  await game.step(5)
  await game.openTab(PanelTabType.ll)
  await game.pressText('完 成')
  await game.see('确认花费6钻石完成全部任务？')
  // After midnight, more tasks are left.
  await game.skip(13)
  await game.until('a new day', () => gameData.activityInfo.infoList.get(18) === 10)
  await game.pressText('确定')
  await game.see('确认花费20钻石完成全部任务？')
  await game.pressText('确定')
  await game.until('the finished tasks', () => gameData.activityInfo.infoList.get(18) === 0)
  await game.see('已完成')
})

play(
  'each button that leads to a daily activity or a goal has a visible effect, also outside the city',
  async game => {
    await game.enter('云中鹤')
    await new MenuDriver(game).flyTo(maps.valley.id)
    const { dailyActivityTemplateList, feiXianTemplateList } = gameData.allTemplates
    const goals = [...feiXianTemplateList.infoList.values()].flat()
    const ways = [
      ...dailyActivityTemplateList._typeList.map(({ name, triggers }) => ({ name, triggers })),
      ...goals.map(({ content, deploy }) => ({ name: content, triggers: deploy })),
    ]
    const hidden: string[] = []
    for (const { name, triggers } of ways) {
      await game.openTab(PanelTabType.ll)
      await game.step(60)
      const before = game.texts().join()
      facade.triggerManager.handlerList(triggers)
      await game.step(10)
      if (game.texts().join() === before) hidden.push(name)
      facade.layerManager.onSceneChange()
    }
    expect(hidden).toEqual([])
  },
)
