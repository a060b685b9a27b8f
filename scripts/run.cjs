// Node runs no TypeScript by itself: the tasks go through Vite's loader.
const { join } = require('node:path')

if (/[#?]/.test(__dirname)) {
  console.error(`The tools cut paths off at "#" and "?": please move the project out of ${__dirname}`)
  process.exit(1)
}

import('vite')
  .then(({ runnerImport }) => runnerImport(join(__dirname, 'tasks.ts'), { configFile: false, logLevel: 'error' }))
  .then(({ module }) => module.run(process.argv[2], process.argv.slice(3)))
