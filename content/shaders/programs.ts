const sources = import.meta.glob<string>('./programs/*.glsl', { eager: true, query: '?raw', import: 'default' })

/** The program's text with the files that it includes, and without comments. */
export function programOf(name: string): string {
  const source = sources[`./programs/${name}.glsl`]
  if (source === undefined) throw new Error(`no program "${name}" in content/shaders/programs`)
  return source.replace(/^\s*\/\/.*\n/gm, '').replace(/^#include "(\w+)\.glsl"$/gm, (_line, included) => programOf(included))
}
