import { NewlyGuideTemplateInfo } from '../../../../src/data/templates/NewlyGuideTemplateList'
import { npcs } from '../../ids'
import { rows, type Tables } from '../../rows'

/**
 * The steps of tutorials: the client's number for the button that the player has to press, and the button's place in a
 * window of 960 by 640 points, from the upper left corner.
 */
const guideSteps = {
  leave: { type: 3, x: 847, y: 11, w: 58, h: 58 },
  ownHead: { type: 101, x: 5, y: 5, w: 100, h: 100 },
  weaponIcon: { type: 203, x: 620, y: 547, w: 66, h: 66 },
  looksIcon: { type: 204, x: 710, y: 547, w: 66, h: 66 },
  copyIcon: { type: 205, x: 882, y: 367, w: 66, h: 66 },
  page: { type: 401, x: 12, y: 255, w: 186, h: 70 },
  ownBosses: { type: 402, x: 914, y: 196, w: 46, h: 96 },
  strengthTab: { type: 403, x: 914, y: 196, w: 46, h: 96 },
  soulTab: { type: 404, x: 914, y: 400, w: 46, h: 96 },
  advance: { type: 501, x: 755, y: 563, w: 120, h: 50 },
  strengthen: { type: 503, x: 676, y: 530, w: 180, h: 55 },
  enterCultivation: { type: 505, x: 749, y: 531, w: 130, h: 55 },
  enterMaterials: { type: 602, x: 719, y: 489, w: 170, h: 55 },
  unfoldMenu: { type: 604, x: 882, y: 547, w: 66, h: 66 },
  bossIcon: { type: 607, x: 882, y: 187, w: 66, h: 66 },
  challengeBoss: { type: 608, x: 66, y: 492, w: 190, h: 55 },
  raiseSoul: { type: 705, x: 629, y: 540, w: 190, h: 55 },
  saddle: { type: 706, x: 210, y: 240, w: 78, h: 78 },
  wearSaddle: { type: 707, x: 332, y: 450, w: 130, h: 50 },
  equipmentPage: { type: 801, x: 752, y: 86, w: 136, h: 55 },
  firstPiece: { type: 802, x: 482, y: 163, w: 82, h: 82 },
  reroll: { type: 803, x: 512, y: 450, w: 130, h: 50 },
  confirm: { type: 804, x: 515, y: 506, w: 190, h: 55 },
  closeReroll: { type: 805, x: 841, y: 31, w: 58, h: 58 },
  roleIcon: { type: 806, x: 800, y: 547, w: 66, h: 66 },
  confirmAgain: { type: 807, x: 515, y: 506, w: 190, h: 55 },
  track: { type: 997, x: 4, y: 173, w: 244, h: 40 },
  fight: { type: 998, x: 602, y: 545, w: 66, h: 66 },
  wait: { type: 999, x: 0, y: 0, w: 0, h: 0 },
} as const

type StepName = keyof typeof guideSteps
/** Some steps need a number, such as the id of the NPC to whom the player is led afterwards. */
type Step = StepName | readonly [name: StepName, param: number]

/** The first step of each tutorial. The client starts step 53 after the first dialog, and 54 after the welcome gift. */
export const guides = {
  fight: 53,
  track: 54,
  appearance: 100,
  /** Re-rolling the properties of equipment (洗炼). */
  rerolling: 110,
  saddle: 130,
  strengthening: 140,
  cultivation: 150,
  materials: 160,
  weaponSoul: 170,
  personalBosses: 180,
}

/** After this time the panel has shown the result of a re-roll. */
const REROLL_ANIMATION_MS = 2000

/**
 * Tutorials that can start on any map begin with the player's portrait (`ownHead`): pressing it shows the menu icons on
 * every map.
 */
const stepsByGuide: Readonly<Record<keyof typeof guides, readonly Step[]>> = {
  fight: ['fight'],
  track: ['track'],
  // The player has just got as many pills as four stars cost.
  appearance: [
    'unfoldMenu',
    'looksIcon',
    'advance',
    'advance',
    'advance',
    'advance',
    ['leave', npcs.smith.id],
  ],
  rerolling: [
    'ownHead',
    'roleIcon',
    'equipmentPage',
    'firstPiece',
    'reroll',
    'confirm',
    ['wait', REROLL_ANIMATION_MS],
    'confirmAgain',
    'closeReroll',
    ['leave', npcs.hunter.id],
  ],
  // The panel stays open: a red dot leads on to the page of the new pet, for which the player has got pills, too.
  saddle: ['unfoldMenu', 'looksIcon', 'saddle', 'wearSaddle'],
  // The panel stays open, because the task that starts this tutorial asks for five strengthenings.
  strengthening: ['ownHead', 'weaponIcon', 'strengthTab', 'strengthen'],
  cultivation: ['unfoldMenu', 'copyIcon', 'enterCultivation'],
  materials: ['unfoldMenu', 'copyIcon', ['page', 3], 'enterMaterials'],
  weaponSoul: ['ownHead', 'weaponIcon', 'soulTab', 'raiseSoul'],
  personalBosses: ['ownHead', 'bossIcon', 'ownBosses', 'challengeBoss'],
}

function makeGuide(name: keyof typeof guides) {
  const firstId = guides[name]
  const steps = stepsByGuide[name]
  return steps.map((step, i) => {
    const [stepName, ...param] = typeof step === 'string' ? [step] : step
    const { type, ...place } = guideSteps[stepName]
    const isLast = i === steps.length - 1
    return { id: firstId + i, callbackType: type, param, ...place, nextId: isLast ? 0 : firstId + i + 1 }
  })
}

const newlyGuideRows = rows(
  NewlyGuideTemplateInfo,
  (Object.keys(guides) as (keyof typeof guides)[]).flatMap(makeGuide),
)

export default { newlyGuideTemplateList: newlyGuideRows } satisfies Tables
