import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { SceneModule } from '../../scene/SceneModule'
import type { CopyRunInfo } from '../copy/CopyRunInfo'

interface Beat {
  talk?: number
  /** Something to gather, and the words that send the player there. */
  gather?: readonly [collectId: number, descriptionId: number]
  /** The companion that wakes. */
  wakes?: number
}

/** By the copy's place among the newcomers' copies, then by its wave. */
const STORIES: readonly Readonly<Record<number, Beat>>[] = [
  { 1: { talk: 50100 } },
  { 1: { talk: 50200 }, 3: { talk: 50220 } },
  { 1: { talk: 50300 }, 3: { talk: 50310 } },
  { 1: { talk: 50400 }, 3: { talk: 50410 } },
  { 1: { talk: 50500 }, 2: { gather: [1100, 50802] }, 3: { talk: 50520 }, 4: { gather: [1103, 50803] } },
  { 1: { talk: 50600 }, 2: { talk: 50610, wakes: CommonStaticType.style_ZhengLing } },
  { 1: { talk: 50700 }, 3: { talk: 50710 } },
]
const NO_STORY = -1

/** Tells the story of a newcomer's copy as its waves come. */
export class NewlyBehavior {
  private index = NO_STORY
  private run: CopyRunInfo | null = null
  private wave = 0

  constructor(private readonly sceneModule: SceneModule) {}

  /** The copy's place among them, from 0. */
  reset(index: number) {
    if (index === this.index) return
    this.clear()
    this.index = index
    this.run = gameData.copyInfo.getCopyInfo(gameData.copyInfo.currentId)
    this.run.addEventListener(EventNames.copy_waveUpdate, this.updateWave, this)
  }

  clear() {
    this.run?.removeEventListener(EventNames.copy_waveUpdate, this.updateWave, this)
    this.run = null
    this.index = NO_STORY
    this.wave = 0
  }

  /** Each wave counts once, however often it is told. */
  private updateWave() {
    const wave = this.run?.currentWave ?? 0
    console.log('触发剧情', this.index, wave)
    if (wave === this.wave) return
    this.wave = wave
    const beat = STORIES[this.index]?.[wave]
    if (beat) this.play(beat)
  }

  /** The end of a talk goes on with the fight. */
  private play({ talk, gather, wakes }: Beat) {
    const { attackTester, scenePanelController, walkTester } = this.sceneModule
    if (talk) {
      attackTester.stopAFK()
      scenePanelController.showNpcTalkView(talk)
    }
    if (wakes) facade.fashionMessageSender.sendJihuo(wakes)
    if (!gather) return
    const [collectId, descriptionId] = gather
    walkTester.walkToCollectByTemplateId(collectId)
    facade.tipsManager.quickTip.showScene(facade.descriptTable.getDescript(descriptionId))
  }
}
