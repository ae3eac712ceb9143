import { facade, gameData } from '../../../core/roots'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { showRatingStars } from '../ratingStars'

const STAR_NAMES = ['star1', 'star2', 'star3']
const HEAD_SCALE = 1.15

/** A mission of the cultivation copy: its boss, and the stars won. */
export class CopyXiuXianItemView extends QVNode {
  private readonly head = this.find('headIcon', QVSprite)

  constructor() {
    super('copyXiuXianItemView.ExportJson')
    this.head.setScale(HEAD_SCALE)
    this.setSelected(false)
  }

  /** `isGray` marks a mission that the player can't fight yet. */
  setMission(mission: CopyMissionTemplateInfo | undefined, isGray: boolean) {
    this.visible = mission !== undefined
    const boss = gameData.allTemplates.monsterTemplateList.list.get(mission?.bossId ?? 0)
    this.grey(isGray, 'headIcon')
    this.showPicture(this.head, boss ? facade.resPath.getMonsterHead(String(boss.headPath)) : '')
  }

  setStarCount(count = 0) {
    showRatingStars(this, STAR_NAMES, count)
  }

  /** The selected mission ignores touches. */
  setSelected(isSelected: boolean) {
    this.reveal(isSelected, 'selectImg')
    this.setTouchEnabled(!isSelected)
  }
}
