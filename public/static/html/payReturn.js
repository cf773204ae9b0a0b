// Pages on which a member lands after paying with an outside provider.
;(function () {
  const texts = {
    en: ['Payment completed', 'Payment not completed', 'You can return to the shop now.', 'Back to the shop'],
    ja: [
      'お支払いが完了しました',
      'お支払いは完了していません',
      'ショップに戻ってください。',
      'ショップに戻る',
    ],
    'zh-TW': ['付款已完成', '付款尚未完成', '您可以返回商店了。', '返回商店'],
    'zh-CN': ['付款已完成', '付款尚未完成', '您可以返回商店了。', '返回商店'],
  }
  const language = navigator.language
  const isTraditional = /^zh-(TW|HK|MO|Hant)/i.test(language)
  const key = isTraditional ? 'zh-TW' : { en: 'en', ja: 'ja' }[language.slice(0, 2)] || 'zh-CN'
  const [done, open, hint, back] = texts[key]
  const isDone = document.body.dataset.outcome === 'done'
  const query = new URLSearchParams(location.search)

  /** The way back into the app, as the app itself sends it. Any other address could lead members anywhere. */
  function appAddress() {
    const [address, scheme] =
      /^([a-z][a-z\d+.-]*):\/\/to_launch:8080\/openApp$/i.exec(query.get('appScheme')) || []
    return /^(https?|intent|javascript|data|vbscript|blob|file)$/i.test(scheme) ? '' : address
  }

  document.documentElement.lang = key
  document.title = isDone ? done : open
  const add = (tag, text) => {
    const element = document.createElement(tag)
    element.textContent = text
    return document.querySelector('main').appendChild(element)
  }
  add('i', isDone ? '✓' : '!')
  add('h1', document.title)
  add('p', hint)
  const app = appAddress()
  add('a', back).href = app || '/apph5/'
  if (app) location.href = app
  else if (query.get('closeWb') === 'true') window.close()
})()
