import type { Point } from '../engine/geometry'
import type { FighterObjectInfo } from './models/FighterObjectInfo'
import type { SceneModule } from './SceneModule'

/** Starts jumps and knockbacks. */
export class JumpTester {
  constructor(private readonly sceneModule: SceneModule) {}

  /** Fighters that are already jumping, or not shown, are moved to `point` at once. */
  otherDoJump(role: FighterObjectInfo, point: Readonly<Point>, jumpType: number) {
    const view = this.sceneModule.getView(role)
    if (view?.parent && !role.stateInfo.jumping) view.doJump(point, jumpType)
    else role.teleport(point)
  }
}
