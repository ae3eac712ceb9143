/** Parses a reply of the login service. Returns null if it is not a JSON object. */
export function readReply<Reply extends object>(text: unknown): Partial<Reply> | null {
  try {
    const reply: unknown = JSON.parse(String(text))
    return typeof reply === 'object' ? reply : null
  } catch {
    return null
  }
}
