/** Each file with a default export is a clip of the bundle "music", under its own name. */
import type { ContentKind } from '#content/build/kinds'
import type { Sound } from './synth'
import { wav } from './wav'

const files = import.meta.glob<{ default: Sound }>(['./*.ts', '!./*.test.ts', '!./content.ts', '!./synth.ts', '!./wav.ts'], { eager: true })

const sources = import.meta.glob<string>('./*.ts', { eager: true, query: '?raw', import: 'default' })

/** Clips by name; packages take theirs from here too. */
export const clips = new Map(Object.entries(files).map(([file, module]) => [file.slice(2, -3), module.default]))

const made = new Map<string, Uint8Array>()

export function clipAsset(name: string, path: string) {
  const sound = clips.get(name)
  if (!sound) throw new Error(`unknown sound "${name}"`)
  const bytes = made.get(name) ?? wav(sound)
  made.set(name, bytes)
  return { path, kind: 'audio' as const, bytes, extra: { duration: sound.seconds } }
}

export default {
  units: () =>
    [...clips].map(([name, { seconds }]) => ({
      name: `sounds/${name}`,
      bundle: 'music',
      inputs: [`./${name}.ts`, './synth.ts', './wav.ts'].map((file) => sources[file]),
      work: seconds * 20_000,
      make: () => ({ assets: [clipAsset(name, name)] }),
    })),
} satisfies ContentKind
