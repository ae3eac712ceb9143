import { play } from '../../../../tests/support/play'

play('the menu leads to every feature', async game => {
  await game.enter('云中鹤')
  await game.step(300)
  await game.photograph('menu')
})
play('a newcomer', async game => {
  await game.enter()
  await game.step(300)
  await game.photograph('newcomer')
})
