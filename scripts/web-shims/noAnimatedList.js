/**
 * Throws on render, so a list that needs animation fails visibly.
 */
export default function AnimatedList() {
  throw new Error('The web app has no animated lists: see `webReplacements` in metro.config.js')
}
