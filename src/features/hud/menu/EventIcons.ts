import { TimeForm } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { TimedEvent } from '../../../data/TimedEvent'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'
import { TimeType } from '../ActivityIconInfo'
import { MenuIcon } from '../icons/MenuIcon'
import type { ScenePanelController } from '../ScenePanelController'
import { openEvent, openOffer } from './commands'
import type { MenuRow } from './MenuRow'

const TREASURE_HUNT_LEVEL = 45

/** The icons of offers and events, as the server announces them. Each is there from its activity's level on. */
export class EventIcons {
  private readonly offers = new Map<number, MenuIcon>()
  private readonly events = new Map<number, MenuIcon>()

  constructor(
    private readonly offerRow: MenuRow,
    private readonly eventRow: MenuRow,
    private readonly controller: ScenePanelController,
  ) {}

  getOffer(type: number) {
    return this.offers.get(type)
  }

  getEvent(type: number) {
    return this.events.get(type)
  }

  /** Answers whether one has come. */
  updateOffers() {
    let hasNew = false
    for (const [type, { isShow }] of gameData.activityIconList.activityIcons) {
      if (!isShow) this.remove(this.offers, this.offerRow, type)
      else if (!this.offers.has(type)) {
        const icon = this.make(type, () => openOffer(type, this.controller))
        if (!icon) continue
        icon.setEffect(true)
        icon.index = type
        this.offers.set(type, icon)
        this.offerRow.add(icon)
        hasNew = true
      }
    }
    return hasNew
  }

  updateEvent(type: number) {
    const known = this.events.get(type)
    const icon = known ?? this.make(type, () => openEvent(type))
    const event = gameData.activityIconList.timingIcons.get(type)
    if (!icon || !event) return
    if (!known) {
      icon.setActType(type)
      this.events.set(type, icon)
      this.eventRow.add(icon)
    }
    const { serverTime } = gameData
    if (event.timeType === TimeType.announced) {
      icon.setLabel(`${serverTime.secondsToDateString3(event.endTime)}o`)
    } else if (event.timeType === TimeType.open) {
      icon.setEffect(true)
      icon.setTime(TimeForm.minutes, event.endTime - serverTime.getZeroPassTime())
      // It may have come too late, and is over.
      if (!icon.isDisposed && type === TimedEvent.treasureHunt && getLevel() >= TREASURE_HUNT_LEVEL) {
        facade.playerNoticeManager.xunBaoStartNotice()
      }
    }
  }

  removeEvent(type: number) {
    this.remove(this.events, this.eventRow, type)
  }

  /** The player has another level, or another office. */
  updatePlayer() {
    for (const [type, icon] of [...this.offers, ...this.events]) judge(icon, type)
    this.offerRow.update()
    this.eventRow.update()
  }

  /** After a login the server tells all of them anew. */
  clear() {
    for (const type of [...this.offers.keys()]) this.remove(this.offers, this.offerRow, type)
    for (const type of [...this.events.keys()]) this.removeEvent(type)
  }

  private make(type: number, open: () => unknown) {
    const template = getTemplate(type)
    if (!template) return null
    const icon = new MenuIcon(`activity/${template.path}.png`)
    icon.setCallback(() => {
      facade.soundManager.playSound(facade.soundManager.BTN)
      open()
    })
    judge(icon, type)
    return icon
  }

  private remove(icons: Map<number, MenuIcon>, row: MenuRow, type: number) {
    const icon = icons.get(type)
    if (!icon) return
    icons.delete(type)
    row.remove(icon)
    icon.dispose()
  }
}

const getLevel = () => gameData.selfPlayerInfo?.level ?? 0

const getTemplate = (type: number): TimingActivityTemplateInfo | undefined =>
  gameData.allTemplates.timingActivityTemplateList.getInfo(type)

function judge(icon: MenuIcon, type: number) {
  icon.setVisible(getLevel() >= (getTemplate(type)?.level ?? 0))
  // Who has an office signs for his club.
  icon.isBarred = type === TimedEvent.clubWarSigning && (gameData.selfPlayerInfo?.clubJob ?? 0) <= 0
}
