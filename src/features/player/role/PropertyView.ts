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
/** The view redraws this long after a change, so that several changes in a row cause only one redraw. */
const REDRAW_DELAY_FRAMES = 60
const NONE_TEXT = '无'
/** The experience rate without any bonus, 100%, in hundredths of a percent. */
const BASE_EXP_RATE = 10000

const formatNumber = (value: number) => String(value)
/** The value is in hundredths of a percent. */
const formatPercent = (value: number) => `${value / 100}%`
const formatExpBonus = (value: number) => formatPercent(Math.max(0, value - BASE_EXP_RATE))

interface PropertyRow {
  getName: () => string
  format: (value: number) => string
}

/** The rows of properties: health, attack, defence, and then those of `PlayerDetailInfo.propertys`, in their order. */
const ROWS: readonly PropertyRow[] = [
  { getName: () => `${getText('common.propertyName8')} : `, format: formatNumber },
  { getName: () => '攻击：', format: formatNumber },
  { getName: () => '防御：', format: formatNumber },
  { getName: () => '命中：', format: formatNumber },
  { getName: () => '闪避：', format: formatNumber },
  { getName: () => '暴击：', format: formatNumber },
  { getName: () => '坚韧：', format: formatNumber },
  { getName: () => `${getText('common.propertyName4')} : `, format: formatPercent },
  { getName: () => `${getText('common.propertyName3')} : `, format: formatPercent },
  { getName: () => `${getText('common.propertyName26')} : `, format: formatPercent },
  { getName: () => `${getText('common.propertyName5')} : `, format: formatExpBonus },
  { getName: () => `${getText('common.propertyName7')} : `, format: formatPercent },
  { getName: () => `${getText('common.propertyName6')} : `, format: formatPercent },
]

/**
 * A player's club, spouse, sworn brothers, properties and skills. Without `inspected` it is the local player, whose
 * experience is shown, too.
 */
export class PropertyView extends QVNode {
  private readonly skillCells = SKILL_CELLS.map(place =>
    this.put(`skillCell${place}`, new SkillGrid(false, HALF_SKILL_SIZE, HALF_SKILL_SIZE)),
  )
  private redrawTimer: ReturnType<PropertyView['afterFrames']> | null = null

  constructor(private readonly inspected: LookInfo | null = null) {
    super('rolePropertyView.ExportJson')
    this.setTexts({
      clubTitle: `${getText('uiPanel.typeTitle25')}：`,
      marryTitle: `${getText('uiPanel.typeTitle46')} : `,
      jieyiTitle: `${getText('uiPanel.typeTitle27')} : `,
      ...Object.fromEntries(ROWS.map(({ getName }, i) => [`proName${i + 1}`, getName()])),
    })
    this.reveal(!inspected, 'expBar', 'expLabel', 'expTitel', 'ImageView_736612_Copy0')
    if (!inspected) this.followOwnPlayerEvents()
    this.draw()
  }

  private followOwnPlayerEvents() {
    const { fashionInfo, clubInfo, marryOathInfo } = gameData
    this.follow(fashionInfo, EventNames.fashion_infoUpdate, this.redrawSoon)
    this.follow(ownWearer.playerInfo, EventNames.playerInfo_combatUpdate, this.redrawSoon)
    this.follow(clubInfo, EventNames.club_info_update, this.redrawSoon)
    this.follow(marryOathInfo, EventNames.marry_infoUpdate, this.redrawSoon)
    this.follow(marryOathInfo, EventNames.oath_infoUpdate, this.redrawSoon)
  }

  private get wearer() {
    return this.inspected ?? ownWearer
  }

  private redrawSoon() {
    this.drop(this.redrawTimer)
    this.redrawTimer = this.afterFrames(REDRAW_DELAY_FRAMES, this.draw)
  }

  private draw() {
    this.showProperties()
    this.showSkills()
    if (this.inspected) {
      this.showClubAndPartnersOf(this.inspected)
      return
    }
    this.showOwnClubAndPartners()
    this.showExperience()
  }

  private showProperties() {
    const { maxHP, attack, defense, propertys } = this.wearer.playerInfo
    const values = [maxHP, attack, defense, ...propertys]
    ROWS.forEach(({ format }, i) => {
      const value = values[i]
      if (value !== undefined) this.setTexts({ [`proValue${i + 1}`]: format(value) })
    })
  }

  private showClubAndPartnersOf({ playerInfo, marryName, oathNamelist }: LookInfo) {
    // An oath has at most two members besides the player. A longer list is invalid and is not shown.
    const brothers = oathNamelist.length <= 2 ? oathNamelist : []
    this.showClubAndPartners(playerInfo.clubName, marryName, brothers)
  }

  private showOwnClubAndPartners() {
    const { clubInfo, marryOathInfo, selfPlayerInfo } = gameData
    const { marryId, marryName, oathPos, oathBrotherList } = marryOathInfo
    const otherBrothers = [...oathBrotherList.values()]
      .filter(({ userId }) => userId !== selfPlayerInfo?.userId)
      .sort((one, other) => one.pos - other.pos)
    const clubName = clubInfo.id > 0 ? clubInfo.name : ''
    const spouse = marryId > 0 ? marryName : ''
    const hasOath = oathPos > 0
    this.showClubAndPartners(clubName, spouse, hasOath ? otherBrothers.map(({ nick }) => nick) : [])
  }

  private showClubAndPartners(clubName: string, spouse: string, brothers: readonly string[]) {
    this.setTexts({
      clubLabel: clubName || NONE_TEXT,
      marryLabel: spouse || NONE_TEXT,
      jieyiLabel: brothers.join('、') || NONE_TEXT,
    })
  }

  private showExperience() {
    const { gained, needed } = getLevelProgress()
    this.setTexts({ expLabel: `${gained}/${needed}` })
    this.find('expBar', QVProgressBar).setPercent(Math.floor((gained / Math.max(1, needed)) * 100))
  }

  private showSkills() {
    const { skillTemplateList } = gameData.allTemplates
    const skillIds = skillTemplateList.getSkillListByCareer(this.wearer.playerInfo.career)
    const [_basicAttack, ...shownIds] = skillIds
    const godWeaponType = Math.max(0, this.wearer.getUseGodWeaponType())
    this.skillCells.forEach((cell, i) => {
      const id = shownIds[i] ?? 0
      cell.setSkillTemplateInfo(skillTemplateList.getSkill(id), godWeaponType)
      cell.setLevel(this.wearer.getSkillLevel(id))
    })
  }
}

/** The experience that the local player has gained since his last level-up, and how much the next level needs. */
function getLevelProgress() {
  const { expTemplateList } = gameData.allTemplates
  const { level, exp } = gameData.selfPlayerInfo!
  // At the highest level the total experience is shown instead.
  if (level >= expTemplateList.maxLevel) return { gained: exp, needed: exp }
  const levelStart = expTemplateList.getInfo(level)?.totalExp ?? 0
  const levelEnd = expTemplateList.getInfo(level + 1)?.totalExp ?? exp
  return { gained: exp - levelStart, needed: levelEnd - levelStart }
}
