/** Words with the looks that tags give them. */
export interface MarkupSpan {
  text: string
  /** 0xrrggbb; null: that of the field. */
  color: number | null
  size: number | null
  bold: boolean
  /** Value of the link around it. */
  link: string | null
}

export function parseMarkup(text: string): MarkupSpan[] {
  return [{ text, color: null, size: null, bold: false, link: null }]
}

/** For everything that players wrote. */
export function escapeMarkup(text: string): string {
  return text
}
