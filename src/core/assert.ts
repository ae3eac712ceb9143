import { facade } from './roots'

/**
 * Reports a failed condition, on the desktop build only. Returns the condition, so that the caller can test it as well.
 */
export function assert<T>(condition: T, message?: string): T {
  if (!condition && facade?.useTry()) {
    facade.doPrintError(new Error(message ? `Error: ${message}` : 'error.'))
  }
  return condition
}
