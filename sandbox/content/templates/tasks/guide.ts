import { NewlyGuideTemplateInfo } from '../../../../src/data/templates/NewlyGuideTemplateList'
import { firstIds, npcs } from '../../ids'
import { rows, type Tables } from '../../rows'

/**
 * The steps of tutorials: the type of the step, and the button that the player has to press, as x, y, width and height in a
 * window of 960 by 640 points, from its upper left corner.
 */
const guideSteps = {
  leave: [3, 847, 11, 58, 58],
  takeTask: [4, 847, 11, 58, 58],
  ownHead: [101, 5, 5, 100, 100],
  weaponIcon: [203, 620, 547, 66, 66],
  looksIcon: [204, 710, 547, 66, 66],
  copyIcon: [205, 882, 367, 66, 66],
  page: [401, 31, 260, 186, 60],
  ownBosses: [402, 914, 196, 46, 96],
  strengthTab: [403, 914, 196, 46, 96],
  soulTab: [404, 914, 400, 46, 96],
  advance: [501, 755, 563, 120, 50],
  strengthen: [503, 676, 530, 180, 55],
  enterRoad: [505, 749, 531, 130, 55],
  enterMaterials: [602, 719, 489, 170, 55],
  unfoldMenu: [604, 882, 547, 66, 66],
  bossIcon: [607, 882, 187, 66, 66],
  challengeBoss: [608, 96, 492, 150, 55],
  raiseSoul: [705, 629, 540, 190, 55],
  saddle: [706, 210, 240, 78, 78],
  wearSaddle: [707, 332, 450, 130, 50],
  equipmentPage: [801, 752, 86, 136, 55],
  firstPiece: [802, 482, 163, 82, 82],
  wash: [803, 512, 450, 130, 50],
  confirm: [804, 515, 506, 190, 55],
  closeWashing: [805, 841, 31, 58, 58],
  roleIcon: [806, 800, 547, 66, 66],
  confirmAgain: [807, 515, 506, 190, 55],
  track: [997, 4, 173, 244, 40],
  fight: [998, 602, 545, 66, 66],
  wait: [999, 0, 0, 0, 0],
} as const

type StepName = keyof typeof guideSteps
type Step = StepName | readonly [name: StepName, param: number]

/** The first step of each tutorial. The client starts 53 after the first dialog and 54 after the welcome gift. */
export const guides = {
  fight: 53,
  track: 54,
  appearance: 100,
  /** Re-rolling equipment (洗炼). */
  washing: 110,
  saddle: 130,
  strengthening: 140,
  road: 150,
  materials: 160,
  weaponSoul: 170,
  personalBosses: 180,
}

/** The first side task, which the smith gives. An NPC offers main tasks first, because their ids are lower. */
export const FIRST_FAVOUR = firstIds.tasks + 1
/** The time in which the panel shows the result of a re-roll. */
const REROLL_ANIMATION_MS = 3000

/**
 * Tutorials that can start on any map begin with the player's portrait (`ownHead`), because that shows the menu icons in the
 * city and outside of it.
 */
const chains: Readonly<Record<keyof typeof guides, readonly Step[]>> = {
  fight: ['fight'],
  track: ['track'],
  appearance: ['unfoldMenu', 'looksIcon', 'advance', ['leave', npcs.smith.id]],
  washing: [
    'ownHead',
    'roleIcon',
    'equipmentPage',
    'firstPiece',
    'wash',
    'confirm',
    ['wait', REROLL_ANIMATION_MS],
    'confirmAgain',
    'closeWashing',
    ['leave', npcs.hunter.id],
  ],
  saddle: ['unfoldMenu', 'looksIcon', 'saddle', 'wearSaddle', ['leave', npcs.beastMaster.id]],
  strengthening: ['ownHead', 'weaponIcon', 'strengthTab', 'strengthen', ['takeTask', FIRST_FAVOUR]],
  road: ['unfoldMenu', 'copyIcon', 'enterRoad'],
  materials: ['unfoldMenu', 'copyIcon', ['page', 3], 'enterMaterials'],
  weaponSoul: ['ownHead', 'weaponIcon', 'soulTab', 'raiseSoul'],
  personalBosses: ['ownHead', 'bossIcon', 'ownBosses', 'challengeBoss'],
}

function makeGuide(name: keyof typeof guides) {
  const first = guides[name]
  return chains[name].map((step, i, steps) => {
    const [stepName, ...param] = typeof step === 'string' ? [step] : step
    const [callbackType, x, y, w, h] = guideSteps[stepName]
    return {
      id: first + i,
      x,
      y,
      w,
      h,
      callbackType,
      param,
      nextId: i + 1 < steps.length ? first + i + 1 : 0,
    }
  })
}

const newlyGuideRows = rows(
  NewlyGuideTemplateInfo,
  (Object.keys(guides) as (keyof typeof guides)[]).flatMap(makeGuide),
)

export default { newlyGuideTemplateList: newlyGuideRows } satisfies Tables
