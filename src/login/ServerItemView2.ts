import { ServerButton } from './ServerButton'
import type { ServerItem } from './ServerItem'
import type { StartController } from './StartController'

/** A server in the tab of its area. */
export class ServerItemView2 extends ServerButton {
  constructor(controller: StartController, server: ServerItem) {
    super('startServerItem2.ExportJson', controller)
    this.setServerInfo(server)
  }
}
