// Node runs no TypeScript by itself: the tasks go through Vite's loader.
const { availableParallelism } = require('node:os')
const { join } = require('node:path')

// The content build packs pictures on Node's own threads. Their number is read when the first of them starts, which an import already does.
process.env.UV_THREADPOOL_SIZE ??= String(Math.max(4, availableParallelism()))

import('vite')
  .then(({ runnerImport }) => runnerImport(join(__dirname, 'tasks.ts'), { configFile: false, logLevel: 'error' }))
  .then(({ module }) => module.run(process.argv[2], process.argv.slice(3)))
