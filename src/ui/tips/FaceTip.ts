import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { makeTipBoard } from '../common/board'
import { FaceIcon } from '../common/FaceIcon'
import { onClick } from '../common/onClick'
import { QVPanel } from '../widgets/QVPanel'

const FACE_SCALE = 2
const FACES_PER_ROW = 5
const FACE_DISTANCE = 53

/** The emoji picker of the chat. It stays open after a choice, so that several emojis can be picked. */
export class FaceTip extends QVPanel {
  constructor(callback?: ((sign: string) => unknown) | null, executor?: unknown) {
    super()
    this.addOwn(makeTipBoard(316, 402)).setPosition(-8, -8)
    gameData.faceInfo.faceList.forEach((frames, i) => {
      const face = this.addOwn(new FaceIcon(FACE_SCALE))
      face.setFaceData(frames)
      face.setPosition(
        (i % FACES_PER_ROW) * FACE_DISTANCE + 20,
        Math.floor(i / FACES_PER_ROW) * FACE_DISTANCE + 11,
      )
      onClick(face, () => callback?.call(executor, CommonStaticType.faceSignList[i]!), this)
    })
  }

  /** Closes the picker after a touch outside of it. */
  override hideFormContainer() {
    facade.tipsManager.hide()
  }
}
