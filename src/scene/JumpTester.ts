import type { Point } from '../engine/geometry'
import type { FighterObjectInfo } from './models/FighterObjectInfo'
import type { SceneModule } from './SceneModule'

/** Throws fighters around. */
export class JumpTester {
  constructor(private readonly sceneModule: SceneModule) {}

  /** Who is in the air already, or not to be seen, is there at once. */
  otherDoJump(role: FighterObjectInfo, point: Readonly<Point>, jumpType: number) {
    const view = this.sceneModule.getView(role)
    if (view?.parent && !role.stateInfo.jumping) view.doJump(point, jumpType)
    else role.putTo(point)
  }
}
