import { gameData } from '../../src/core/roots'
import { Alert } from '../../src/ui/layers/Alert'

type AlertArguments = Parameters<Alert['show']>

/** Collects the arguments of each alert that the client opens from now on. None is shown. */
export function recordAlerts() {
  const alerts: AlertArguments[] = []
  const show = (...given: AlertArguments) => alerts.push(given)
  gameData.getAlert = () => Object.create(Alert.prototype, { show: { value: show }, dispose: { value() {} } })
  return alerts
}
