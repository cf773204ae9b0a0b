import { NavigationContext } from '@react-navigation/native'
import { use } from 'react'

import { saveGetback } from '@/utils/navigation'

import { Navbar, type NavbarProps } from './Navbar'

/** Title bar of a screen, with a back button. */
export function ScreenHeader(props: Omit<NavbarProps, 'leftIcon' | 'statusBar'>) {
  const navigation = use(NavigationContext)
  return (
    <Navbar statusBar border={false} leftIcon="back" onLeftClick={() => saveGetback(navigation)} {...props} />
  )
}
