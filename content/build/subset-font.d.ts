/**
 * Types for the one function of subset-font that the build calls.
 */
declare module 'subset-font' {
  export default function subsetFont(font: Uint8Array, characters: string, options: { targetFormat: 'woff2' | 'sfnt' }): Promise<Uint8Array>
}
