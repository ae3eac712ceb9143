import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { NameType } from '../../data/NameType'
import type { ByteArray } from '../../net/ByteArray'
import { ItemInfo } from './ItemInfo'

const STARS_OF_STAGE = 5

/** Items came, changed, moved or went. */
export function itemPlaceUpdateReturn(bytes: ByteArray) {
  const { itemInfoList } = gameData
  let isListChanged = false
  for (let left = bytes.readInt(); left > 0; left--) {
    const id = bytes.readNumber()
    const exists = bytes.readBoolean()
    if (exists) {
      isListChanged = readItem(id, bytes) || isListChanged
    } else {
      itemInfoList.removeItem(id)
      isListChanged = true
    }
  }
  if (isListChanged) itemInfoList.sortAndDispatch()
  itemInfoList.countChangeDispatch()
}

/** Tells in the chat what the player got. */
export function itemGetReturn(bytes: ByteArray) {
  const template = gameData.allTemplates.itemTemplateList.getItem(bytes.readInt())
  if (!template || template.categoryId === CategoryType.DIAOLUOCOPPER) return
  const count = bytes.readInt()
  const quality = bytes.readUByte()
  const qhLevel = bytes.readUByte()
  const countText = ` x${count}`
  let { name, quality: color } = template
  if (CategoryType.isWaiXingEquip(template.categoryId)) {
    name = getStageText(quality) + name
    color += qhLevel
    if (count > 1) name += countText
  } else if (CategoryType.isEquip(template.categoryId)) {
    if (qhLevel > 0) name += ` +${qhLevel}`
    color = quality
    if (count > 1) name += countText
  } else {
    name += countText
  }
  gameData.chatInfo.appendSystemItem(`获得${ColorType.getColorStrByQuality(name, color)}`)
}

/** Answers whether a bag holds other items than before. */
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

/** Five stars of appearance equipment are a stage. */
function getStageText(stars: number) {
  const stage = NameType.getChineseNumber2(Math.ceil(stars / STARS_OF_STAGE))
  const star = ((stars - 1) % STARS_OF_STAGE) + 1
  return getText('OpenPanel.text12', stage, star)
}
