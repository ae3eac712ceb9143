import { expect } from 'vitest'
import { maps, skills } from '../../../../sandbox/content/ids'
import { Finger } from '../../../../tests/support/Finger'
import { findNode } from '../../../../tests/support/findNode'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { SkillPadItem } from './SkillPadItem'

play(
  'a touch beside a skill button uses the skill, and one beside the joystick moves the player',
  async game => {
    game.world.addRole('青云', 301, '青云', 1, 45).mapId = maps.valley.id
    await game.enter('青云')
    await game.step(30)
    const { self, scene } = new Traveller(game)
    const large = findNode(game.scene, node => node instanceof SkillPadItem && node.width > 100)!
    // The touch is right above the large button. The next button begins 20 points higher.
    const top = large.toScene({ x: large.width / 2, y: large.height + 10 })
    new Finger().tap(top.x, top.y)
    expect([scene.sceneInfo.getCurrentSkill()?.id, self.isWalking]).toEqual([skills.slash.id, false])

    const thumb = new Finger().down(130, 255).move([130, 290])
    await game.step(10)
    expect(self.isWalking).toBe(true)
    thumb.up(130, 290)
  },
)

play('the joystick works right after a tap has closed a window above it', async game => {
  await game.enter()
  await game.step(30)
  const { self } = new Traveller(game)
  facade.dispatcher.tell(EventNames.guide_npcTalkView, 50310)
  await game.step(30)
  const thumb = new Finger()
  while (game.find('jumpBtn')) {
    thumb.tap(130, 200)
    await game.step(3)
  }
  thumb.down(130, 200).move([130, 215], [130, 230])
  await game.step(10)
  expect(self.isWalking).toBe(true)
  thumb.up(130, 230)
})
