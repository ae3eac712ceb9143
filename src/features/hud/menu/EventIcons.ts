import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { TimedEvent } from '../../../data/TimedEvent'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'
import { TimeType } from '../ActivityIconInfo'
import { MenuIcon } from '../icons/MenuIcon'
import type { ScenePanelController } from '../ScenePanelController'
import { openEvent, openOffer } from './commands'
import type { MenuRow } from './MenuRow'

const TREASURE_HUNT_LEVEL = 45

/** Icons of the offers and events that the server announces. Each is visible from the level of its event on. */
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

  /** Returns whether an icon was added. */
  updateOffers() {
    let hasNew = false
    for (const [type, { isShow }] of gameData.activityIconList.activityIcons) {
      if (!isShow) this.remove(this.offers, this.offerRow, type)
      else if (!this.offers.has(type)) {
        const icon = this.makeIcon(type, () => openOffer(type, this.controller))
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
    const existing = this.events.get(type)
    const icon = existing ?? this.makeIcon(type, () => openEvent(type))
    const event = gameData.activityIconList.timingIcons.get(type)
    if (!icon || !event) return
    if (!existing) {
      icon.setActType(type)
      this.events.set(type, icon)
      this.eventRow.add(icon)
    }
    if (event.timeType === TimeType.announced) showOpeningTime(icon, event.endTime)
    else if (event.timeType === TimeType.open) showOpenEvent(icon, type, event.endTime)
  }

  removeEvent(type: number) {
    this.remove(this.events, this.eventRow, type)
  }

  /** Called when the player's level or his office in the club has changed. */
  updatePlayer() {
    for (const [type, icon] of [...this.offers, ...this.events]) updateAvailability(icon, type)
    this.offerRow.update()
    this.eventRow.update()
  }

  /** The server announces all offers and events again after a login. */
  clear() {
    for (const type of [...this.offers.keys()]) this.remove(this.offers, this.offerRow, type)
    for (const type of [...this.events.keys()]) this.removeEvent(type)
  }

  private makeIcon(type: number, open: () => unknown) {
    const template = getTemplate(type)
    if (!template) return null
    const icon = new MenuIcon(`activity/${template.path}.png`)
    icon.setCallback(() => {
      facade.soundManager.playSound(facade.soundManager.BTN)
      open()
    })
    updateAvailability(icon, type)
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

/** `NumberView` draws the letter o as 开启, "opens". */
function showOpeningTime(icon: MenuIcon, secondsSinceMidnight: number) {
  icon.setLabel(`${gameData.serverTime.secondsToDateString3(secondsSinceMidnight)}o`)
}

function showOpenEvent(icon: MenuIcon, type: number, endTime: number) {
  icon.setEffect(true)
  icon.setTime(TimeFormat.minutes, endTime - gameData.serverTime.getZeroPassTime())
  // The message may arrive after the end of the event. Then `setTime` has removed the icon.
  const isOver = icon.isDisposed
  if (!isOver && type === TimedEvent.treasureHunt && getLevel() >= TREASURE_HUNT_LEVEL) {
    facade.playerNoticeManager.xunBaoStartNotice()
  }
}

const getLevel = () => gameData.selfPlayerInfo?.level ?? 0

const getTemplate = (type: number): TimingActivityTemplateInfo | undefined =>
  gameData.allTemplates.timingActivityTemplateList.getInfo(type)

function updateAvailability(icon: MenuIcon, type: number) {
  icon.setVisible(getLevel() >= (getTemplate(type)?.level ?? 0))
  // Only officers can sign their club up for the club war
  icon.isPlaceholder = type === TimedEvent.clubWarSigning && (gameData.selfPlayerInfo?.clubJob ?? 0) <= 0
}
