import { expect, test } from 'vitest'
import { makeGameConfig } from './GameConfig'

const make = (query: string) => makeGameConfig(new URLSearchParams(query), 'http://here')

test('the default is the phone build without a platform login; `?build=` selects others', () => {
  const everybodys = { isRuntime: true, isWin: false, isNative: false, isNoSdkOrTestSdk: true, flashes: [] }
  expect(make('')).toMatchObject(everybodys)
  expect(make('build=unknown')).toMatchObject(everybodys)
  expect(make('build=desktop&build=socket')).toMatchObject({ ...everybodys, isWin: true, isRuntime: false })
  expect(make('build=platform')).toMatchObject({ ...everybodys, isNoSdkOrTestSdk: false })
})

test('the address of the server list contains the agent id and the escaped account', () => {
  const config = make('server=http://there/')
  config.setAgentId(7)
  expect(config.getServerUrl('a&b=云')).toBe(
    'http://there/game/api/get_server.php?agent_id=7&user_name=a%26b%3D%E4%BA%91',
  )
})
