import { expect } from 'vitest'
import { items, npcs } from '../../../../sandbox/content/ids'
import { walkToNpc } from '../../../../sandbox/content/triggers'
import { bytes } from '../../../../tests/support/bytes'
import { killMonsters } from '../../../../tests/support/killMonsters'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { filled } from '../../../net/wire'
import { CopyResult, copyResultReply } from '../copyResults'
import { TeamKind } from '../teamMessages'

const CULTIVATION_COPY = 50201
const MELEE = 31401
const KINGS = 30901
const GODS = 91012
const EXPEDITION = 16310
const OWN_BOSS = 70102

const gains = [
  { templateId: items.copper, count: 500 },
  { templateId: items.experience, count: 70 },
  { templateId: items.strengthStone, count: 3 },
  { templateId: 999999, count: 1 },
  ...Array.from({ length: 12 }, () => ({ templateId: items.silverBox, count: 2 })),
]

play('the result window shows the outcome and the rewards of each kind of copy and of a duel', async game => {
  const player = await game.enter('云中鹤')
  const close = async () => {
    await game.press('closeBtn')
    facade.layerManager.uiPanelContainer?.close()
    await game.until('the closed window', () => !game.find('outBtn'))
  }
  const show = async (copyId: number, result: Partial<CopyResult>) => {
    player.post(copyResultReply, { copyId, result: filled(CopyResult, { gains, ...result }) })
    await game.see('挑战结果')
    await game.photograph(`result-${copyId}`)
    return game.texts()
  }
  expect(await show(CULTIVATION_COPY, { stage: 1, value: 200, exp: 30 })).toEqual(
    expect.arrayContaining(['700', '100', '再打一次', '确定 10']),
  )
  await close()
  expect(await show(MELEE, { stage: 3, value: 200 })).toEqual(
    expect.arrayContaining(['恭喜你获得第3名;（仙位越高奖励越好）', '700']),
  )
  await close()
  // A club expedition shows the contribution in place of copper, and the copper among the items.
  expect(await show(EXPEDITION, { stage: 450, value: 1234 })).toEqual(
    expect.arrayContaining(['贡献：', '450', '对BOSS造成12.3%伤害', '500']),
  )
  await close()
  // A boss that pays in items alone shows no experience and no copper.
  const prize = [{ templateId: items.silverBox, count: 2 }]
  expect(await show(OWN_BOSS, { stage: 1, gains: prize })).not.toContain('0')
  await close()
  expect(await show(GODS, { stage: 4, value: 1 })).toContain('你在本次活动中成为【武神层·天】霸主')
  await close()
  const duel = [false, 12, 300, 40, [[items.silverBox, 2]]] as const
  facade.dispatcher.tell(EventNames.copy_showComplatePanel, [0, duel])
  await game.see('挑战失败保持排名：第12名')
  await game.photograph('result-duel')
  await close()
  facade.dispatcher.tell(EventNames.copy_showComplatePanel, [KINGS, bytes('01 0007 00')])
  await game.see('（30场后仅能获得积分奖励）')
  await game.photograph('result-kings')
  await close()
  facade.dispatcher.tell(EventNames.copy_showComplatePanel, [KINGS, bytes('00 0007 00')])
  await game.see('战斗失利')
  await game.photograph('result-kings-lost')
  const [text, note] = ['descLabel', 'desLabel'].map(name => game.find(name)!)
  expect(note!.x).toBeGreaterThan(text!.x + text!.width)
  expect(note!.x + note!.width).toBeLessThanOrEqual(note!.parent!.width - 24)
})

play(
  'the countdown of the result window waits while another window covers it, and the next copy closes it',
  async game => {
    const player = await game.enter('云中鹤')
    const { WAIGUAN_COPYID, SHOUHU_COPYID } = gameData.allTemplates.copyTemplateList
    const showResult = async () => {
      player.post(copyResultReply, { copyId: WAIGUAN_COPYID, result: filled(CopyResult, { stage: 1 }) })
      await game.see('再打一次 9')
      facade.dispatcher.tell(EventNames.common_showTeamPanel, [TeamKind.guard, true, 0])
      await game.see('点击邀请')
    }
    await showResult()
    await game.step(12 * 60)
    await game.photograph('result-below-team')
    expect(gameData.copyInfo.currentId).toBe(0)
    await game.pressText('退出队伍')
    await game.see('再打一次 9')
    await game.until('the copy', () => gameData.copyInfo.currentId === WAIGUAN_COPYID)
    await game.arrive()
    facade.copyTester.exitCopy()
    await game.until('the city', () => gameData.copyInfo.currentId <= 0)
    await game.arrive()

    await showResult()
    await game.press('sureBtn')
    await game.until('the guard copy', () => gameData.copyInfo.currentId === SHOUHU_COPYID)
    await game.arrive()
    expect(game.find('againBtn')).toBeNull()
  },
)

play(
  'an NPC speaks only when the result window is closed, and the copy window does not reopen',
  async game => {
    const player = await game.enter('云中鹤')
    const { WAIGUAN_COPYID } = gameData.allTemplates.copyTemplateList
    facade.copyTester.enterCopy(WAIGUAN_COPYID, 0)
    await game.until('the copy', () => gameData.copyInfo.currentId === WAIGUAN_COPYID)
    await game.arrive()
    // Like a task that ends in the copy: the walk to the NPC is queued until the player is outside.
    facade.triggerManager.handlerList([walkToNpc(npcs.elder.id)])
    killMonsters(player)
    await game.see('挑战结果')
    await game.step(8 * 60)
    const isSpoken = () => game.texts().includes(npcs.elder.name) && game.find('dialogLabel') !== null
    expect(isSpoken()).toBe(false)
    await game.press('closeBtn')
    await game.until('the words of the elder', isSpoken)
    await game.photograph('result-then-talk')
    expect(facade.layerManager.uiPanelContainer?.parent).toBeNull()
  },
)
