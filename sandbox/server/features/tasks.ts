import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { World } from '../World'

/** Nobody has a task yet; who asks others for tasks waits for the first list. */
export default function addTasks(world: World) {
  world.ownData.add('TASK_UPDATE', player => player.send(ProtocolCodes.TASK_UPDATE, out => out.writeInt(0)))
}
