import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVNode } from '../../../ui/widgets/QVNode'
import { TRAINED_PROPERTIES, TRAINING_COMBAT_POWER } from '../clubRules'

/** Frames between two steps of the ring that marks the next property. */
const RING_INTERVAL = 18
const RING = { x: 33, y: 33, smallest: 80, largest: 120 }

/** The club skills. What a player has trained stays with him when he leaves the club. */
export class ClubXinFaView extends QVNode {
  private level = gameData.clubInfo.xinFaLevel
  /** The level that the ring shows. It follows `level` one step at a time. */
  private shownLevel = this.level
  private frames = 0
  private pulse = 82
  private growth = 2
  private isPaused = false
  /** The ring only moves step by step for trainings, not when the view opens. */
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
    for (let place = 1; place <= TRAINED_PROPERTIES.length; place++) {
      this.setTexts({
        [`atrrName${place}`]: getText(`ClubXinFaView.text${place}`),
        [`atrrValue${place}`]: 0,
        [`plusValue${place}`]: '',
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

  /** Training is disabled until the reply, because its price depends on the level. */
  private requestSkills() {
    this.pauseTraining()
    facade.clubMessageSender.sendXinFaDataGet()
    facade.messageManager.requests.add('club skills', () => this.isDisposed || this.resumeTraining())
  }

  private initView() {
    const { xinFaLevel, xinFaFight, xinFaAttrList } = gameData.clubInfo
    if (!this.hasTrained) this.shownLevel = xinFaLevel
    this.level = xinFaLevel
    this.countUp('fightValue', xinFaFight)
    TRAINED_PROPERTIES.forEach((id, i) => {
      this.setTexts({ [`atrrValue${i + 1}`]: xinFaAttrList.get(id) ?? 0 })
    })
    this.moneyUpdate()
    this.setSelect()
    if (this.shownLevel !== this.level) this.eachFrame(this.tick)
  }

  private tick() {
    this.frames = (this.frames + 1) % RING_INTERVAL
    if (this.frames > 0) return
    if (this.shownLevel < this.level) this.shownLevel++
    else this.shownLevel = this.level
    this.setSelect()
    this.resumeTraining()
  }

  /** Enables the button as soon as the ring has reached the current level. */
  private resumeTraining() {
    if (this.shownLevel !== this.level) return
    this.drop(this.eachFrame(this.tick))
    this.isPaused = false
    this.enable(true, 'OKBtn__1')
  }

  private setSelect() {
    const place = this.shownLevel % TRAINED_PROPERTIES.length
    const icon = this.find(`item${place + 1}`)
    this.find('selectIcon').setPosition(icon.x + RING.x, icon.y + RING.y)
    const level = Math.floor(this.shownLevel / TRAINED_PROPERTIES.length) + 1
    TRAINED_PROPERTIES.forEach((id, i) => {
      const gain = (level * TRAINING_COMBAT_POWER) / PropertyType.getFight(id, 1)
      this.setTexts({ [`plusValue${i + 1}`]: i === place ? `+${gain}` : '' })
    })
  }

  private tickRoller() {
    if (this.pulse === RING.smallest || this.pulse === RING.largest) this.growth = -this.growth
    this.pulse += this.growth
    this.find('selectIcon').setScale(this.pulse / 100)
  }

  private moneyUpdate() {
    const { price, count } = this.getTraining()
    const times = count > 0 ? ` x${getText('ClubInfoView.text20', count)}` : ''
    this.setTexts({
      gongXianValue: gameData.selfPlayerInfo!.moneyInfo.banggong,
      gongXianValue1: [`${price}${times}`, count > 0 ? ColorType.getColorByQuality(0) : ColorType.red],
    })
  }

  /** The price of a training, and how many the player can afford up to the end of the round. */
  private getTraining() {
    const price = gameData.clubInfo.getXinFaPrice()
    const left = TRAINED_PROPERTIES.length - (this.level % TRAINED_PROPERTIES.length)
    const { banggong } = gameData.selfPlayerInfo!.moneyInfo
    return { price, count: Math.min(left, Math.floor(banggong / price)) }
  }

  private train() {
    const { count } = this.getTraining()
    if (this.isPaused) return
    if (count < 1) {
      facade.tipsManager.quickTip.show(getText('ClubXinFaView.text9'))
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
    this.isPaused = true
    this.enable(false, 'OKBtn__1')
  }
}
