import { expect } from 'vitest'
import { fashions, items, pills } from '../../../sandbox/content/ids'
import { worldBosses } from '../../../sandbox/content/worldBosses'
import { addMoney } from '../../../sandbox/server/money'
import { starsOf } from '../../../sandbox/server/stars'
import { play } from '../../../tests/support/play'
import { recharge } from '../../../tests/support/recharge'
import { gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { activateOutfitRequest, upgradeCompanionRequest } from '../growth/FashionMessageSender'
import { renameRequest } from '../player/SelfDataMessageSender'
import { dailyRechargeRequest } from '../welfare/openMessages'
import { claimBoxRequest, drawRequest } from '../welfare/welfareMessages'

const { style_Horse: MOUNT, style_fashion_horse: MOUNT_SKIN } = CommonStaticType
const HOUR = 3600
const MINUTE = 60

play('the chat announces achievements of other players and the return of world bosses', async game => {
  await game.enter('云中鹤')
  const { calendar } = game.world
  const [{ mapId, name }] = worldBosses as [(typeof worldBosses)[number]]
  const notices = () => {
    const lines = gameData.chatInfo.getChatItemList(ChannelType.world)!
    const news = lines.filter(({ channel }) => channel === ChannelType.worldNotice)
    return news.map(({ message }) => message.replaceAll(/\[(0x\w+|-)\]/g, ''))
  }
  let known = 0
  const hear = async (...texts: string[]) => {
    await game.until(texts.join(), () => notices().length >= known + texts.length)
    expect(notices().slice(known)).toEqual(texts.map(text => expect.stringContaining(text)))
    known += texts.length
  }
  const passHours = async () => {
    for (const hour of [14, 16]) {
      calendar.skipTo(calendar.midnight() + hour * HOUR - 5 * MINUTE)
      game.clock.advance(MINUTE * 1000)
      calendar.skipTo(calendar.midnight() + hour * HOUR)
    }
  }

  const hunter = game.addGuest('猎人', { level: 60, mapId })
  const boss = [...hunter.player.hero.zone!.monsters.values()][0]!
  boss.hurt(boss.hp, hunter.player.hero)
  await hear(`猎人带领大家一起战胜了世界BOSS[${name}]`)
  hunter.leave()
  // All bosses have returned at 14:00, so nothing is announced at 16:00.
  await passHours()
  await hear('世界BOSS将于5分钟后降临', '世界BOSS携带大量宝物出现啦')

  const guest = game.addGuest('甲', { level: 60 })
  const { role, player } = guest
  role.inventory.add([
    [pills.advance.mount, 99],
    [pills.ascension.mount, 9],
    [items.skinStone, 99],
    [items.luckyToken, 99],
  ])
  starsOf(role).set(MOUNT, 4)
  for (let star = 5; star <= 7; star++) guest.post(upgradeCompanionRequest, { type: MOUNT, isBuy: false })
  await hear('甲成功将坐骑进阶到二阶1星')
  guest.post(activateOutfitRequest, { type: MOUNT_SKIN, templateId: fashions.deer })
  await hear('甲激活了')
  recharge(player, 6)
  guest.post(dailyRechargeRequest, { condition: 60 })
  await hear('甲完成了今日首充')
  await game.photograph('notices')
  guest.post(drawRequest, { kind: 2 })
  guest.post(claimBoxRequest, { index: 1 })
  await hear('甲今日累计寻宝达到10次,获得了', '恭喜甲在幸运寻宝中获得了')
  addMoney(role, 'diamonds', 500)
  guest.post(renameRequest, { nick: '乙' })
  await hear('甲将昵称更改为乙')
})
