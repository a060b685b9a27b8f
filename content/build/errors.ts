/** Imported first, because the content is checked while it loads. */
process.on('uncaughtException', (error) => {
  // Only the message of mistakes in the content, because it names file and item, and of a full or locked disk.
  console.error(error.name === 'ContentError' || 'code' in error ? error.message : error)
  process.exit(1)
})
