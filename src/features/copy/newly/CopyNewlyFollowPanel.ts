import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { onClick } from '../../../ui/common/onClick'
import { showCompanion } from '../../../ui/common/showCompanion'
import { showEffect } from '../../../ui/common/showEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { claimCompanion, tutorialCompanions } from './companions'

/** The layout name of the area that leads the player to a plant. */
const PLANT_TOUCH_AREA = 'ImageView_974199__3'
const LAST_SECONDS_IN_RED = 30
/** Half a second, so that the player sees the last monster die. */
const AWARD_DELAY_FRAMES = 30
const FINGER_POSITION = { x: 200, y: 60 }

/** The template ids of the plants to gather, by the index of the copy, and then by wave. */
const PLANT_IDS: Readonly<Record<number, Readonly<Record<number, number>>>> = {
  0: { 2: 1101 },
  4: { 2: 1100, 4: 1103 },
}

/** Shown in a tutorial copy: the current goal, and the companion that the copy gives. */
export class CopyNewlyFollowPanel extends FollowPanel {
  private readonly run
  private readonly copyIndex: number
  /** The role that plays the copy. If the player logs in with another role, that one must not claim the companion. */
  private readonly userId = gameData.selfPlayerInfo?.userId
  /** Plays the dialogues of the copy. */
  private readonly story
  /** The template id of the plant to gather in the current wave, or 0. */
  private plantId = 0
  /** Points at the touch area. */
  private finger: Disposable | null = null
  private awardTimer: Disposable | null = null

  constructor(
    private readonly controller: ScenePanelController,
    copyId: number,
  ) {
    super('copyNewlyFollowPanel.ExportJson')
    this.run = gameData.copyInfo.getCopyInfo(copyId)
    this.copyIndex = gameData.allTemplates.copyTemplateList.NEWLY_COPYIDLIST.indexOf(copyId)
    this.story = controller.sceneModule.getNewlyBehavior()
    this.story?.reset(this.copyIndex)
    this.showPicture('characterBg', 'outPic/ui_newlyFollowBg.png')
    this.showPicture('characterBg_2', 'outPic/pass_award.png')
    showCompanion(this.put('characterLayer', new QVNode()), tutorialCompanions[this.copyIndex]!)
    const area = this.find(PLANT_TOUCH_AREA, QVImageView)
    area.setTouchEnabled(false)
    onClick(area, this.gatherPlant, this)
    this.follow(this.run, EventNames.copy_waveUpdate, this.updateWave)
    this.follow(this.run, EventNames.copy_timeUpdate, this.updateTime)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.showAwardAfterDelay)
    facade.copyMessageSender.sendShouhuUpdate()
  }

  /** The player gets the companion when he leaves the copy. */
  override dispose() {
    if (gameData.selfPlayerInfo?.userId === this.userId) claimCompanion(this.copyIndex)
    this.story?.clear()
    super.dispose()
  }

  private updateTime() {
    this.countDown('infoLabel1_Copy0', this.run.leftTime, {
      format: TimeFormat.words,
      redBelow: LAST_SECONDS_IN_RED,
    })
  }

  private updateWave() {
    const { copyTemplateInfo, currentWave } = this.run
    const mission = copyTemplateInfo?.missions[currentWave - 1]
    this.setTexts({ infoLabel2_Copy0: mission?.name ?? '无' })
    this.setPlant(PLANT_IDS[this.copyIndex]?.[currentWave] ?? 0)
  }

  private setPlant(plantId: number) {
    const hadPlant = this.plantId > 0
    const hasPlant = plantId > 0
    this.plantId = plantId
    this.find(PLANT_TOUCH_AREA, QVImageView).setTouchEnabled(hasPlant)
    this.showPointingFinger(hasPlant)
    if (hasPlant && !hadPlant) this.stopAutoFight()
    // After gathering, automatic fighting goes on. A dialogue that begins now stops it again.
    if (hadPlant && !hasPlant) this.controller.sceneModule.attackTester.startAFK()
  }

  private showPointingFinger(isShown: boolean) {
    const { FINGER_EFFECT } = gameData.allTemplates.effectTemplateList
    if (isShown) this.finger ??= showEffect(this, this, FINGER_EFFECT, FINGER_POSITION)
    else this.finger = this.drop(this.finger)
  }

  /** Automatic fighting would lead the player away from the plant. */
  private stopAutoFight() {
    const { attackTester, sceneInfo, walkTester } = this.controller.sceneModule
    const isFightingAutomatically = sceneInfo.scenePlayerList.selfPlayer?.stateInfo.getAFK()
    if (!isFightingAutomatically) return
    attackTester.stopAFK()
    walkTester.walkStop()
  }

  private gatherPlant() {
    if (this.plantId > 0) this.controller.sceneModule.walkTester.walkToCollectByTemplateId(this.plantId)
  }

  private showAwardAfterDelay() {
    this.drop(this.awardTimer)
    this.awardTimer = this.afterFrames(AWARD_DELAY_FRAMES, () =>
      this.controller.showNewlyCopyComplatePanel(this.copyIndex),
    )
  }
}
