import { tpx } from '@/base/scale'
import { Draggable } from '@/components/Draggable'
import { Picture } from '@/components/Picture'
import { useShopSettings } from '@/store/hooks'
import { urlToPage } from '@/utils/linkAction'

/** Draggable button on top of the home screen, if the shop's settings contain such a button. */
export function FloatingButton() {
  const button = useShopSettings()?.homeFixedButtonConfig
  if (!button?.imageUri && !button?.backgroundColor) return null
  return (
    <Draggable
      initialX={tpx(button.initialX || 300)}
      initialY={tpx(button.initialY || 500)}
      zIndex={1111000}
      onPress={() => urlToPage(button.linkAction)}
    >
      <Picture
        source={button.imageUri}
        style={{
          width: tpx(button.width || 50),
          height: tpx(button.height || 50),
          backgroundColor: button.backgroundColor || 'transparent',
        }}
      />
    </Draggable>
  )
}
