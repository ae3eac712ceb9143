import { expect } from 'vitest'
import { items, npcs } from '../../../../sandbox/content/ids'
import { bondRules } from '../../../../sandbox/server/bondRules'
import { type BondKind, makePledge, pledgesOf } from '../../../../sandbox/server/bonds'
import { killMonsters } from '../../../../tests/support/killMonsters'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'

const COPIES = [
  { kind: 'marriage', button: 'fightBtn1', refusal: '未结缘', copyId: 50301, prize: items.loveKnot },
  { kind: 'oath', button: 'fightBtn2', refusal: '未结义', copyId: 50401, prize: items.brotherScroll },
] as const

play('the copies for couples and sworn brothers give the items that upgrade ring and token', async game => {
  const player = await game.enter('云中鹤')
  const { role } = player
  const pledge = (kind: BondKind) => {
    pledgesOf(role)[kind] = makePledge(1)
    bondRules[kind].sendState(player)
  }
  facade.layerManager.showNpcPanel(npcs.envoy.id)
  await game.pressText('仙缘与结义')
  await game.step(40)
  await game.photograph('copy-bonds')
  for (const { kind, button, refusal, copyId, prize } of COPIES) {
    // The copy window has no button for these copies, so the tip of the prize says who leads to them.
    const { descriptionKey } = gameData.allTemplates.itemTemplateList.getItem(prize)!
    expect(facade.descriptTable.getDescript(descriptionKey)).toContain(npcs.envoy.name)
    await game.press(button)
    await game.see(refusal)
    expect(gameData.copyInfo.currentId).toBeLessThanOrEqual(0)
    pledge(kind)
    await game.step(5)
    const before = role.inventory.count(prize)
    await game.press(button)
    await game.until('the copy', () => gameData.copyInfo.currentId === copyId && game.find('infoLabel1'))
    killMonsters(player)
    killMonsters(player)
    await game.see('挑战结果')
    await game.until('the map', () => facade.panelQuote.getLoadingPercent() === 0)
    expect(role.inventory.count(prize)).toBeGreaterThan(before)
    // The result window leads back to the page with the copies for married couples and sworn brothers.
    await game.press('outBtn')
    await game.see('今日剩余挑战：2次')
  }
})
