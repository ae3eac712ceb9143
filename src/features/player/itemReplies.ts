import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { NameType } from '../../data/NameType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { ByteArray } from '../../net/ByteArray'
import { ItemInfo } from './ItemInfo'

const STARS_PER_STAGE = 5

/** Updates the bags: items were added, changed, moved to another bag or removed. */
export function itemPlaceUpdateReturn(bytes: ByteArray) {
  const { itemInfoList } = gameData
  let isListChanged = false
  for (let left = bytes.readInt(); left > 0; left--) {
    const id = bytes.readNumber()
    const exists = bytes.readBoolean()
    if (exists) {
      const isNewOrMoved = readItem(id, bytes)
      isListChanged ||= isNewOrMoved
    } else {
      itemInfoList.removeItem(id)
      isListChanged = true
    }
  }
  if (isListChanged) itemInfoList.sortAndDispatch()
  itemInfoList.countChangeDispatch()
}

/** Writes to the chat which item the player has gained. */
export function itemGetReturn(bytes: ByteArray) {
  const template = gameData.allTemplates.itemTemplateList.getItem(bytes.readInt())
  if (!template || template.categoryId === CategoryType.DIAOLUOCOPPER) return
  const count = bytes.readInt()
  const quality = bytes.readUByte()
  const qhLevel = bytes.readUByte()
  const { name, colorQuality, isEquipment } = describeItem(template, quality, qhLevel)
  const hasCount = count > 1 || !isEquipment
  const text = hasCount ? `${name} x${count}` : name
  gameData.chatInfo.appendSystemItem(`获得${ColorType.getColorStrByQuality(text, colorQuality)}`)
}

/**
 * The name that the chat shows for an item, and the quality that gives it its colour. For appearance equipment `quality`
 * holds the stars, and `qhLevel` the quality.
 */
function describeItem(template: ItemTemplateInfo, quality: number, qhLevel: number) {
  const { categoryId, name } = template
  if (CategoryType.isWaiXingEquip(categoryId)) {
    const colorQuality = template.quality + qhLevel
    return { name: getStageText(quality) + name, colorQuality, isEquipment: true }
  }
  if (CategoryType.isEquip(categoryId)) {
    const levelText = qhLevel > 0 ? ` +${qhLevel}` : ''
    return { name: name + levelText, colorQuality: quality, isEquipment: true }
  }
  return { name, colorQuality: template.quality, isEquipment: false }
}

/** Reads an item into the list. Returns whether it is new or lies in another bag than before. */
function readItem(id: number, bytes: ByteArray) {
  const { itemInfoList } = gameData
  const gainType = bytes.readByte()
  const held = itemInfoList.getItemById(id)
  const item = held ?? new ItemInfo()
  item.id = id
  const isMoved = facade.playerDataReader.setItem(item, bytes)
  if (!held) itemInfoList.addItem(item)
  else if (isMoved) itemInfoList.moveItem(item)
  if (gainType > 0) facade.commonTick.addGetItemEffect(item.templateId, gainType)
  return isMoved
}

/** Appearance equipment counts its stars in stages of five: seven stars are "stage 2, star 2". */
function getStageText(stars: number) {
  const stage = NameType.getChineseNumber2(Math.ceil(stars / STARS_PER_STAGE))
  const star = ((stars - 1) % STARS_PER_STAGE) + 1
  return getText('OpenPanel.text12', stage, star)
}
