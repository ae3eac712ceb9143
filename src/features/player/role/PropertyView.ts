import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { SkillGrid } from '../../../ui/common/SkillGrid'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import type { LookInfo } from '../LookInfo'
import { ownWearer } from '../Wearer'

const SKILL_CELLS = [1, 2, 3, 4]
const HALF_SKILL_SIZE = 43
/** After the last of several changes the view waits this long before it redraws once. */
const REDRAW_DELAY_FRAMES = 60
const NONE = '无'
/** The experience rate without any bonus, 100%, in hundredths of a percent. */
const BASE_EXP_RATE = 10000

const formatNumber = (value: number) => String(value)
/** The value is in hundredths of a percent. */
const formatPercent = (value: number) => `${value / 100}%`
const formatExpBonus = (value: number) => formatPercent(Math.max(0, value - BASE_EXP_RATE))

/** The rows of properties: health, attack, defence, and then those of `PlayerDetailInfo.propertys`, in their order. */
const ROWS: readonly (readonly [getName: () => string, format: (value: number) => string])[] = [
  [() => `${getText('common.propertyName8')} : `, formatNumber],
  [() => '攻击：', formatNumber],
  [() => '防御：', formatNumber],
  [() => '命中：', formatNumber],
  [() => '闪避：', formatNumber],
  [() => '暴击：', formatNumber],
  [() => '坚韧：', formatNumber],
  [() => `${getText('common.propertyName4')} : `, formatPercent],
  [() => `${getText('common.propertyName3')} : `, formatPercent],
  [() => `${getText('common.propertyName26')} : `, formatPercent],
  [() => `${getText('common.propertyName5')} : `, formatExpBonus],
  [() => `${getText('common.propertyName7')} : `, formatPercent],
  [() => `${getText('common.propertyName6')} : `, formatPercent],
]

/**
 * A player's club, spouse, sworn brothers, properties and skills. Without `inspected` it is the own player, whose
 * experience is shown, too.
 */
export class PropertyView extends QVNode {
  private readonly skills = SKILL_CELLS.map(place =>
    this.put(`skillCell${place}`, new SkillGrid(false, HALF_SKILL_SIZE, HALF_SKILL_SIZE)),
  )
  private redrawTimer: ReturnType<PropertyView['afterFrames']> | null = null

  constructor(private readonly inspected: LookInfo | null = null) {
    super('rolePropertyView.ExportJson')
    this.setTexts({
      clubTitle: `${getText('uiPanel.typeTitle25')}：`,
      marryTitle: `${getText('uiPanel.typeTitle46')} : `,
      jieyiTitle: `${getText('uiPanel.typeTitle27')} : `,
      ...Object.fromEntries(ROWS.map(([getName], i) => [`proName${i + 1}`, getName()])),
    })
    this.reveal(!inspected, 'expBar', 'expLabel', 'expTitel', 'ImageView_736612_Copy0')
    if (!inspected) {
      this.follow(gameData.fashionInfo, EventNames.fashion_infoUpdate, this.redrawSoon)
      this.follow(ownWearer.playerInfo, EventNames.playerInfo_combatUpdate, this.redrawSoon)
      this.follow(gameData.clubInfo, EventNames.club_info_update, this.redrawSoon)
      this.follow(gameData.marryOathInfo, EventNames.marry_infoUpdate, this.redrawSoon)
      this.follow(gameData.marryOathInfo, EventNames.oath_infoUpdate, this.redrawSoon)
    }
    this.draw()
  }

  private get wearer() {
    return this.inspected ?? ownWearer
  }

  private redrawSoon() {
    this.drop(this.redrawTimer)
    this.redrawTimer = this.afterFrames(REDRAW_DELAY_FRAMES, this.draw)
  }

  private draw() {
    const { maxHP, attack, defense, propertys } = this.wearer.playerInfo
    const values = [maxHP, attack, defense, ...propertys]
    ROWS.forEach(([, format], i) => {
      const value = values[i]
      if (value !== undefined) this.setTexts({ [`proValue${i + 1}`]: format(value) })
    })
    if (this.inspected) this.showBondsOf(this.inspected)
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
      clubLabel: clubName || NONE,
      marryLabel: spouse || NONE,
      jieyiLabel: brothers.join('、') || NONE,
    })
  }

  private showExperience() {
    const { expTemplateList } = gameData.allTemplates
    const { level, exp } = gameData.selfPlayerInfo!
    const isMaxLevel = level >= expTemplateList.maxLevel
    const levelStart = isMaxLevel ? 0 : (expTemplateList.getInfo(level)?.totalExp ?? 0)
    const levelEnd = isMaxLevel ? exp : (expTemplateList.getInfo(level + 1)?.totalExp ?? exp)
    const gained = exp - levelStart
    const needed = levelEnd - levelStart
    this.setTexts({ expLabel: `${gained}/${needed}` })
    this.find('expBar', QVProgressBar).setPercent(Math.floor((gained / Math.max(1, needed)) * 100))
  }

  /** The first skill of each career is the basic attack, which is not shown. */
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
