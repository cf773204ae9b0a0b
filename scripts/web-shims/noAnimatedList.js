export default function AnimatedList() {
  throw new Error('The page has no animated lists: see metro.config.js')
}
