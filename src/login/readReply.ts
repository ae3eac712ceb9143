/** What the login service answered, or nothing when that was no object. */
export function readReply<Reply extends object>(text: unknown): Partial<Reply> | null {
  try {
    const reply: unknown = JSON.parse(String(text))
    return typeof reply === 'object' ? reply : null
  } catch {
    return null
  }
}
