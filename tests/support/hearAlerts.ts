import { gameData } from '../../src/core/roots'
import { Alert } from '../../src/ui/layers/Alert'

type Question = Parameters<Alert['show']>

/** What the client asks from now on, each with all that it hands to the alert; none is shown. */
export function hearAlerts() {
  const questions: Question[] = []
  const show = (...question: Question) => questions.push(question)
  gameData.getAlert = () => Object.create(Alert.prototype, { show: { value: show }, dispose: { value() {} } })
  return questions
}
