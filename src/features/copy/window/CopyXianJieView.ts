import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { followGrowth } from '../../../ui/common/followGrowth'
import { pay } from '../../../ui/common/pay'
import { QVNode } from '../../../ui/widgets/QVNode'
import {
  enterCopy,
  FIGHT_CAPTION,
  getEntryPrice,
  ONLY_MISSION,
  showEntriesLeft,
  showMissionAwards,
} from './missions'

/** A copy for players who are bound to each other by a marriage or an oath. */
interface BondCopy {
  copyId: number
  /** The layout names of the copy's widgets end with this number. */
  side: number
  /** The layout names of the copy's price label and money icon end with this number. */
  priceSlot: number
  hasBond: () => boolean
  refusalText: string
}

/** The page of the copies for married couples (仙缘) and for sworn brothers (结义). */
export class CopyXianJieView extends QVNode {
  constructor() {
    super('copyXianJieView.ExportJson')
    for (const copy of this.bondCopies) {
      this.showPicture(`bg${copy.side}`, `outPic/ui_copyBg3_${copy.side}.png`)
      this.onPress({ [`fightBtn${copy.side}`]: () => this.fight(copy) })
    }
    this.follow(gameData.statInfo, EventNames.stat_copyStat_update, this.update)
    this.follow(gameData.statInfo, EventNames.stat_copyEnter_update, this.update)
    followGrowth(this, this.update)
    this.update()
  }

  private get bondCopies(): readonly BondCopy[] {
    const { XIANYUAN_COPYID, JIEYI_COPYID } = gameData.allTemplates.copyTemplateList
    const { marryOathInfo } = gameData
    return [
      {
        copyId: XIANYUAN_COPYID,
        side: 1,
        priceSlot: 2,
        hasBond: () => marryOathInfo.marryType !== 0,
        refusalText: '未结缘无法进入该副本',
      },
      {
        copyId: JIEYI_COPYID,
        side: 2,
        priceSlot: 1,
        hasBond: () => marryOathInfo.oathType !== 0,
        refusalText: '未结义无法进入该副本',
      },
    ]
  }

  private update() {
    for (const copy of this.bondCopies) {
      this.showMission(copy)
      this.showPrice(copy)
      showEntriesLeft(this, `timeLabel${copy.side}`, copy.copyId)
    }
  }

  private showMission({ copyId, side }: BondCopy) {
    const mission = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missions[ONLY_MISSION]
    this.setTexts({ [`nameLabel${side}`]: `${mission?.name}(${NameType.getSelfXianweiName()})` })
    showMissionAwards(this, `cellLayer${side}`, mission, { max: 3 })
  }

  private showPrice({ copyId, side, priceSlot }: BondCopy) {
    const price = getBondCopyPrice(copyId)
    const hasPrice = price !== null && price > 0
    this.setTexts({ [`btnLabel${priceSlot}`]: hasPrice ? price : getText(FIGHT_CAPTION) })
    this.reveal(hasPrice, `moneyIcon${priceSlot}`)
    this.enable(price !== null, `fightBtn${side}`)
  }

  private fight({ copyId, side, hasBond, refusalText }: BondCopy) {
    if (!hasBond()) {
      facade.tipsManager.quickTip.show(refusalText)
      return
    }
    const send = () => enterCopy(this, copyId, ONLY_MISSION, `fightBtn${side}`)
    pay(this, () => {
      const price = getBondCopyPrice(copyId)
      if (price === null) return null
      return { price, isPriceShown: true, question: getText('CopyPanel.text17', price), send }
    })
  }
}

function getBondCopyPrice(copyId: number) {
  return getEntryPrice(copyId, gameData.allTemplates.copyTemplateList.XIANJIE_COSTLIST)
}
