import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { followGrowth } from '../../../ui/common/followGrowth'
import { pay } from '../../../ui/common/pay'
import { QVNode } from '../../../ui/widgets/QVNode'
import { enterCopy, showEntriesLeft, showMissionAwards } from './missions'

interface Half {
  copyId: number
  /** The layout has the icon and the caption of each half under the other's number. */
  half: number
  priceSlot: number
  hasBond: () => boolean
  missing: string
}

/** The copies for the married and for sworn brothers, side by side. */
export class CopyXianJieView extends QVNode {
  constructor() {
    super('copyXianJieView.ExportJson')
    for (const half of this.halves) {
      this.showPicture(`bg${half.half}`, `outPic/ui_copyBg3_${half.half}.png`)
      this.onPress({ [`fightBtn${half.half}`]: () => this.fight(half) })
    }
    this.follow(gameData.statInfo, EventNames.stat_copyStat_update, this.update)
    this.follow(gameData.statInfo, EventNames.stat_copyEnter_update, this.update)
    followGrowth(this, this.update)
    this.update()
  }

  private get halves(): readonly Half[] {
    const { XIANYUAN_COPYID, JIEYI_COPYID } = gameData.allTemplates.copyTemplateList
    const { marryOathInfo } = gameData
    return [
      {
        copyId: XIANYUAN_COPYID,
        half: 1,
        priceSlot: 2,
        hasBond: () => marryOathInfo.marryType !== 0,
        missing: '未结缘无法进入该副本',
      },
      {
        copyId: JIEYI_COPYID,
        half: 2,
        priceSlot: 1,
        hasBond: () => marryOathInfo.oathType !== 0,
        missing: '未结义无法进入该副本',
      },
    ]
  }

  private update() {
    for (const { copyId, half, priceSlot } of this.halves) {
      const mission = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missions[0]
      const price = getPrice(copyId)
      this.setTexts({
        [`nameLabel${half}`]: `${mission?.name}(${NameType.getSelfXianweiName()})`,
        [`btnLabel${priceSlot}`]: price > 0 ? price : getText('BossWorldPanel.text5'),
      })
      showMissionAwards(this, `cellLayer${half}`, mission, 3)
      showEntriesLeft(this, `timeLabel${half}`, copyId)
      this.enable(price >= 0, `fightBtn${half}`)
      this.reveal(price > 0, `moneyIcon${priceSlot}`)
    }
  }

  private fight({ copyId, half, hasBond, missing }: Half) {
    if (!hasBond()) {
      facade.tipsManager.quickTip.show(missing)
      return
    }
    const send = () => enterCopy(this, copyId, 0, `fightBtn${half}`)
    pay(this, () => {
      const price = getPrice(copyId)
      return price < 0 ? null : { price, question: getText('CopyPanel.text17', price), send }
    })
  }
}

/** -1 when there is no entry left. */
function getPrice(copyId: number) {
  const left = gameData.statInfo.countEntriesLeft(copyId)
  return left > 0 ? (gameData.allTemplates.copyTemplateList.XIANJIE_COSTLIST[left] ?? 0) : -1
}
