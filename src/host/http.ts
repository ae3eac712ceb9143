/** Fetches a text; an answer that is no success counts as a failure. */
export async function getText(url: string) {
  return readAnswer(url, await fetch(url))
}

/** Sends a form that is already written as a body, and gives the answer's text. */
export async function postForm(url: string, body: string) {
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded; charset=utf-8' }
  return readAnswer(url, await fetch(url, { method: 'POST', headers, body }))
}

async function readAnswer(url: string, answer: Response) {
  if (answer.status !== 200) throw new Error(`${url} answered ${answer.status}`)
  return answer.text()
}
