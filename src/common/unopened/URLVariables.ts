/** The query of an address: names with one value, or with the list of all that were given. */
export class URLVariables {
  variables: Map<string, string | string[]> | null = null

  constructor(text = '') {
    this.decode(text)
  }

  /** Adds to what is there already. */
  decode(text: string): void {
    for (const [, name, value] of text.replaceAll('+', ' ').matchAll(/[?&]?([^=]+)=([^&]*)/g)) {
      this.add(decodeURIComponent(name), decodeURIComponent(value))
    }
  }

  toString(): string {
    return Array.from(this.variables ?? [], ([name, value]) => encodePair(name, value)).join('&')
  }

  private add(name: string, value: string): void {
    this.variables ??= new Map()
    const before = this.variables.get(name)
    if (before === undefined) this.variables.set(name, value)
    else if (Array.isArray(before)) before.push(value)
    else this.variables.set(name, [before, value])
  }
}

/** For the value of a query parameter. Half an emoji, left over where a text was cut, would make the encoder throw. */
export const UrlUtil = {
  encode(text: string): string {
    return encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\ufffd'))
  },
}

function encodePair(name: string, value: string | string[]): string {
  const key = encodeURIComponent(name)
  if (!Array.isArray(value)) return `${key}=${encodeURIComponent(value)}`
  if (value.length === 0) return name ? `${key}=` : ''
  return value.map((one) => `${key}=${encodeURIComponent(one)}`).join('&')
}
