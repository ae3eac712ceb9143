import { AnimaTypeTable } from './AnimaTypeTable'
import { CategoryType } from './CategoryType'
import { ChannelType } from './ChannelType'
import { ColorType } from './ColorType'
import { CommonStaticType } from './CommonStaticType'
import { DirType } from './DirType'
import { IconPathType } from './IconPathType'
import { LevelType } from './LevelType'
import { ModuleIds } from './ModuleIds'
import { NameType } from './NameType'
import { PanelTabType } from './PanelTabType'
import { PropertyType } from './PropertyType'
import { ProtocolCodes } from './ProtocolCodes'
import { TriggerEventType } from './TriggerEventType'

/** All constant tables in one object. */
export class StaticTypes {
  readonly colorType = ColorType
  readonly directionType = DirType
  readonly protocolCodes = ProtocolCodes
  readonly moduleIds = ModuleIds
  readonly triggerEventType = TriggerEventType
  readonly commonStaticType = CommonStaticType
  readonly categoryType = CategoryType
  readonly animaType = AnimaTypeTable
  readonly panelTabType = PanelTabType
  readonly iconPathType = IconPathType
  readonly channelType = ChannelType
  readonly propertyType = PropertyType
  readonly nameType = NameType
  readonly levelType = LevelType
}
