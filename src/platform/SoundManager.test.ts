import { beforeEach, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../tests/support/FakeFiles'
import { fillTable } from '../../tests/support/fillTable'
import { makeRoots } from '../../tests/support/roots'
import { gameData } from '../core/roots'
import { MapTemplateInfo } from '../data/templates/MapTemplateList'
import { engine } from '../engine/engine'
import { filled } from '../net/wire'
import type { SoundManager } from './SoundManager'

let sounds: SoundManager
/** The file that plays as music. */
let music: string | null
/** The files that play as effects, by their handle. */
let effects: Map<number, string>
/** How many times music or an effect was started. */
let started: number

beforeEach(() => {
  music = null
  effects = new Map()
  started = 0
  vi.spyOn(engine.audio, 'load').mockImplementation(async path => {
    await files.read(path)
  })
  vi.spyOn(engine.audio, 'playMusic').mockImplementation(path => {
    music = path
    started++
  })
  vi.spyOn(engine.audio, 'stopMusic').mockImplementation(() => {
    music = null
  })
  vi.spyOn(engine.audio, 'playEffect').mockImplementation(path => {
    effects.set(++started, path)
    return started
  })
  vi.spyOn(engine.audio, 'stopEffect').mockImplementation(handle => {
    effects.delete(handle)
  })
  const files = FakeFiles.install()
  sounds = makeRoots().facade.soundManager
  return () => vi.restoreAllMocks()
})

const playing = () => [...effects.values()]

test('music that is requested again goes on, unless a restart is forced', async () => {
  sounds.playMusic(1001)
  await playFrames(2)
  sounds.playMusic(1001)
  expect([music, started]).toEqual(['res/music/1001.mp3', 1])
  sounds.playMusic(1001, true)
  expect([music, started]).toEqual(['res/music/1001.mp3', 2])
  sounds.playMusic(0)
  expect(music).toBeNull()
  sounds.playMusic(1001)
  expect(music).toBe('res/music/1001.mp3')
})

test('if two pieces of music are loading, only the one requested last is played', async () => {
  sounds.playMusic(1)
  sounds.playMusic(2)
  await playFrames(4)
  expect([music, started]).toEqual(['res/music/2.mp3', 1])
})

test('music that is requested while the music is muted starts when it is unmuted', async () => {
  sounds.playMusic(1)
  sounds.setMusicMute(true)
  await playFrames(2)
  expect(music).toBeNull()
  sounds.playMusic(2)
  sounds.setMusicMute(false)
  await playFrames(2)
  expect(music).toBe('res/music/2.mp3')
})

test('the music of a map starts from the beginning each time the map is entered', async () => {
  fillTable(gameData.allTemplates.mapTemplateList, [filled(MapTemplateInfo, { mapId: 5, music: 1001 })])
  gameData.currentMapId = 5
  sounds.updateBackgroundMusic()
  await playFrames(2)
  sounds.updateBackgroundMusic()
  expect([music, started]).toEqual(['res/music/1001.mp3', 2])
  gameData.currentMapId = 6
  sounds.updateBackgroundMusic()
  expect(started, 'a map without a table row changes nothing').toBe(2)
})

test('a sound effect never plays twice at the same time', async () => {
  sounds.playSound(sounds.BTN)
  sounds.playSound(sounds.BTN)
  await playFrames(4)
  sounds.playSound(sounds.BTN)
  expect(playing()).toEqual(['res/music/Sound1001.mp3'])
})

test('a short sound that loads too slowly is not played, a looped one is', async () => {
  vi.spyOn(engine, 'now').mockReturnValue(0)
  sounds.playSound('blow')
  sounds.playSound('rain', true)
  vi.mocked(engine.now).mockReturnValue(1500)
  await playFrames(4)
  expect(playing()).toEqual(['res/music/rain.mp3'])
  sounds.playSound('blow')
  expect(playing()).toContain('res/music/blow.mp3')
})

test('a sound that is stopped while it loads is not played', async () => {
  sounds.playSound('npc1')
  sounds.playSound('npc2', false, true)
  await playFrames(4)
  expect(playing()).toEqual(['res/music/npc2.mp3'])

  sounds.playSound('late')
  sounds.setSoundMute(true)
  sounds.playSound('never')
  await playFrames(4)
  sounds.setSoundMute(false)
  await playFrames(4)
  expect(playing()).toEqual([])
})
