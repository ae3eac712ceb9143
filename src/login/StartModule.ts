import { ModuleBase } from '../core/ModuleBase'
import { gameData } from '../core/roots'
import type { CreateRolePanel } from './CreateRolePanel'
import type { DeleteRolePanel } from './DeleteRolePanel'
import type { LoginQueuingPanel } from './LoginQueuingPanel'
import type { SelectRolePanel } from './SelectRolePanel'
import { StartController } from './StartController'
import type { StartLoginView } from './StartLoginView'
import type { StartServerPanel } from './StartServerPanel'

/** The login, from the first loading screen until the world opens. It opens again after every logout. */
export class StartModule extends ModuleBase {
  startController!: StartController

  // The login screens that are open.
  startLoginView: StartLoginView | null = null
  startServerPanel: StartServerPanel | null = null
  loginQueuingPanel: LoginQueuingPanel | null = null
  selectRolePanel: SelectRolePanel | null = null
  createRolePanel: CreateRolePanel | null = null
  deleteRolePanel: DeleteRolePanel | null = null

  override setup(data?: unknown) {
    this.startController = new StartController(this)
    this.reenter(data)
  }

  /** When the game starts, the layouts are still loading. The controller shows the login screen when they are there. */
  override reenter(_data?: unknown) {
    const isComplete = gameData.uiDataListII.isComplete()
    console.log('enter start module', isComplete)
    if (isComplete) this.startController.showLoginView()
  }

  override clear() {
    const { startLoginView, selectRolePanel, createRolePanel, startServerPanel } = this
    for (const panel of [startLoginView, selectRolePanel, createRolePanel, startServerPanel]) panel?.dispose()
    this.startLoginView = this.selectRolePanel = this.createRolePanel = this.startServerPanel = null
  }
}
