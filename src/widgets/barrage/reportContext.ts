const LINE_BREAK = '</br>'

/** The lines around a reported one. The mark that separates lines is removed from their texts, so that one line can't look like two. */
export function reportContext(lines: readonly { content?: string }[], reported: { content?: string }, before: number, after: number): string {
  const at = lines.indexOf(reported)
  const context = at < 0 ? [] : [...lines.slice(Math.max(0, at - before), at), ...lines.slice(at + 1, at + 1 + after)]
  return context.map(({ content }) => content?.replaceAll(LINE_BREAK, ' ')).join(LINE_BREAK)
}
