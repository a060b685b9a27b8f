/** The process that builds the content. */
import './errors'
import { buildContent } from './index'

await buildContent(JSON.parse(process.argv[2]))
