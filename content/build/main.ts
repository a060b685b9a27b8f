/** The process that builds the content. */
import './errors'
// Pictures and figures are drawn from the rows: a mistake there is best named by the tables.
import '#content/tables/content'
import { buildContent } from './index'

await buildContent(JSON.parse(process.argv[2]))
