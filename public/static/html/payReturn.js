// Script of the pages on which members arrive after paying at a provider.
;(function () {
  const texts = {
    en: {
      done: 'Payment completed',
      open: 'Payment not completed',
      unknown: 'The shop shows whether your payment has arrived',
      hint: 'You can return to the shop now.',
      back: 'Back to the shop',
    },
    ja: {
      done: 'お支払いが完了しました',
      open: 'お支払いは完了していません',
      unknown: 'お支払いの結果はショップでご確認ください',
      hint: 'ショップに戻ってください。',
      back: 'ショップに戻る',
    },
    'zh-TW': {
      done: '付款已完成',
      open: '付款尚未完成',
      unknown: '付款結果請以商店顯示為準',
      hint: '您可以返回商店了。',
      back: '返回商店',
    },
    'zh-CN': {
      done: '付款已完成',
      open: '付款尚未完成',
      unknown: '付款结果请以商店显示为准',
      hint: '您可以返回商店了。',
      back: '返回商店',
    },
  }
  const icons = { done: '✓', open: '!', unknown: 'i' }

  /** Returns the language of the app. Browsers that block storage throw. */
  function appLanguage() {
    try {
      return window.localStorage.getItem('appLanguage')
    } catch {
      return null
    }
  }

  const language = appLanguage() || navigator.language
  const isTraditional = /^zh-(TW|HK|MO|Hant)/i.test(language)
  const code = language.split('-')[0]
  const key = isTraditional ? 'zh-TW' : code in texts ? code : 'zh-CN'
  const { outcome } = document.body.dataset
  const { [outcome]: title, hint, back } = texts[key]
  const query = new URLSearchParams(location.search)

  /**
   * Returns the link back to the native app. Accepts only the exact form that the app itself sends: other URLs could
   * lead members anywhere.
   */
  function appLink() {
    const [link, scheme] =
      /^([a-z][a-z\d+.-]*):\/\/to_launch:8080\/openApp$/i.exec(query.get('appScheme')) || []
    return /^(https?|intent|javascript|data|vbscript|blob|file)$/i.test(scheme) ? '' : link
  }

  document.documentElement.lang = key
  document.title = title
  const add = (tag, text) => {
    const element = document.createElement(tag)
    element.textContent = text
    return document.querySelector('main').appendChild(element)
  }
  add('i', icons[outcome])
  add('h1', title)
  add('p', hint)
  const app = appLink()
  add('a', back).href = app || '/apph5/'
  if (app) location.href = app
  else if (query.get('closeWb') === 'true') window.close()
})()
