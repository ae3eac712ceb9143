import './evenFrames'
import '../support/panelPage'
import { fashions, items, monsters, skills, strikes } from '../../sandbox/content/ids'
import { valleyPlaces } from '../../sandbox/content/places'
import { facade, gameData } from '../../src/core/roots'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { AttackInfo } from '../../src/scene/AttackInfo'
import { BehitRoleInfo } from '../../src/scene/BehitRoleInfo'
import type { FighterObjectInfo } from '../../src/scene/models/FighterObjectInfo'
import { fillAllTables } from '../support/fillAllTables'
import { Stage } from '../support/Stage'

/** Shows a hundred figures on the map: twenty players, as many as the game shows in a battle, and eighty monsters. */

const PLAYER_COUNT = 20
const MONSTER_COUNT = 80
/** The server state of a figure that is fighting. */
const FIGHTING_STATE = 0x80000003
const { bambooGrove } = valleyPlaces

fillAllTables()
gameData.copyInfo.currentId = gameData.allTemplates.copyTemplateList.DALUANDOU_COPYID
const stage = new Stage('valley')

const { style_Weapon, style_fashion_wing } = CommonStaticType
const looks = [
  { career: 1, styles: { [style_Weapon]: items.jadeSword, [style_fashion_wing]: fashions.crane } },
  { career: 2, styles: { [style_Weapon]: items.silkFan, [style_fashion_wing]: fashions.phoenix } },
]

/** The figures stand in rows around the player, because the client forgets those that are farther away. */
function findPlace(index: number) {
  return { x: bambooGrove.x - 440 + (index % 10) * 100, y: bambooGrove.y - 200 + Math.floor(index / 10) * 50 }
}

const fighters: FighterObjectInfo[] = []
for (let i = 0; i < PLAYER_COUNT; i++) {
  const look = { nick: `侠客${i}`, ...looks[i % looks.length] }
  fighters.push(i === 0 ? stage.addSelf(bambooGrove, look) : stage.addPlayer(findPlace(i), look))
}
const monsterKinds = [monsters.greyWolf, monsters.foxSpirit, monsters.bambooSprite]
for (let i = 0; i < MONSTER_COUNT; i++) {
  fighters.push(stage.addMonster(monsterKinds[i % monsterKinds.length]!.id, findPlace(PLAYER_COUNT + i)))
}
for (const fighter of fighters) fighter.setServerState(FIGHTING_STATE)

// ---- the figures take turns: each attacks a neighbour, and another one walks a few steps

const FRAMES_PER_ROUND = 90
const playerSkills = [skills.slash.id, skills.fanSweep.id, skills.swordWave.id]
let frame = 0

facade.ticker.addTick(() => {
  frame++
  for (let i = frame % FRAMES_PER_ROUND; i < fighters.length; i += FRAMES_PER_ROUND) {
    const fighter = fighters[i]!
    attack(fighter, fighters[(i + 7) % fighters.length]!, i)
    const next = fighters[(i + 45) % fighters.length]!
    const { x, y } = next.getPos()
    const step = (Math.floor(frame / FRAMES_PER_ROUND) % 2) * 80 - 40
    next.setPath([{ x: x + step, y }])
  }
}, stage)

function attack(attacker: FighterObjectInfo, victim: FighterObjectInfo, index: number) {
  const isPlayer = attacker.getObjType() === CommonStaticType.soType_player
  const attack = Object.assign(new AttackInfo(), {
    attackId: attacker.getObjId(),
    attackType: attacker.getObjType(),
    skillId: isPlayer ? playerSkills[index % playerSkills.length] : strikes.claw,
    targetId: victim.getObjId(),
    targetType: victim.getObjType(),
    behitRoles: [
      Object.assign(new BehitRoleInfo(), {
        behitId: victim.getObjId(),
        behitType: victim.getObjType(),
        dHps: [-123],
        behitResult: [1],
        serverState: FIGHTING_STATE,
      }),
    ],
  })
  attacker.doAttackBehavior(attack)
  victim.doBehitBehavior(attack)
  victim.setHP(50 + (frame % 50), 100)
}

/** Counts the figures on the screen. They appear one after the other. */
function countFigures() {
  return fighters.filter(fighter => stage.scene.getView(fighter)?.isShown()).length
}

Object.assign(window, { countFigures })
