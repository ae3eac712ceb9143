import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { TimedEvent } from '../../../data/TimedEvent'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'
import { playClickSound } from '../../../ui/common/onClick'
import { EventPhase } from '../ActivityIconInfo'
import { MenuIcon } from '../icons/MenuIcon'
import type { ScenePanelController } from '../ScenePanelController'
import { openEvent, openOffer } from './commands'
import type { MenuRow } from './MenuRow'

/** From this level on the player is notified of an open treasure hunt. */
const MIN_LEVEL_FOR_TREASURE_HUNT = 45

/** Icons of the offers and events that the server announces. Each is visible from the level of its event on. */
export class EventIcons {
  /** By `TimedEvent`. */
  private readonly offerIcons = new Map<number, MenuIcon>()
  /** By `TimedEvent`. */
  private readonly eventIcons = new Map<number, MenuIcon>()

  constructor(
    private readonly offerRow: MenuRow,
    private readonly eventRow: MenuRow,
    private readonly controller: ScenePanelController,
  ) {}

  getOfferIcon(type: number) {
    return this.offerIcons.get(type)
  }

  getEventIcon(type: number) {
    return this.eventIcons.get(type)
  }

  /** Returns whether an icon was added. */
  updateOfferIcons() {
    let hasNewIcon = false
    for (const [type, { isShow }] of gameData.activityIconList.activityIcons) {
      if (!isShow) this.removeIcon(this.offerIcons, this.offerRow, type)
      else if (!this.offerIcons.has(type) && this.addOfferIcon(type)) hasNewIcon = true
    }
    return hasNewIcon
  }

  /** Returns false for an offer that is missing in the tables: it has no icon. */
  private addOfferIcon(type: number) {
    const icon = this.makeIcon(type, () => openOffer(type, this.controller))
    if (!icon) return false
    icon.setEffect(true)
    icon.index = type
    this.offerIcons.set(type, icon)
    this.offerRow.add(icon)
    return true
  }

  updateEventIcon(type: number) {
    const event = gameData.activityIconList.timingIcons.get(type)
    if (!event) return
    const icon = this.eventIcons.get(type) ?? this.addEventIcon(type)
    if (!icon) return
    if (event.timeType === EventPhase.announced) showOpeningTime(icon, event.endTime)
    else if (event.timeType === EventPhase.open) showOpenEvent(icon, type, event.endTime)
  }

  private addEventIcon(type: number) {
    const icon = this.makeIcon(type, () => openEvent(type))
    if (!icon) return null
    icon.setActType(type)
    this.eventIcons.set(type, icon)
    this.eventRow.add(icon)
    return icon
  }

  removeEventIcon(type: number) {
    this.removeIcon(this.eventIcons, this.eventRow, type)
  }

  /** Called when the player's level or his office in the club has changed, on which the icons depend. */
  updateAllAvailability() {
    for (const [type, icon] of [...this.offerIcons, ...this.eventIcons]) updateAvailability(icon, type)
    this.offerRow.update()
    this.eventRow.update()
  }

  /** The server announces all offers and events again after a login. */
  clear() {
    for (const type of [...this.offerIcons.keys()]) this.removeIcon(this.offerIcons, this.offerRow, type)
    for (const type of [...this.eventIcons.keys()]) this.removeEventIcon(type)
  }

  private makeIcon(type: number, open: () => unknown) {
    const template = getTemplate(type)
    if (!template) return null
    const icon = new MenuIcon(`activity/${template.path}.png`)
    icon.setCallback(() => {
      playClickSound()
      open()
    })
    updateAvailability(icon, type)
    return icon
  }

  private removeIcon(icons: Map<number, MenuIcon>, row: MenuRow, type: number) {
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
  const canHuntTreasure = type === TimedEvent.treasureHunt && getLevel() >= MIN_LEVEL_FOR_TREASURE_HUNT
  if (!isOver && canHuntTreasure) facade.playerNoticeManager.xunBaoStartNotice()
}

const getLevel = () => gameData.selfPlayerInfo?.level ?? 0

const getTemplate = (type: number): TimingActivityTemplateInfo | undefined =>
  gameData.allTemplates.timingActivityTemplateList.getInfo(type)

function updateAvailability(icon: MenuIcon, type: number) {
  const requiredLevel = getTemplate(type)?.level ?? 0
  icon.setVisible(getLevel() >= requiredLevel)
  // Only officers can sign their club up for the club war
  const isOfficer = (gameData.selfPlayerInfo?.clubJob ?? 0) > 0
  icon.isPlaceholder = type === TimedEvent.clubWarSigning && !isOfficer
}
