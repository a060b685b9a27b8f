// Node runs no TypeScript by itself: the tasks go through Vite's loader.
import { runnerImport } from 'vite'

const { module } = await runnerImport(new URL('./tasks.ts', import.meta.url).pathname, { configFile: false, logLevel: 'error' })
await module.run(process.argv[2], process.argv.slice(3))
