import { beforeEach, expect, test } from 'vitest'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import * as replies from '../../../src/features/growth/advanceMessages'
import * as requests from '../../../src/features/growth/FashionMessageSender'
import * as weapons from '../../../src/features/player/weaponMessages'
import { NOON } from '../../../tests/support/noon'
import { companionEquipId, fashions, items, pills, skills } from '../../content/ids'
import { descriptions } from '../../content/texts/descriptions'
import { advanceProgressOf, advancePropertiesOf } from '../advance'
import { Clock } from '../Clock'
import { equipmentOf } from '../equipment'
import { Guest } from '../Guest'
import { addMoney, countMoney } from '../money'
import { rowsOf } from '../rows'
import { starsOf } from '../stars'
import { TRAITS, updateStrength } from '../strength'
import { World } from '../World'
import { wardrobeOf } from '../wardrobe'

const { style_Horse: MOUNT, style_fashion_horse: MOUNT_SKIN, style_Pet: PET } = CommonStaticType
const PILL = pills.advance.mount
const ASCENSION = pills.ascension.mount
const SADDLE = companionEquipId('mount', 1)

let guest: Guest

beforeEach(() => {
  const world = new World(new Clock(NOON))
  guest = new Guest(world, world.addRole('甲', 301, '甲', 1, 65))
  guest.heard.length = 0
})

const inventory = () => guest.role.inventory
/** Removes the messages received so far, and returns their codes. */
const takeCodes = () => guest.heard.splice(0).map(({ code }) => code)
const stars = () => starsOf(guest.role).get(MOUNT)
const use = (templateId: number, level: number) => {
  const item = inventory()
    .listAll()
    .find(item => item.templateId === templateId && item.qhLevel === level)!
  guest.ask(codes.ITEM_USE, out => {
    out.writeNumber(item.id)
    out.writeByte(item.bagType)
    out.writeInt(1)
  })
}

test('a companion’s next stage costs two kinds of pills, or diamonds for missing pills', () => {
  starsOf(guest.role).set(MOUNT, 5)
  inventory().add([
    [PILL, 3],
    [ASCENSION, 1],
  ])
  guest.post(requests.upgradeCompanionRequest, { type: MOUNT, isBuy: false })
  expect(stars()).toBe(5)
  addMoney(guest.role, 'boundDiamonds', 30)
  addMoney(guest.role, 'diamonds', 30)
  takeCodes()
  guest.post(requests.upgradeCompanionRequest, { type: MOUNT, isBuy: true })
  expect(countMoney(guest.role, 'anyDiamonds')).toBe(20)
  expect([stars(), inventory().count(PILL), countMoney(guest.role, 'boundDiamonds')]).toEqual([6, 0, 0])
  const codesInOrder = takeCodes()
  const expectedOrder = [
    codes.MONEY_UPDATE,
    codes.ITEM_PLACE_UPDATE,
    codes.ADVANCE_UPDATE,
    codes.UPDATE_USER_INFO,
  ]
  expect(expectedOrder.map(code => codesInOrder.indexOf(code))).toEqual([0, 1, 2, 3])
  starsOf(guest.role).set(MOUNT, 60)
  guest.post(requests.upgradeCompanionRequest, { type: MOUNT, isBuy: true })
  expect([stars(), countMoney(guest.role, 'anyDiamonds')]).toEqual([60, 20])
})

test('a companion eats no more pills than its stage allows, and they make the role stronger', () => {
  inventory().add([[pills.potential.pet, 12]])
  const { combat } = guest.role.self
  const eat = (count: number) => guest.post(requests.eatPetPillsRequest, { kind: 2, count })
  eat(-3)
  eat(12)
  eat(12)
  expect([advanceProgressOf(guest.role, PET).qiangNeng, inventory().count(pills.potential.pet)]).toEqual([
    10, 2,
  ])
  const { item } = guest.hear(replies.petReply).at(-1)!
  expect(guest.role.self.combat - combat).toBe(10 * (300 + 5 * 20))
  expect(item.qiangNeng).toBe(10)
})

/** The words for each property in the texts of the skills. */
const NAMES: readonly (readonly [text: string, property: number])[] = [
  ['移动速度提升', PropertyType.MOVE_ADD],
  ['受到的伤害减少', PropertyType.HURT_PER2],
  ['对妖魔的伤害提升', PropertyType.PVE_HURT],
  ['对其他玩家的伤害提升', PropertyType.PVP_HURT],
  ['生命恢复提升', PropertyType.HP_HUIFU],
  ['主人攻击提升', PropertyType.PU_GONG],
  ['主人防御提升', PropertyType.PU_FANG],
  ['主人生命提升', PropertyType.SHENG_MING],
  ['主人闪避提升', PropertyType.SHAN_BI],
  ['主人命中提升', PropertyType.MING_ZHONG],
  ['主人暴击提升', PropertyType.BAO_JI],
  ['主人坚韧提升', PropertyType.JIAN_REN],
]
const taught = rowsOf(SkillTemplateInfo).filter(
  ({ skillType, templateId }) =>
    CommonStaticType.advanceTypeList.includes(skillType) && templateId !== skills.petBite.id,
)

