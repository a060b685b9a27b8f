/** Imported first, because the content is checked while it loads. */
process.on('uncaughtException', (error) => {
  const { name, message, code = '' } = error as NodeJS.ErrnoException
  // Only the message of mistakes in the content, because it names file and item, and of a full or locked disk.
  console.error(name === 'ContentError' || /^E[A-Z]+$/.test(code) ? message : error)
  process.exit(1)
})
