import { NodeComponent } from '#platform/engine/NodeComponent'

/** A web page over the drawing, in the place of its node. */
export class WebView extends NodeComponent {
  url = ''

  /** Shows the text as a page without scripts. */
  setBody(_html: string): void {}
}
