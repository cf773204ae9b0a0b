/*
 * Supplies the kit page with samples for previewing, uploading and saving pictures. Bundled images
 * are first turned into URLs, the form in which the preview and the upload fields receive them
 * here. Three of the fields run inside Reported, which hands them a callback and prints what they
 * pass to it. SavedView hands over the ref of a view instead of a URL.
 */
import { useRef, useState, type ReactNode } from 'react'
import { Image, Platform, View, type ImageURISource, type ViewInstance } from 'react-native'

import { loadImage } from '@/config/images'

import { Picture } from '../../Picture'
import { Press } from '../../Press'
import { previewImages } from '../../preview/previewImages'
import { colors, radius, space, type } from '../../style'
import { Txt } from '../../Txt'
import { CosCropUpload } from '../../upload/CosCropUpload'
import { CosUpload } from '../../upload/CosUpload'
import { savePicToAlbum } from '../../upload/savePicToAlbum'
import { UploadCard } from '../../upload/UploadCard'
import type { KitGroup } from '../KitPage'

// Returns the URL of a bundled image. On native, the image itself is a number.
const pictureOf = (name: string) => {
  // The cast fits only the web; elsewhere the number goes through resolveAssetSource, which looks
  // up its uri. Without a uri, the result is an empty string.
  const source = loadImage(name) as ImageURISource
  return (Platform.OS === 'web' ? source : Image.resolveAssetSource(source))?.uri ?? ''
}
/**
 * A function, so the images are resolved when a sample needs them and not while the module loads.
 */
const samples = () => ['idCardBlueFront', 'idCardBlueBack', 'packageempty'].map(pictureOf)

/** Shows the value that an upload field reports. */
function Reported({ children }: { children: (report: (list: string[]) => void) => ReactNode }) {
  // The setter itself is the callback: each report replaces the whole list, and the callback stays
  // the same between renders. An empty list joins to an empty string, which brings back the
  // placeholder text.
  const [list, setList] = useState<string[]>([])
  return (
    <View style={{ gap: space.s }}>
      {children(setList)}
      <Txt style={type.caption}>{list.join('\n') || 'nothing reported yet'}</Txt>
    </View>
  )
}

function SavedView() {
  // Points at the inner view, so the button stays outside the view to save. That view needs
  // collapsable={false}, since Android may otherwise flatten a plain layout view and leave the ref
  // without a native view.
  const poster = useRef<ViewInstance>(null)
  return (
    <View style={{ gap: space.s, alignItems: 'flex-start' }}>
      <View
        ref={poster}
        collapsable={false}
        style={{ padding: space.l, borderRadius: radius.l, backgroundColor: colors.accentSoft }}
      >
        <Picture source={loadImage('truck')} tint={colors.accent} style={{ width: 40, height: 40 }} />
        <Txt style={type.subtitle}>集運帳號 demo01</Txt>
      </View>
      <Press onPress={() => savePicToAlbum(poster)}>
        <Txt style={{ color: colors.accent }}>Save this view</Txt>
      </Press>
    </View>
  )
}

const group: KitGroup = {
  title: 'Pictures and uploads',
  samples: {
    'Preview of three images, starting with the second': () => (
      <Press onPress={() => previewImages(samples(), 1)}>
        <Txt style={{ color: colors.accent }}>Preview pictures</Txt>
      </Press>
    ),
    'Avatar, with cropping on native': () => (
      <Reported>{(report) => <CosCropUpload selectNum={3} onImageUrlsChange={report} />}</Reported>
    ),
    'Pictures of a message': () => (
      <Reported>
        {(report) => <CosUpload selectNum={9} initImgList={samples()} onImageUrlsChange={report} />}
      </Reported>
    ),
    'Voucher or evidence': () => (
      <Reported>
        {(report) => (
          <UploadCard
            selectNum={3}
            addIconType="cameraLine"
            addLabelText="Upload Evidence"
            onImageChange={report}
          />
        )}
      </Reported>
    ),
    'Card with an example': () => (
      <UploadCard width={160} height={100} uploadImg="idCardBlueFront" maxFileNameLength={1} />
    ),
    'Read only, with a video': () => (
      <UploadCard disabled selectNum={9} initImgList={['https://shop.example/unpacking.mp4', ...samples()]} />
    ),
    'Saving a view': SavedView,
  },
}
export default group
