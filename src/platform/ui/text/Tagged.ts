import { escapeAllButColours, escapeMarkup, parseMarkup } from '#platform/ui/text/markup'

/** What a text field can show. A string is always words: if it has tags, they are shown as typed. */
export type TextValue = string | number | Tagged | null | undefined

/** A text with tags for colours, sizes and links. */
export class Tagged {
  private constructor(readonly tags: string) {}

  /** For texts of tables and operators, which may bring tags. Never for what players have written, or for refusals that quote it. */
  static of(text: TextValue): Tagged {
    return text instanceof Tagged ? text : new Tagged(String(text ?? ''))
  }

  /** For texts that may be a player's: the worst that he can do is to colour them. */
  static inColours(text: string): Tagged {
    return new Tagged(escapeAllButColours(text))
  }

  /** The parts in a row. Strings among them are words. */
  static join(parts: readonly TextValue[], separator = ''): Tagged {
    return new Tagged(parts.map(tagsOf).join(separator))
  }

  /** Puts something else in place of what is found; a string finds only its first place. */
  replace(wanted: string | RegExp, by: (found: string) => TextValue): Tagged {
    return new Tagged(this.tags.replace(wanted, (found) => tagsOf(by(found))))
  }

  /** The words alone. */
  toString(): string {
    return parseMarkup(this.tags)
      .map((span) => span.text)
      .join('')
  }
}

/** A sentence with tags. What is put in is words, unless it is a `Tagged` itself. */
export function tagged(sentence: TemplateStringsArray, ...parts: TextValue[]): Tagged {
  return Tagged.of(sentence.reduce((text, next, i) => text + tagsOf(parts[i - 1]) + next))
}

/** As it has to stand in a text with tags. */
export function tagsOf(text: TextValue): string {
  return text instanceof Tagged ? text.tags : escapeMarkup(String(text ?? ''))
}

export function isSameText(a: string | Tagged, b: string | Tagged): boolean {
  return a === b || (a instanceof Tagged && b instanceof Tagged && a.tags === b.tags)
}
