import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { TRAINED_PROPERTIES, TRAINING_COMBAT_POWER } from '../clubRules'

/** After a training, the ring moves to the next property once in this many frames. */
const FRAMES_PER_RING_STEP = 18
/** The ring pulses around the icon of a property. Its scale is in percent. */
const RING = { x: 33, y: 33, minScale: 80, maxScale: 120, scalePerFrame: 2 }
const TOO_LITTLE_CONTRIBUTION = 'ClubXinFaView.text9'

/**
 * The page with the club skills (心法). Each training raises the next of six properties, which a ring marks. The player
 * keeps his skills when he leaves the club.
 */
export class ClubXinFaView extends QVNode {
  /** How many times the player has trained club skills. */
  private level = gameData.clubInfo.xinFaLevel
  /** The level that the ring shows. After a training it follows `level` step by step. */
  private shownLevel = this.level
  /** Exists while the ring moves. */
  private ringMove: Disposable | null = null
  private framesSinceRingStep = 0
  /** Scale of the ring in percent, and its change in the next frame. */
  private ringScale = RING.minScale + RING.scalePerFrame
  private ringGrowthPerFrame = RING.scalePerFrame
  /** True until the server has answered, and the ring has reached the new level. */
  private isTrainingPaused = false
  /** Before the first training on this page, the ring jumps to the level that the server sends. */
  private hasTrained = false

  constructor() {
    super('clubXinFaView.ExportJson')
    const { clubInfo, selfPlayerInfo } = gameData
    this.showPicture('bg', 'outPic/star_bg1.png')
    this.setTexts({
      tipLabel: getText('ClubXinFaView.text7'),
      tipLabel1: getText('ClubXinFaView.text8'),
      OKBtn__1: getText('ClubXinFaView.text10'),
    })
    for (let number = 1; number <= TRAINED_PROPERTIES.length; number++) {
      this.setTexts({
        [`atrrName${number}`]: getText(`ClubXinFaView.text${number}`),
        [`atrrValue${number}`]: 0,
        [`plusValue${number}`]: '',
      })
    }
    this.onPress({ OKBtn__1: this.train })
    this.follow(clubInfo, EventNames.club_xinfaInfo_update, this.initView)
    this.follow(selfPlayerInfo!.moneyInfo, EventNames.playerInfo_moneyUpdate, this.moneyUpdate)
    this.eachFrame(this.tickRoller)
    this.setSelect()
    this.initView()
    this.requestSkills()
  }

  /** Requests the player's club skills. He cannot train before they arrive, because his level decides on the price. */
  private requestSkills() {
    this.pauseTraining()
    facade.clubMessageSender.sendXinFaDataGet()
    facade.messageManager.requests.add('club skills', () => {
      if (!this.isDisposed) this.resumeTraining()
    })
  }

  private initView() {
    this.level = gameData.clubInfo.xinFaLevel
    if (!this.hasTrained) this.shownLevel = this.level
    this.showSkills()
    this.moneyUpdate()
    this.setSelect()
    const isRingBehind = this.shownLevel !== this.level
    if (isRingBehind) this.ringMove = this.eachFrame(this.tick)
  }

  private showSkills() {
    const { xinFaFight, xinFaAttrList } = gameData.clubInfo
    this.countUp('fightValue', xinFaFight)
    TRAINED_PROPERTIES.forEach((id, i) => {
      this.setTexts({ [`atrrValue${i + 1}`]: xinFaAttrList.get(id) ?? 0 })
    })
  }

  // ---- the ring

  /** Moves the ring to the next property every `FRAMES_PER_RING_STEP`, until it has reached the player's level. */
  private tick() {
    this.framesSinceRingStep = (this.framesSinceRingStep + 1) % FRAMES_PER_RING_STEP
    if (this.framesSinceRingStep > 0) return
    this.shownLevel = Math.min(this.shownLevel + 1, this.level)
    this.setSelect()
    this.resumeTraining()
  }

  /** Moves the ring to the property that the next training raises, and shows how much it adds. */
  private setSelect() {
    const nextIndex = this.shownLevel % TRAINED_PROPERTIES.length
    const round = Math.floor(this.shownLevel / TRAINED_PROPERTIES.length) + 1
    const icon = this.find(`item${nextIndex + 1}`)
    this.find('selectIcon').setPosition(icon.x + RING.x, icon.y + RING.y)
    TRAINED_PROPERTIES.forEach((id, i) => {
      const combatPowerPerPoint = PropertyType.getFight(id, 1)
      const gain = (round * TRAINING_COMBAT_POWER) / combatPowerPerPoint
      this.setTexts({ [`plusValue${i + 1}`]: i === nextIndex ? `+${gain}` : '' })
    })
  }

  /** Lets the ring pulse. */
  private tickRoller() {
    const isAtLimit = this.ringScale === RING.minScale || this.ringScale === RING.maxScale
    if (isAtLimit) this.ringGrowthPerFrame = -this.ringGrowthPerFrame
    this.ringScale += this.ringGrowthPerFrame
    this.find('selectIcon').setScale(this.ringScale / 100)
  }

  // ---- training

  private moneyUpdate() {
    const price = gameData.clubInfo.getXinFaPrice()
    const count = this.countTrainings()
    const countText = count > 0 ? ` x${getText('ClubInfoView.text20', count)}` : ''
    const color = count > 0 ? ColorType.getColorByQuality(0) : ColorType.red
    this.setTexts({
      gongXianValue: gameData.selfPlayerInfo!.moneyInfo.banggong,
      gongXianValue1: [`${price}${countText}`, color],
    })
  }

  /** How many trainings one press buys: as many as the player can pay, until the price rises after every sixth one. */
  private countTrainings() {
    const leftInRound = TRAINED_PROPERTIES.length - (this.level % TRAINED_PROPERTIES.length)
    const { banggong: contribution } = gameData.selfPlayerInfo!.moneyInfo
    const affordable = Math.floor(contribution / gameData.clubInfo.getXinFaPrice())
    return Math.min(leftInRound, affordable)
  }

  private train() {
    if (this.isTrainingPaused) return
    const count = this.countTrainings()
    if (count < 1) {
      facade.tipsManager.quickTip.show(getText(TOO_LITTLE_CONTRIBUTION))
      return
    }
    sendOnce(this, {
      requestId: 'training',
      send: () => {
        this.hasTrained = true
        this.pauseTraining()
        facade.clubMessageSender.sendClubXinFaUp(count)
      },
      onEnd: this.resumeTraining,
    })
  }

  private pauseTraining() {
    this.isTrainingPaused = true
    this.enable(false, 'OKBtn__1')
  }

  /** Lets the player train again, but not before the ring has reached his level. */
  private resumeTraining() {
    if (this.shownLevel !== this.level) return
    this.ringMove = this.drop(this.ringMove)
    this.isTrainingPaused = false
    this.enable(true, 'OKBtn__1')
  }
}
