import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { SkillGrid } from '../../../ui/common/SkillGrid'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import type { LookInfo } from '../LookInfo'
import { ownWearer } from '../Wearer'

const SKILLS = [1, 2, 3, 4]
const SKILL_MIDDLE = 43
/** In frames: a burst of news is one. */
const PATIENCE = 60
const NOBODY = '无'
/** Who kills without any bonus gets that many hundredths of a percent. */
const FULL_EXPERIENCE = 10000

const whole = (value: number) => String(value)
/** Hundredths of a percent, without zeros at the end. */
const percent = (value: number) => `${value / 100}%`
const bonus = (value: number) => percent(Math.max(0, value - FULL_EXPERIENCE))

/** Names, and how their values are written: first life, attack and defence, then the ten that are sent together. */
const ROWS: readonly (readonly [name: () => string, write: (value: number) => string])[] = [
  [() => `${getText('common.propertyName8')} : `, whole],
  [() => '攻击：', whole],
  [() => '防御：', whole],
  [() => '命中：', whole],
  [() => '闪避：', whole],
  [() => '暴击：', whole],
  [() => '坚韧：', whole],
  [() => `${getText('common.propertyName4')} : `, percent],
  [() => `${getText('common.propertyName3')} : `, percent],
  [() => `${getText('common.propertyName26')} : `, percent],
  [() => `${getText('common.propertyName5')} : `, bonus],
  [() => `${getText('common.propertyName7')} : `, percent],
  [() => `${getText('common.propertyName6')} : `, percent],
]

/** The sheet of a player: his bonds, properties and skills, and how far the own one is to his next level. */
export class PropertyView extends QVNode {
  private readonly skills = SKILLS.map(place =>
    this.put(`skillCell${place}`, new SkillGrid(false, SKILL_MIDDLE, SKILL_MIDDLE)),
  )
  private wait: ReturnType<PropertyView['afterFrames']> | null = null

  constructor(private readonly looked: LookInfo | null = null) {
    super('rolePropertyView.ExportJson')
    this.setTexts({
      clubTitle: `${getText('uiPanel.typeTitle25')}：`,
      marryTitle: `${getText('uiPanel.typeTitle46')} : `,
      jieyiTitle: `${getText('uiPanel.typeTitle27')} : `,
      ...Object.fromEntries(ROWS.map(([name], i) => [`proName${i + 1}`, name()])),
    })
    this.reveal(!looked, 'expBar', 'expLabel', 'expTitel', 'ImageView_736612_Copy0')
    if (!looked) {
      this.follow(gameData.fashionInfo, EventNames.fashion_infoUpdate, this.drawLater)
      this.follow(ownWearer.playerInfo, EventNames.playerInfo_combatUpdate, this.drawLater)
      this.follow(gameData.clubInfo, EventNames.club_info_update, this.drawLater)
      this.follow(gameData.marryOathInfo, EventNames.marry_infoUpdate, this.drawLater)
      this.follow(gameData.marryOathInfo, EventNames.oath_infoUpdate, this.drawLater)
    }
    this.draw()
  }

  private get wearer() {
    return this.looked ?? ownWearer
  }

  /** Once, after the last of the changes. */
  private drawLater() {
    this.drop(this.wait)
    this.wait = this.afterFrames(PATIENCE, this.draw)
  }

  private draw() {
    const { maxHP, attack, defense, propertys } = this.wearer.playerInfo
    const values = [maxHP, attack, defense, ...propertys]
    ROWS.forEach(([, write], i) => {
      const value = values[i]
      if (value !== undefined) this.setTexts({ [`proValue${i + 1}`]: write(value) })
    })
    if (this.looked) this.showBondsOf(this.looked)
    else {
      this.showOwnBonds()
      this.showExperience()
    }
    this.showSkills()
  }

  private showBondsOf({ playerInfo, marryName, oathNamelist }: LookInfo) {
    this.showBonds(playerInfo.clubName, marryName, oathNamelist.length <= 2 ? oathNamelist : [])
  }

  private showOwnBonds() {
    const { clubInfo, marryOathInfo, selfPlayerInfo } = gameData
    const { marryId, marryName, oathPos, oathBrotherList } = marryOathInfo
    const others = [...oathBrotherList.values()]
      .filter(({ userId }) => userId !== selfPlayerInfo?.userId)
      .sort((one, other) => one.pos - other.pos)
      .map(({ nick }) => nick)
    this.showBonds(
      clubInfo.id > 0 ? clubInfo.name : '',
      marryId > 0 ? marryName : '',
      oathPos > 0 ? others : [],
    )
  }

  private showBonds(clubName: string, spouse: string, brothers: readonly string[]) {
    this.setTexts({
      clubLabel: clubName || NOBODY,
      marryLabel: spouse || NOBODY,
      jieyiLabel: brothers.join('、') || NOBODY,
    })
  }

  private showExperience() {
    const { expTemplateList } = gameData.allTemplates
    const { level, exp } = gameData.selfPlayerInfo!
    const isTop = level >= expTemplateList.maxLevel
    const from = isTop ? 0 : (expTemplateList.getInfo(level)?.totalExp ?? 0)
    const to = isTop ? exp : (expTemplateList.getInfo(level + 1)?.totalExp ?? exp)
    this.setTexts({ expLabel: `${exp - from}/${to - from}` })
    this.find('expBar', QVProgressBar).setPercent(Math.floor(((exp - from) / Math.max(1, to - from)) * 100))
  }

  /** The plain attack, which everybody has, comes first in the list and is not shown. */
  private showSkills() {
    const { skillTemplateList } = gameData.allTemplates
    const ids = skillTemplateList.getSkillListByCareer(this.wearer.playerInfo.career)
    const godType = Math.max(0, this.wearer.getUseGodWeaponType())
    this.skills.forEach((cell, i) => {
      const id = ids[i + 1] ?? 0
      cell.setSkillTemplateInfo(skillTemplateList.getSkill(id), godType)
      cell.setLevel(this.wearer.getSkillLevel(id))
    })
  }
}
