import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { SceneModule } from '../../scene/SceneModule'
import type { CopyRunInfo } from '../copy/CopyRunInfo'

interface StoryEvent {
  /** The id of a story dialog. */
  talk?: number
  /** The template id of a plant to gather, and the id of the text that sends the player there. */
  gather?: { plantId: number; textId: number }
  /** The type of a companion that is activated. */
  activates?: number
}

/** The story of each tutorial copy: its events by wave. */
const STORIES: readonly Readonly<Record<number, StoryEvent>>[] = [
  { 1: { talk: 50100 } },
  { 1: { talk: 50200 }, 3: { talk: 50220 } },
  { 1: { talk: 50300 }, 3: { talk: 50310 } },
  { 1: { talk: 50400 }, 3: { talk: 50410 } },
  {
    1: { talk: 50500 },
    2: { gather: { plantId: 1100, textId: 50802 } },
    3: { talk: 50520 },
    4: { gather: { plantId: 1103, textId: 50803 } },
  },
  { 1: { talk: 50600 }, 2: { talk: 50610, activates: CommonStaticType.style_ZhengLing } },
  { 1: { talk: 50700 }, 3: { talk: 50710 } },
]
const NO_STORY = -1

/** Plays the story of a tutorial copy, wave by wave. */
export class NewlyBehavior {
  private storyIndex = NO_STORY
  private copy: CopyRunInfo | null = null
  private wave = 0

  constructor(private readonly sceneModule: SceneModule) {}

  /** Starts the story of a copy, by its index among the tutorial copies. */
  reset(index: number) {
    if (index === this.storyIndex) return
    this.clear()
    this.storyIndex = index
    this.copy = gameData.copyInfo.getCopyInfo(gameData.copyInfo.currentId)
    this.copy.addEventListener(EventNames.copy_waveUpdate, this.updateWave, this)
  }

  clear() {
    this.copy?.removeEventListener(EventNames.copy_waveUpdate, this.updateWave, this)
    this.copy = null
    this.storyIndex = NO_STORY
    this.wave = 0
  }

  /** The server may report a wave more than once; its story event is played only the first time. */
  private updateWave() {
    const wave = this.copy?.currentWave ?? 0
    console.log('触发剧情', this.storyIndex, wave)
    if (wave === this.wave) return
    this.wave = wave
    const event = STORIES[this.storyIndex]?.[wave]
    if (event) this.playEvent(event)
  }

  private playEvent({ talk, gather, activates }: StoryEvent) {
    const { attackTester, scenePanelController, walkTester } = this.sceneModule
    if (talk) {
      // The automatic fighting goes on when the talk ends.
      attackTester.stopAFK()
      scenePanelController.showNpcTalkView(talk)
    }
    if (activates) facade.fashionMessageSender.sendJihuo(activates)
    if (gather) {
      walkTester.walkToCollectByTemplateId(gather.plantId)
      facade.tipsManager.quickTip.showScene(facade.descriptTable.getDescript(gather.textId))
    }
  }
}
