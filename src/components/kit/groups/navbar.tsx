/*
 * Builds the group of navigation bar samples: icons, texts, custom colours and a slot below the
 * row. Presses that have a handler answer with a toast.
 */
import { View } from 'react-native'

import { showToast } from '@/utils/messages'

import { Navbar } from '../../Navbar'
import { Txt } from '../../Txt'
import type { KitGroup } from '../KitPage'

/**
 * Returns the handler instead of showing the toast, so `press('Left')` can be called during a
 * render and nothing appears until the tap.
 */
const press = (side: string) => () => showToast(`${side} pressed`)

/**
 * The last two samples pass no click handlers, so the bar has to work without them.
 */
const group: KitGroup = {
  title: 'Navigation bar',
  samples: {
    'Title and back button': () => <Navbar title="My parcels" leftIcon="back" onLeftClick={press('Left')} />,
    'Icon on the right': () => (
      <Navbar
        title="訂單詳情"
        leftIcon="back"
        rightIcon="clientService"
        onRightClick={press('Right')}
        shadow
      />
    ),
    'Texts and colours': () => (
      <Navbar
        title="Balance"
        leftText="Back"
        rightText="Records"
        color="#4770db"
        backgroundColor="#EDF1FC"
        border={false}
      />
    ),
    'Content below the row': () => (
      <Navbar
        title="Orders"
        leftIcon="close"
        bottomSlot={
          <View style={{ padding: 12 }}>
            <Txt>All · To pay · On the way</Txt>
          </View>
        }
      />
    ),
  },
}
export default group
