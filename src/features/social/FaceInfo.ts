/**
 * The animation of each face, in the order of `CommonStaticType.faceSignList`. "2-4x3" shows the pictures 2, 3 and 4
 * for three steps each; "7" shows the picture 7 for one step.
 */
const FACES = [
  '2-4x4',
  '15-16x4',
  '17-26x2',
  '27-28x2',
  '29-30x6',
  '31-37x2',
  '38-39x6',
  '42-45x2',
  '454-459x2 460x4 458x2 461x2 462x2 461x2',
  '50-51x2',
  '52-70x2',
  '75-78x6',
  '79-82x2',
  '83-88x6 89x12 90-93x2 97x2 95-99x2',
  '106x20 107-111x2 112x10',
  '113-120x2',
  '121-124x6 125x24',
  '126-136x2',
  '155x2 156x8 155x8 156-158x2 157-158x2',
  '159-171x2 172x6',
  '180x6 181 182 181 182 183-208x2 209x8',
  '210-212x4 213-215x2 214-215x2 214x4',
  '226-228x6 226x6 228x6 227x6 228x6 226x6 228x6 226-227x6 229-230x6 231-232x2',
  '238-239x4 240-241x3',
  '262x6 263x4 264-265x6 266x26',
  '300-302x2',
  '303-304x2 303x2 305x2',
  '392',
  '405-406x4',
  '407',
  '413-415x2 414x2',
  `416x6 417x3 416x9 417x3 416x3 418x3${' 419 418'.repeat(8)}`,
  '420',
  '433 434 433x2 434 433 434x2 433x13',
  '452-453x6',
]

/** The animated emoticons of the chat, called faces. */
export class FaceInfo {
  /** For each face, the number of the picture that each step shows. */
  readonly faceList = FACES.map(animation => animation.split(' ').flatMap(readPart))
}

/** Reads a part of an animation, such as "2-4x3": its result is 2, 2, 2, 3, 3, 3, 4, 4, 4. */
function readPart(part: string) {
  const [range = '', stepsPerPicture = '1'] = part.split('x')
  const [first = 0, last = first] = range.split('-').map(Number)
  const steps: number[] = []
  for (let picture = first; picture <= last; picture++) {
    for (let i = 0; i < Number(stepsPerPicture); i++) steps.push(picture)
  }
  return steps
}
