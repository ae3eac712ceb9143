/** Fetches a text; an answer that is no success counts as a failure. */
export function getText(url: string) {
  return ask(url)
}

/** Sends a form that is already written as a body, and gives the answer's text. */
export function postForm(url: string, body: string) {
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded; charset=utf-8' }
  return ask(url, { method: 'POST', headers, body })
}

/** A page that came over a secure connection may only call secure addresses. */
export function secured(url: string) {
  return globalThis.location?.protocol === 'https:' ? url.replace(/^(http|ws):/, '$1s:') : url
}

async function ask(url: string, options?: RequestInit) {
  // Without its query, which may hold a login.
  const address = url.split('?')[0]
  const answer = await fetch(secured(url), options).catch(() => {
    throw new Error(`${address} cannot be reached`)
  })
  if (answer.status !== 200) throw new Error(`${address} answered ${answer.status}`)
  return answer.text()
}
