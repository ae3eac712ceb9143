import { facade } from '../../core/roots'
import { PATIENCE } from '../../net/Requests'
import { Belongings } from '../widgets/Belongings'
import type { QVNode } from '../widgets/QVNode'

/** Where only a refusal is answered: once it has come, or nothing has for some seconds, one can ask again. */
export function awaitRefusal(owner: QVNode, code: number, goOn: () => unknown) {
  const wait = owner.own(new Belongings(owner))
  const end = () => {
    owner.drop(wait)
    goOn.call(owner)
  }
  wait.own({ dispose: facade.messageManager.afterNext(code, end) })
  wait.afterFrames(PATIENCE, end)
}
