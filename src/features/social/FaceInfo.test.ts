import { expect, test } from 'vitest'
import { CommonStaticType } from '../../data/CommonStaticType'
import { FaceInfo } from './FaceInfo'

/** Length of each face's animation, in steps. */
const STEPS = [
  [12, 8, 20, 4, 12, 14, 12, 8, 24, 4, 38, 24],
  [8, 68, 40, 16, 48, 22, 28, 32, 70, 26, 82, 14],
  [48, 6, 8, 1, 8, 1, 8, 43, 1, 21, 12],
].flat()

test('every emoticon of the chat has an animation', () => {
  const { faceList } = new FaceInfo()
  expect(faceList.map(frames => frames.length)).toEqual(STEPS)
  const face = (sign: string) => faceList[CommonStaticType.faceSignList.indexOf(sign)]
  expect(face('aa')).toEqual([2, 2, 2, 2, 3, 3, 3, 3, 4, 4, 4, 4])
  expect(face('bh')!.join(' ')).toMatch(/^433 434 433 433 434 433 434 434 433( 433){12}$/)
})
