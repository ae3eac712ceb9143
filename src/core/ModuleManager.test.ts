import { beforeEach, expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { ModuleIds } from '../data/ModuleIds'
import { engine } from '../engine/engine'
import { ModuleBase } from './ModuleBase'
import type { ModuleManager } from './ModuleManager'

let modules: ModuleManager
let calls: unknown[][]

class Feature extends ModuleBase {
  override setup(data?: unknown) {
    calls.push(['setup', this.getModuleId(), data])
  }

  override reenter(data?: unknown) {
    calls.push(['reenter', this.getModuleId(), data])
  }
}

beforeEach(() => {
  modules = makeRoots().facade.moduleManager
  calls = []
})

test('a feature is created once, and opening it again calls reenter', () => {
  modules.setMaker(ModuleIds.role, () => new Feature())
  const role = modules.openModule(ModuleIds.role, 'first')
  expect(modules.openModule(ModuleIds.role, 'second')).toBe(role)
  expect(modules.getModule(ModuleIds.role)).toBe(role)
  expect(calls).toEqual([
    ['setup', ModuleIds.role, 'first'],
    ['reenter', ModuleIds.role, 'second'],
  ])
})

test('a feature that opens itself during its setup is not created twice', () => {
  class Restless extends Feature {
    override setup(data?: unknown) {
      super.setup(data)
      modules.openModule(ModuleIds.role, 'inner')
    }
  }
  modules.setMaker(ModuleIds.role, () => new Restless())
  modules.openModule(ModuleIds.role, 'outer')
  expect(calls.map(([call]) => call)).toEqual(['setup', 'reenter'])
})

test('a feature that is opened while its script is loading appears when the script is there', () => {
  expect(modules.openModule(ModuleIds.warPlace)).toBeNull()
  modules.openModule(ModuleIds.shop)
  modules.openModule(ModuleIds.role, 'first press')
  modules.openModule(ModuleIds.role, 'second press')
  expect(modules.getModule(ModuleIds.role)).toBeNull()

  vi.spyOn(console, 'error').mockImplementation(() => {})
  modules.setMaker(ModuleIds.shop, () => {
    throw new Error('shop')
  })
  modules.setMaker(ModuleIds.role, () => new Feature())
  for (let i = 0; i < 4; i++) engine.step()
  expect(calls).toEqual([['setup', ModuleIds.role, 'second press']])
})
