import { TimeForm } from '../../../core/CountDownUtils'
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
import { acceptCompanion, companions } from './companions'

const TOUCH_AREA = 'ImageView_974199__3'
const LAST_SECONDS = 30
/** Half a second, to see the last one fall. */
const FAREWELL = 30
const FINGER = { x: 200, y: 60 }

/** By copy and wave: what is to be gathered there. */
const PLANTS: Readonly<Record<number, Readonly<Record<number, number>>>> = {
  0: { 2: 1101 },
  4: { 2: 1100, 4: 1103 },
}

/** A newcomer's copy: what is to be done now, and what it wins. */
export class CopyNewlyFollowPanel extends FollowPanel {
  private readonly run
  private readonly index: number
  /** Who wins: the next role must not take it. */
  private readonly userId = gameData.selfPlayerInfo?.userId
  private readonly story
  private plant = 0
  private finger: Disposable | null = null
  private ending: Disposable | null = null

  constructor(
    private readonly controller: ScenePanelController,
    copyId: number,
  ) {
    super('copyNewlyFollowPanel.ExportJson')
    this.run = gameData.copyInfo.getCopyInfo(copyId)
    this.index = gameData.allTemplates.copyTemplateList.NEWLY_COPYIDLIST.indexOf(copyId)
    this.story = controller.sceneModule.getNewlyBehavior()
    this.story?.reset(this.index)
    this.showPicture('characterBg', 'outPic/ui_newlyFollowBg.png')
    this.showPicture('characterBg_2', 'outPic/pass_award.png')
    showCompanion(this.put('characterLayer', new QVNode()), companions[this.index]!)
    const area = this.find(TOUCH_AREA, QVImageView)
    area.setTouchEnabled(false)
    onClick(area, this.gather, this)
    this.follow(this.run, EventNames.copy_waveUpdate, this.updateWave)
    this.follow(this.run, EventNames.copy_timeUpdate, this.updateTime)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.finish)
    facade.copyMessageSender.sendShouhuUpdate()
  }

  override dispose() {
    if (gameData.selfPlayerInfo?.userId === this.userId) acceptCompanion(this.index)
    this.story?.clear()
    super.dispose()
  }

  private updateTime() {
    this.countDown('infoLabel1_Copy0', this.run.leftTime, { form: TimeForm.words, redBelow: LAST_SECONDS })
  }

  private updateWave() {
    const { copyTemplateInfo, currentWave } = this.run
    this.setTexts({ infoLabel2_Copy0: copyTemplateInfo?.missions[currentWave - 1]?.name ?? '无' })
    const before = this.plant
    this.plant = PLANTS[this.index]?.[currentWave] ?? 0
    this.find(TOUCH_AREA, QVImageView).setTouchEnabled(this.plant > 0)
    if (before === 0 && this.plant > 0) this.endFight()
    // Who was led to a plant fights on by himself. A talk that begins now stops him again.
    if (before > 0 && this.plant === 0) this.controller.sceneModule.attackTester.startAFK()
    if (this.plant === 0) this.finger = this.drop(this.finger)
    else
      this.finger ??= showEffect(this, this, gameData.allTemplates.effectTemplateList.FINGER_EFFECT, FINGER)
  }

  /** He would look for enemies far from what is to be gathered. */
  private endFight() {
    const { attackTester, sceneInfo, walkTester } = this.controller.sceneModule
    if (!sceneInfo.scenePlayerList.selfPlayer?.stateInfo.getAFK()) return
    attackTester.stopAFK()
    walkTester.walkStop()
  }

  private gather() {
    if (this.plant > 0) this.controller.sceneModule.walkTester.walkToCollectByTemplateId(this.plant)
  }

  private finish() {
    this.drop(this.ending)
    this.ending = this.afterFrames(FAREWELL, () => this.controller.showNewlyCopyComplatePanel(this.index))
  }
}
