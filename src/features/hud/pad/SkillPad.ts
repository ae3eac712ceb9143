import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { SkillItem } from '../../player/SkillItem'
import type { ScenePanelController } from '../ScenePanelController'
import { SkillPadItem } from './SkillPadItem'

/** Distances from the lower right corner of the window: the large button first, then the ring around it. */
const BUTTON_OFFSETS: readonly Readonly<Point>[] = [
  { x: 101, y: 124 },
  { x: 221, y: 62 },
  { x: 229, y: 167 },
  { x: 153, y: 248 },
  { x: 44, y: 243 },
  { x: 90, y: 344 },
  { x: 264, y: 272 },
]
/** The state of the player's skills while he carries a crystal in the club war. */
const CARRYING_CRYSTAL = 1

/** The round buttons of the skills that the player can use on the current map. */
export class SkillPad extends QVNode {
  private readonly buttons: readonly SkillPadItem[]
  private isPadShown = true

  constructor(private readonly controller: ScenePanelController) {
    super()
    this.buttons = BUTTON_OFFSETS.map(({ x, y }, i) => {
      const isLarge = i === 0
      const item = this.addOwn(new SkillPadItem(isLarge, { x: gameData.winWidth - x, y }))
      item.addListener(this, this.itemClickHandler)
      return item
    })
    this.follow(gameData.skillItemList, EventNames.playerInfo_skillListUpdate, this.updateSkillPad)
    this.follow(controller.sceneInfo.sceneMapList, EventNames.sceneInfo_mapData, this.updateSkillPad)
    this.updateSkillPad()
  }

  updateSkillPad() {
    const { skillItemList, copyInfo, allTemplates } = gameData
    const skills = skillItemList.getSkillByCopyId(copyInfo.currentId)
    const [large, ...ring] = this.buttons as [SkillPadItem, ...SkillPadItem[]]
    const isClubWar = copyInfo.currentId === allTemplates.copyTemplateList.JIAZUWAR_COPYID
    if (isClubWar && skillItemList.getState() === CARRYING_CRYSTAL) {
      if (!large.getCommand()) large.setCommand(deliverCrystal, facade.resPath.getJiazuWarWalkIconPath())
    } else if (skills.length > 0) large.setSkill(skills[0] ?? null)
    ring.forEach((item, i) => {
      item.setSkill(skills[i + 1] ?? null)
    })
    this.updateShowState()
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
    for (const item of this.buttons) item.show(this.isPadShown)
  }

  itemClickHandler(item: SkillPadItem) {
    const command = item.getCommand()
    const skill = item.getSkill()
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

/** The follow panel of the club war hears this event and walks the player to where the crystal is handed in. */
function deliverCrystal() {
  facade.dispatcher.tell(EventNames.sceneInfo_defaultSkillClick)
}
