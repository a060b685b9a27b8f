/** Imported first, because the content is checked while it loads. */
process.on('uncaughtException', (error) => {
  // Only the message of mistakes in the content, because it names file and item.
  console.error(error.name === 'ContentError' ? error.message : error)
  process.exit(1)
})
