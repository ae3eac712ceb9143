import { vi } from 'vitest'

/** Hides what the client logs. In a long test these thousands of lines would bury the report of a failure. */
export const muteLog = () => vi.spyOn(console, 'log').mockImplementation(() => {})
