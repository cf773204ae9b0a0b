import { useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { createSessionCheck } from '@/base/session'
import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { CosCropUpload } from '@/components/upload/CosCropUpload'
import { $t } from '@/i18n/language'

import { saveProfile } from './profile'

interface AvatarSheetProps {
  ref?: Ref<PopupHandle>
  current?: string
  onSaved: () => void
}

/** Sheet in which members upload a new avatar. The avatar is saved as soon as it has been uploaded. */
export function AvatarSheet({ ref, current, onSaved }: AvatarSheetProps) {
  return (
    <TitledSheet ref={ref} title={$t('setting.modifyAvatar')} height={tpx(400)} showCloseButton>
      <AvatarUpload current={current} onSaved={onSaved} />
    </TitledSheet>
  )
}

function AvatarUpload({ current, onSaved }: Omit<AvatarSheetProps, 'ref'>) {
  // An upload continues after the sheet has closed, but must not change the avatar of another member.
  const [isSameSession] = useState(createSessionCheck)
  const [attempts, setAttempts] = useState(0)

  const change = async ([avatarUrl]: string[]) => {
    if (!avatarUrl || !isSameSession()) return
    if (await saveProfile({ avatarUrl })) onSaved()
    // After an error, the upload is remounted, so that it shows the current avatar again.
    else setAttempts((count) => count + 1)
  }
  return (
    <View style={styles.content}>
      <CosCropUpload
        key={attempts}
        initImgList={current ? [current] : []}
        uploadBoxSize={box}
        imageSize={box}
        cropConfig={{
          width: 400,
          height: 400,
          cropperCircleOverlay: true,
          cropperToolbarTitle: $t('setting.modifyAvatar'),
          cropperChooseText: $t('actions.confirm'),
          cropperCancelText: $t('actions.cancel'),
        }}
        onImageUrlsChange={change}
      />
      <Txt style={styles.tip}>{$t('setting.avatarTip')}</Txt>
    </View>
  )
}

const box = { width: 100, height: 100 }

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: space.l, padding: space.xl },
  tip: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
})
