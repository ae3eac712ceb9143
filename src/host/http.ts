/** In milliseconds. A large file on a slow line comes in time, and who waits for it on a dead one can ask anew. */
const LONGEST_FILE = 120_000

/** Fetches a text; an answer that is no success counts as a failure. */
export async function getText(url: string) {
  const answer = await request(url)
  return answer.text()
}

/** Fetches a file, whatever is in it. */
export async function getFile(url: string) {
  const answer = await request(url, { signal: AbortSignal.timeout(LONGEST_FILE) })
  return answer.blob()
}

/** Sends a form that is already written as a body, and gives the answer's text. */
export async function postForm(url: string, body: string) {
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded; charset=utf-8' }
  const answer = await request(url, { method: 'POST', headers, body })
  return answer.text()
}

/** A page that came over a secure connection may only call secure addresses. */
export function secured(url: string) {
  return globalThis.location?.protocol === 'https:' ? url.replace(/^(http|ws):/, '$1s:') : url
}

async function request(url: string, options?: RequestInit) {
  // Without its query, which may hold a login.
  const address = url.split('?')[0]
  const answer = await fetch(secured(url), options).catch(() => {
    throw new Error(`${address} cannot be reached`)
  })
  if (answer.status !== 200) throw new Error(`${address} answered ${answer.status}`)
  return answer
}
