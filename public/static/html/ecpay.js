// Submits the payment form to the provider. The form comes from the shop's back end, and the app passes it in the URL.
;(function () {
  const { url, method, data } = JSON.parse(new URLSearchParams(location.search).get('fetchConfig') || '{}')
  const target = new URL(url, location.href)
  const hosts = document.querySelector('meta[name="form-hosts"]').content.split(' ')
  const isProvider =
    target.protocol === 'https:' &&
    hosts.some((host) => target.hostname === host || target.hostname.endsWith(`.${host}`))
  if (!isProvider && target.origin !== location.origin) return

  const form = document.createElement('form')
  form.action = target.href
  form.method = method
  for (const [name, value] of Object.entries(data)) {
    const field = document.createElement('input')
    Object.assign(field, { type: 'hidden', name, value })
    form.append(field)
  }
  document.body.append(form)
  form.submit()
})()
