import { facade } from './roots'

/** Gives the tested value back, so that a caller can check and stop in one. Only the desktop build reports. */
export function assert<T>(condition: T, message?: string): T {
  if (!condition && facade?.useTry()) {
    facade.doPrintError(new Error(message ? `Error: ${message}` : 'error.'))
  }
  return condition
}
