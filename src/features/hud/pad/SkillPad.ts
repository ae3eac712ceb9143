import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { SkillItem } from '../../player/SkillItem'
import type { ScenePanelController } from '../ScenePanelController'
import { SkillPadItem } from './SkillPadItem'

/** From the lower right corner: the large button, and those around it. */
const PLACES: readonly Readonly<Point>[] = [
  { x: 101, y: 124 },
  { x: 221, y: 62 },
  { x: 229, y: 167 },
  { x: 153, y: 248 },
  { x: 44, y: 243 },
  { x: 90, y: 344 },
  { x: 264, y: 272 },
]
const CARRIES_CRYSTAL = 1

/** The skills that the player can use where he is. */
export class SkillPad extends QVNode {
  private readonly items: readonly SkillPadItem[]
  private isPadShown = true

  constructor(private readonly controller: ScenePanelController) {
    super()
    this.items = PLACES.map(({ x, y }, i) => {
      const item = this.addOwn(new SkillPadItem(i === 0, { x: gameData.winWidth - x, y }))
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
    const [large, ...ring] = this.items as [SkillPadItem, ...SkillPadItem[]]
    const isWar = copyInfo.currentId === allTemplates.copyTemplateList.JIAZUWAR_COPYID
    if (isWar && skillItemList.getState() === CARRIES_CRYSTAL) {
      if (!large.getCommand()) large.setCommand(carryOn, facade.resPath.getJiazuWarWalkIconPath())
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
    for (const item of this.items) item.show(this.isPadShown)
  }

  itemClickHandler(item: SkillPadItem) {
    const command = item.getCommand()
    const skill = item.getSkill()
    if (command) command()
    else if (skill) this.cast(skill)
  }

  /** Who fights by himself takes the skill with his next blow. */
  private cast(skill: SkillItem) {
    const { sceneInfo, sceneModule } = this.controller
    sceneInfo.setCurrentSkill(skill)
    const self = sceneInfo.scenePlayerList.selfPlayer
    if (!self) return
    if (!skill.template?.isStartAttack()) {
      facade.dispatcher.tell(EventNames.sceneInfo_sendSkillOnce, skill)
      return
    }
    if (self.stateInfo.getAFK()) return
    facade.dispatcher.tell(EventNames.sceneInfo_selectAttackTarget)
    sceneModule.attackTester.startAttack()
  }
}

/** The way to where the crystal belongs. */
function carryOn() {
  facade.dispatcher.tell(EventNames.sceneInfo_defaultSkillClick)
}
