import { mkdir } from 'node:fs/promises'
import { photographGallery } from './gallery/photograph'
import { BrowserGame } from './support/BrowserGame'
import { tourWorld } from './support/worldTour'

type LoginScreen = [name: string, go: (game: BrowserGame) => Promise<unknown>]

/** All screens of the login in the order in which players see them: the name of each picture, and the way there. */
const loginScreens: LoginScreen[] = [
  ['login', game => game.see('青竹1服')],
  [
    'login-servers',
    async game => {
      await game.press('changeServerBtn')
      await game.see('推荐服务器')
    },
  ],
  [
    'login-queue',
    async game => {
      await game.pressText('云海')
      await game.pressText('云海2服')
      await game.press('accountField')
      await game.write('青云')
      await game.press('enterBtn')
      await game.see('登录排队')
    },
  ],
  [
    'login-create',
    async game => {
      await game.press('closeBtn')
      await game.press('changeServerBtn')
      await game.pressText('青竹1服')
      await game.press('enterBtn')
      await game.see('创建角色')
    },
  ],
  [
    'login-roles',
    async game => {
      const { world } = game.sandbox
      for (const [nick, career] of [
        ['青云子', 1],
        ['上官婉儿', 2],
      ] as const) {
        world.addRole('青云', 301, nick, career)
      }
      await game.press('backBtn')
      await game.press('backBtn')
      await game.press('enterBtn')
      await game.see('上官婉儿')
    },
  ],
  [
    'login-delete',
    async game => {
      await game.press('delBtn')
      await game.see('请谨慎操作')
    },
  ],
]

/** After this time all pictures of a screen are loaded. */
const SETTLING_MS = 500

/** The screens for which pictures are taken. */
const shapes = {
  phone: { width: 1280, height: 591, isPhone: true },
  desktop: { width: 1440, height: 900 },
}

/** Names of sheets of the gallery, such as "greyWolf". Then pictures are taken of nothing else. */
const sheets = process.argv.slice(2)
await mkdir('shots', { recursive: true })
let errors = 0
if (sheets.length === 0) {
  await photographGame('phone')
  await photographGame('desktop')
}
const complaints = await photographGallery(sheets)
for (const complaint of complaints) console.error(complaint)
process.exit(errors + complaints.length > 0 ? 1 : 0)

async function photographGame(shape: keyof typeof shapes) {
  const options = shapes[shape]
  const photograph = async (game: BrowserGame, name: string) => {
    await game.screenshot(`shots/${name}-${shape}.png`)
    console.log(`shots/${name}-${shape}.png`)
  }
  const login = await BrowserGame.open(options)
  for (const [name, go] of loginScreens) {
    await go(login)
    await login.page.waitForTimeout(SETTLING_MS)
    await photograph(login, name)
  }
  await finish(login)
  const world = await BrowserGame.open({ ...options, isTimeLapse: true })
  await tourWorld(world, stage => photograph(world, `world-${stage}`))
  await finish(world)
}

async function finish(game: BrowserGame) {
  for (const error of game.errors) console.error(error)
  errors += game.errors.length
  await game.close()
}
