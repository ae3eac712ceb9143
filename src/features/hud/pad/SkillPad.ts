import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { SkillItem } from '../../player/SkillItem'
import type { ScenePanelController } from '../ScenePanelController'
import { SkillPadItem } from './SkillPadItem'

// Distances of the buttons from the lower right corner of the window
const LARGE_BUTTON_OFFSET: Readonly<Point> = { x: 101, y: 124 }
const RING_OFFSETS: readonly Readonly<Point>[] = [
  { x: 221, y: 62 },
  { x: 229, y: 167 },
  { x: 153, y: 248 },
  { x: 44, y: 243 },
  { x: 90, y: 344 },
  { x: 264, y: 272 },
]
/** The state of the player's skills while he carries a crystal in the club war. */
const CRYSTAL_CARRIER_STATE = 1

/** The round buttons of the skills that the player can use on the current map: a large one, and a ring around it. */
export class SkillPad extends QVNode {
  private readonly largeButton = this.addButton(LARGE_BUTTON_OFFSET, 'large')
  private readonly ringButtons = RING_OFFSETS.map(offset => this.addButton(offset, 'small'))
  private isPadShown = true

  constructor(private readonly controller: ScenePanelController) {
    super()
    this.follow(gameData.skillItemList, EventNames.playerInfo_skillListUpdate, this.updateSkillPad)
    this.follow(controller.sceneInfo.sceneMapList, EventNames.sceneInfo_mapData, this.updateSkillPad)
    this.updateSkillPad()
  }

  private addButton({ x, y }: Readonly<Point>, size: 'large' | 'small') {
    const button = this.addOwn(new SkillPadItem(size, { x: gameData.winWidth - x, y }))
    button.addListener(this, this.itemClickHandler)
    return button
  }

  /** The first skill, which is the basic attack, is on the large button. */
  updateSkillPad() {
    const { skillItemList, copyInfo } = gameData
    const skills = skillItemList.getSkillByCopyId(copyInfo.currentId)
    if (isCarryingCrystal()) this.offerCrystalDelivery()
    else if (skills.length > 0) this.largeButton.setSkill(skills[0] ?? null)
    this.ringButtons.forEach((button, i) => {
      button.setSkill(skills[i + 1] ?? null)
    })
    this.updateShowState()
  }

  private offerCrystalDelivery() {
    if (this.largeButton.getCommand()) return
    this.largeButton.setCommand(deliverCrystal, facade.resPath.getJiazuWarWalkIconPath())
  }

  show() {
    this.isPadShown = true
    this.updateShowState()
  }

  hide() {
    this.isPadShown = false
    this.updateShowState()
  }

  private updateShowState() {
    for (const button of [this.largeButton, ...this.ringButtons]) button.show(this.isPadShown)
  }

  itemClickHandler(button: SkillPadItem) {
    const command = button.getCommand()
    const skill = button.getSkill()
    if (command) command()
    else if (skill) this.cast(skill)
  }

  private cast(skill: SkillItem) {
    const { sceneInfo, sceneModule } = this.controller
    sceneInfo.setCurrentSkill(skill)
    const self = sceneInfo.scenePlayerList.selfPlayer
    if (!self) return
    const needsTarget = skill.template?.isStartAttack()
    if (!needsTarget) {
      facade.dispatcher.tell(EventNames.sceneInfo_sendSkillOnce, skill)
      return
    }
    // Automatic fighting uses the current skill with its next attack
    if (self.stateInfo.getAFK()) return
    facade.dispatcher.tell(EventNames.sceneInfo_selectAttackTarget)
    sceneModule.attackTester.startAttack()
  }
}

function isCarryingCrystal() {
  const { copyInfo, allTemplates, skillItemList } = gameData
  const isInClubWar = copyInfo.currentId === allTemplates.copyTemplateList.JIAZUWAR_COPYID
  return isInClubWar && skillItemList.getState() === CRYSTAL_CARRIER_STATE
}

/** The follow panel of the club war hears this event and walks the player to where the crystal is handed in. */
function deliverCrystal() {
  facade.dispatcher.tell(EventNames.sceneInfo_defaultSkillClick)
}
