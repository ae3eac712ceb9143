import { expect, test } from 'vitest'
import { makeGameConfig } from './GameConfig'

const make = (query: string) => makeGameConfig(new URLSearchParams(query), 'http://here')

test('everybody gets the phone build with a typed name; the address can ask for others', () => {
  const everybodys = { isRuntime: true, isWin: false, isNative: false, isNoSdkOrTestSdk: true, flashes: [] }
  expect(make('')).toMatchObject(everybodys)
  expect(make('build=unknown')).toMatchObject(everybodys)
  expect(make('build=desktop&build=socket')).toMatchObject({ ...everybodys, isWin: true, isRuntime: false })
  expect(make('build=platform')).toMatchObject({ ...everybodys, isNoSdkOrTestSdk: false })
})

test("the server list is asked for with the agent and the account, whatever the account's letters", () => {
  const config = make('server=http://there/')
  config.setAgentId(7)
  expect(config.getServerUrl('a&b=云')).toBe(
    'http://there/game/api/get_server.php?agent_id=7&user_name=a%26b%3D%E4%BA%91',
  )
})
