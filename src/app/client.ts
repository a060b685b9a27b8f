/** Loads all parts of the client. Files register themselves when they load. */
import { loadScript } from '#framework/load/loadScript'
import '#app/scenes'
import { assets } from '#platform/engine/assets/assets'

// These files have to be loaded although no file may import them: others reach them by name, by notification or through `MVCMgr`. The built site leaves
// out those that register nothing, because they are loaded with the code that imports them.
import.meta.glob(
  [
    './channels/*.ts',
    '../{framework,session,models,widgets,services}/**/*.ts',
    // Relative: one that begins with two stars excludes nothing in a folder with brackets in its name.
    '!../**/*.test.ts',
    '!../**/testing.ts',
    // Excluded: these files register nothing and are loaded with the code that uses them, which keeps the start short.
    '!../widgets/{capture,features,lists,render}/**',
    '!../widgets/barrage/BarrageMgr.ts',
    '!../services/scene/{InteractiveGrass*,NormalLight*,litAssemblers,ShakeMgr}.ts',
    '!../services/preload/run/**',
    '!../services/battleLoad/**',
  ],
  { eager: true },
)

const modules = import.meta.glob<{ register(): void }>('../modules/*/index.ts')

/** By module id. A module's code comes with its bundle. */
export const moduleCodes = Object.entries(modules).map(([file, load]) => ({ id: file.split('/')[2], load }))
for (const { id, load } of moduleCodes) assets.registerCode(id, () => loadScript(load))