test.each(taught.map(row => [row.name, row] as const))(
  'the companion skill %s gives what its text says',
  (_name, row) => {
    const { skillType: type, templateId, levels } = row
    // This level is too low for an immortal rank, which would add properties of its own.
    const role = guest.world.addRole('乙', 301, '乙', 1, 30)
    const text = descriptions.get(`skillDes${templateId}`)!
    const [, property] = NAMES.find(([name]) => text.includes(name))!
    const has = () => {
      updateStrength(role)
      const { attack, defense, maxHP, propertys } = role.self.properties
      const sheet: Record<number, number> = {
        [PropertyType.PU_GONG]: attack,
        [PropertyType.PU_FANG]: defense,
        [PropertyType.SHENG_MING]: maxHP,
      }
      const ofStar = advancePropertiesOf(role, type).find(({ id }) => id === property)?.value ?? 0
      return (sheet[property] ?? propertys[TRAITS.indexOf(property)]!) - ofStar
    }
    starsOf(role).set(type, 0)
    const before = has()
    for (const { needLevel, descriptText } of levels) {
      starsOf(role).set(type, needLevel)
      const share = text.includes('%') ? 100 : 1
      expect(has() - before).toBe(Number(descriptText) * share)
    }
  },
)

test('a replaced saddle goes back into the bag with its stars and grade', () => {
  inventory().add([
    [SADDLE, 1, 1, 5],
    [SADDLE, 1, 2, 6],
  ])
  starsOf(guest.role).set(MOUNT, 5)
  use(SADDLE, 2)
  expect(advanceProgressOf(guest.role, MOUNT).pieces.size).toBe(0)
  starsOf(guest.role).set(MOUNT, 6)
  use(SADDLE, 1)
  use(SADDLE, 2)
  expect(guest.hear(replies.companionEquipmentReply).map(({ equips }) => equips)).toEqual([
    [{ templateId: SADDLE, star: 5, quality: 1 }],
    [{ templateId: SADDLE, star: 6, quality: 2 }],
  ])
  const back = inventory()
    .listAll()
    .filter(({ templateId }) => templateId === SADDLE)
  expect(back).toMatchObject([{ quality: 5, qhLevel: 1 }])
})

test('a mount wears its skin or a chosen look, and otherwise the look of its stage', () => {
  const { styles } = guest.role.self
  const look = () => [styles[MOUNT], styles[MOUNT_SKIN] ?? 0]
  const wear = (templateId: number, starCount: number, operator = 1) =>
    guest.post(requests.wearRequest, {
      templateId,
      starCount,
      advanceType: MOUNT,
      fashionType: MOUNT_SKIN,
      operator,
    })
  starsOf(guest.role).set(MOUNT, 12)
  wardrobeOf(guest.role).set(fashions.deer, 1)
  wear(0, 15)
  wear(0, 5)
  expect(look()).toEqual([5, 0])
  wear(fashions.deer, 0)
  expect(look()).toEqual([12, fashions.deer])
  wear(0, 10)
  expect(look()).toEqual([10, 0])
  wear(fashions.deer, 0)
  wear(fashions.deer, 0, 2)
  expect(look()).toEqual([12, 0])
})

test('each of the 48 levels of a companion’s soul makes the role stronger', () => {
  inventory().add([[items.soulPill, 60]])
  const combatPowers: number[] = []
  for (let i = 0; i < 50; i++) {
    guest.post(requests.upgradeSoulRequest, { type: MOUNT })
    combatPowers.push(guest.role.self.combat)
  }
  expect(combatPowers.slice(0, 48)).toEqual([...new Set(combatPowers)].sort((one, other) => one - other))
  expect([advanceProgressOf(guest.role, MOUNT).soulLevel, inventory().count(items.soulPill)]).toEqual([
    48, 12,
  ])
})

test('the fifth star of a god weapon unlocks the next one', () => {
  inventory().add([[items.godIron, 60]])
  const { godWeapons } = equipmentOf(guest.role)
  guest.post(weapons.upgradeGodWeaponRequest, { type: 1 })
  expect(godWeapons.size).toBe(0)
  godWeapons.set(1, 4)
  guest.post(weapons.upgradeGodWeaponRequest, { type: 1 })
  expect([...godWeapons]).toEqual([
    [1, 5],
    [2, 1],
  ])
  expect(guest.hear(weapons.godWeaponUnlockedReply)).toEqual([{ type: 2 }])
})

test('an award of the atlas can be claimed only once', () => {
  wardrobeOf(guest.role).set(100010, 6)
  const claim = (templateId: number, kind: number) =>
    guest.post(requests.collectionAwardRequest, { templateId, kind })
  claim(2202, 1)
  claim(2201, 2)
  expect(inventory().count(items.godIron)).toBe(0)
  claim(2201, 1)
  claim(2201, 1)
  expect(inventory().count(items.godIron)).toBe(5)
})
