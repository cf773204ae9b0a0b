/*
 * Prints how the browser's history changes while going back from a forecast screen. It asserts
 * nothing: the output is read by eye, and fixed pauses give the navigations time to settle.
 */
import { visit, closeBrowser } from './browser'
const v = await visit(); await v.signIn(); const p = v.page
await p.addInitScript(() => { addEventListener('popstate', (e) => console.log('POP', JSON.stringify(history.state), location.pathname), {capture:true}) })
p.on('console', (m) => { if (m.text().startsWith('POP')) console.log(m.text()) })
await v.open('/'); await p.getByRole('button', { name: 'Forecast', exact: true }).click(); await p.waitForTimeout(1000)
await v.open('/pages/collection/forecast/ForecastMultiple'); await p.getByText('What is manual addition').click(); await p.waitForTimeout(800)
/**
 * Per history entry: the last 30 characters of the URL, whether it belongs to the current
 * document, and a shortened key; the index of the current entry follows.
 */
const nav = () => p.evaluate(() => JSON.stringify((window as any).navigation.entries().map((e: any) => [e.url.slice(-30), e.sameDocument, e.key.slice(0,4)])) + (window as any).navigation.currentEntry.index)
console.log(await nav())
await p.goBack(); await p.waitForTimeout(800); console.log(await nav())
// A failed step back is ignored, so that the final state is still printed.
await p.goBack().catch(()=>{}); await p.waitForTimeout(1500); console.log(await nav(), p.url())
await v.close(); await closeBrowser()
