/** Puts values into the numbered placeholders of a text: "{0}服" with 3 is "3服". One array of values will do, too. */
export function format(text: string, ...values: readonly unknown[]) {
  const list = Array.isArray(values[0]) ? values[0] : values
  // A placeholder without a value stays readable, so that the mistake is seen where it is shown.
  return text.replace(/\{(\d+)\}/g, (placeholder, index) =>
    Number(index) < list.length ? String(list[Number(index)]) : placeholder,
  )
}
