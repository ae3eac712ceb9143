import { QVSprite } from '../ui/widgets/QVSprite'
import { ServerButton } from './ServerButton'
import type { ServerItem } from './ServerItem'
import type { StartController } from './StartController'

/** By the server's state: new, and crowded. */
const FLAGS: Readonly<Record<number, string>> = {
  1: 'flag/ui_serverStateFlag1.png',
  2: 'flag/ui_serverStateFlag2.png',
  3: 'flag/ui_serverStateFlag1.png',
}

/** A server that is recommended or was used last, with a flag that says how it is. */
export class ServerItemView extends ServerButton {
  constructor(controller: StartController) {
    super('startServerItem1.ExportJson', controller)
  }

  override setServerInfo(server: ServerItem) {
    super.setServerInfo(server)
    const flag = FLAGS[server.state]
    const image = this.find('stateImg', QVSprite)
    image.visible = flag !== undefined
    if (flag) image.setFrame(flag)
  }

  getHasInfo() {
    return this._serverItemInfo !== undefined
  }
}
