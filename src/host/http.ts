/** Long enough for a large file on a slow connection. */
const FILE_TIMEOUT_MS = 120_000

/** Fetches a text. Rejects if the status is not 200, like the other requests here. */
export async function fetchText(url: string) {
  const answer = await request(url)
  return answer.text()
}

/** Fetches a file of any type. */
export async function fetchFile(url: string) {
  const answer = await request(url, { signal: AbortSignal.timeout(FILE_TIMEOUT_MS) })
  return answer.blob()
}

/** Posts a URL-encoded form and returns the text of the response. */
export async function postForm(url: string, body: string) {
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded; charset=utf-8' }
  const answer = await request(url, { method: 'POST', headers, body })
  return answer.text()
}

/**
 * Changes `http:` and `ws:` to `https:` and `wss:` on a page that came over HTTPS, which may not call anything else. Port
 * 80 is left out, so that the standard port of the new scheme is used.
 */
export function toSecureUrl(url: string) {
  if (globalThis.location?.protocol !== 'https:') return url
  return url.replace(/^(http|ws):(\/\/[^/]+?)(:80)?(?=\/|$)/, '$1s:$2')
}

async function request(url: string, options?: RequestInit) {
  // Error messages leave out the query, which may contain a login.
  const address = url.split('?')[0]
  const answer = await fetch(toSecureUrl(url), options).catch(() => {
    throw new Error(`${address} cannot be reached`)
  })
  if (answer.status !== 200) throw new Error(`${address} answered ${answer.status}`)
  return answer
}
