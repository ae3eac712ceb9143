import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { GateTemplateInfo } from '../../data/templates/GateTemplateList'
import type { Color } from '../../engine/geometry'
import type { SceneModule } from '../SceneModule'
import { SceneObjectInfo } from './SceneObjectInfo'

/** A gate to another map, named after that map. */
export class GateInfo extends SceneObjectInfo {
  constructor(
    sceneModule: SceneModule,
    private readonly _template: GateTemplateInfo,
  ) {
    super(sceneModule)
  }

  getTemplate() {
    return this._template
  }

  override getName() {
    return this._template.getNextMapName()
  }

  override getObjId() {
    return this._template.id
  }

  override getObjType(): number {
    return CommonStaticType.soType_gate
  }

  override getNameColor(): Readonly<Color> {
    return ColorType.yellow
  }
}
