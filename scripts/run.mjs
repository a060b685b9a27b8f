// Node runs no TypeScript by itself: the tasks go through Vite's loader.
import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'

const { module } = await runnerImport(fileURLToPath(new URL('./tasks.ts', import.meta.url)), { configFile: false, logLevel: 'error' })
await module.run(process.argv[2], process.argv.slice(3))
