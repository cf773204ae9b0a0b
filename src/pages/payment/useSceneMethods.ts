import { useEffect, useEffectEvent, useRef, useState } from 'react'

import { loadSceneMethods, type PayMethod, type TaobaoPayConfig } from './payMethods'

/** The methods for paying shipping orders to a country. With each answer the first of them is selected. */
export function useSceneMethods(country: string | undefined, select: (value: string) => void) {
  const [methods, setMethods] = useState<PayMethod[]>([])
  const [taobao, setTaobao] = useState<TaobaoPayConfig>({})
  const [answered, setAnswered] = useState<string>()
  const newest = useRef(0)

  const load = async () => {
    if (!country) return
    const run = ++newest.current
    try {
      const scene = await loadSceneMethods(country)
      if (run !== newest.current) return
      setMethods(scene.methods)
      if (scene.taobao) setTaobao(scene.taobao)
      if (scene.methods.length) select(scene.methods[0].value)
    } catch (error) {
      console.warn('The pay methods did not load:', String(error))
    }
    if (run === newest.current) setAnswered(country)
  }
  const start = useEffectEvent(() => void load())
  // eslint-disable-next-line react-hooks/set-state-in-effect -- what is set here comes with the reply
  useEffect(() => start(), [country])

  return { methods, taobao, isLoading: Boolean(country) && answered !== country, refresh: load }
}
