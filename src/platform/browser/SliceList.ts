/*
 * Builds an index from font family and character code to the font file that covers the character.
 * The constructor expands each file's range once, so `find` needs just two map lookups. The list
 * and the index share the same slice objects, so an `asked` set through one shows in the other.
 */
import type { FontSlices } from '#platform/engine/assets/format'

export interface FontSlice {
  family: string
  file: string
  range: string
  /** True if it has been loaded or requested. */
  asked: boolean
}

/** Finds the font files that contain a text's characters. */
export class SliceList {
  readonly slices: FontSlice[] = []
  private readonly byFamily = new Map<string, Map<number, FontSlice>>()

  constructor(families: FontSlices) {
    for (const [family, files] of Object.entries(families)) {
      const byCharacter = new Map<number, FontSlice>()
      this.byFamily.set(family, byCharacter)
      for (const [file, range] of files) {
        const slice = { family, file, range, asked: false }
        this.slices.push(slice)
        // If two files of a family cover the same character, the later one wins.
        for (const code of charactersIn(range)) byCharacter.set(code, slice)
      }
    }
  }

  knows(family: string): boolean {
    return this.byFamily.has(family)
  }

  find(family: string, code: number): FontSlice | undefined {
    return this.byFamily.get(family)?.get(code)
  }
}

/** `range`: as in a style sheet, "U+4e00-4e2d,U+5b57". */
function charactersIn(range: string): number[] {
  return range.split(',').flatMap((span) => {
    const [from, to = from] = span.trim().slice(2).split('-')
    const first = Number.parseInt(from, 16)
    // Both ends belong to the span, hence the + 1: 4e00-4e2d gives 46 codes, and a lone 5b57 is
    // its own end and gives one.
    return Array.from({ length: Number.parseInt(to, 16) - first + 1 }, (_, i) => first + i)
  })
}
