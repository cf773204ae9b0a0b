import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { Platform } from 'react-native'

import { uploadEndpoint, uploadUrl, urlDevBucket, urlprodBucket, urlType } from '@/config/site'
import { mainApi } from '@/services/mainApi'
import { RequestError } from '@/services/response'

/** Local file on native. */
export interface LocalFile {
  uri?: string
  name?: string
  fileName?: string
  mimeType?: string
  type?: string
  size?: number
  fileSize?: number
}
export type UploadFile = LocalFile | File

const isAndroid = Platform.OS === 'android'
const isWeb = Platform.OS === 'web'

const bucket = urlType === 'dev' ? urlDevBucket : urlprodBucket
const uploadHost = (uploadUrl || `https://${bucket}.${uploadEndpoint}`).replace(/\/+$/, '')

const timeoutMs = 60_000
const maxFileSize = 1024 ** 3
const hourMs = 3_600_000

/** Returns the part of a URL after the last "/". */
export const fileUrlTogGetFileName = (url: string) => url.slice(url.lastIndexOf('/') + 1)

function fileNameOf(file: UploadFile): string {
  const { name = '', uri = '' } = file as LocalFile
  return fileUrlTogGetFileName(name || uri) || name || uri
}

/** Files are stored in one folder per day, in the member's time zone. */
function objectKey(file: UploadFile, now = new Date()) {
  const twoDigits = (part: number) => String(part).padStart(2, '0')
  const day = `${twoDigits(now.getMonth() + 1)}-${twoDigits(now.getDate())}`
  return `imgs/${now.getFullYear()}/${day}/${fileNameOf(file)}`
}

// Converts an ASCII text, such as a policy or a secret, to bytes.
const toBytes = (text: string) => Uint8Array.from(text, (character) => character.charCodeAt(0))

type Credentials = Awaited<ReturnType<typeof mainApi.getOssToken>>

function signedFields({ accessKeyId, accessKeySecret, securityToken }: Credentials): [string, string][] {
  const expiration = new Date(Date.now() + hourMs).toISOString()
  const conditions = [['content-length-range', 0, maxFileSize]]
  const policy = btoa(JSON.stringify({ expiration, conditions }))
  const signature = btoa(String.fromCharCode(...hmac(sha1, toBytes(accessKeySecret), toBytes(policy))))
  return [
    ['OSSAccessKeyId', accessKeyId],
    ['signature', signature],
    ['policy', policy],
    ['x-oss-security-token', securityToken],
  ]
}

/** React Native's `FormData` takes a record with the file's URI and reads the file while sending. */
function filePart(file: UploadFile) {
  if (isWeb) return file as File
  const { uri, name, fileName, size, fileSize, mimeType, type } = file as LocalFile
  const contentType = mimeType || (isAndroid && type) || 'application/octet-stream'
  const part = isAndroid
    ? { uri, name: fileNameOf(file), type: contentType }
    : { uri, name: name || fileName, size: size ?? fileSize, type: contentType }
  return part as unknown as Blob
}

function uploadForm(key: string, credentials: Credentials, file: UploadFile) {
  const fields = signedFields(credentials)
  const form = new FormData()
  if (isAndroid) {
    form.append('key', key)
    fields.sort(([one], [other]) => (one < other ? -1 : 1))
  }
  for (const [name, text] of fields) form.append(name, text)
  if (!isAndroid) form.append('key', key)
  // The storage service ignores all fields after the file.
  form.append('file', filePart(file))
  return form
}

/** Sends the form without a content type: the platform adds it, with the boundary of the form. */
function send(form: FormData): Promise<void> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest()
    request.open('POST', `${uploadHost}/`)
    request.setRequestHeader('Accept', 'application/json')
    if (isAndroid) request.timeout = timeoutMs
    request.onload = () => {
      if (request.status === 204) return resolve()
      if (isAndroid)
        console.log('The storage service rejected an upload:', request.status, request.responseText)
      reject(new Error(`Upload failed with status: ${request.status}`))
    }
    request.ontimeout = () => reject(new RequestError('timeout', 0, uploadHost))
    request.onerror = () => {
      // Native reports the error text here, browsers don't.
      const errorText = request.responseText
      const message = errorText && !isAndroid ? errorText : `network error ${errorText}`.trim()
      reject(new RequestError(message, 0, uploadHost))
    }
    request.send(form)
  })
}

/** Uploads a file to the object storage. Calls exactly one of the callbacks: with the file's URL, or with the error. */
export async function uploadImg(
  file: UploadFile,
  onSuccess: (url: string) => void = () => {},
  onFailure: (error: unknown) => void = () => {},
) {
  let credentials: Credentials
  try {
    credentials = await mainApi.getOssToken()
    // An error response has no secret.
    if (!credentials?.accessKeySecret) throw new Error()
  } catch (error) {
    return onFailure(error)
  }
  if (isAndroid && !(file as LocalFile).uri) return onFailure(new Error('文件 URI 不存在'))

  const key = objectKey(file)
  try {
    await send(uploadForm(key, credentials, file))
  } catch (error) {
    return onFailure(error)
  }
  onSuccess(`${uploadHost}/${key}`)
}
