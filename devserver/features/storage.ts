import { createHmac, randomBytes } from 'node:crypto'

import { CustomResponse, type Call, type Feature } from '../backend'

interface Credentials {
  accessKeyId: string
  accessKeySecret: string
  securityToken: string
}

export const seedStorage = () => ({
  uploadCredentials: [] as Credentials[],
  /** Uploaded files by key. */
  storedFiles: {} as Record<string, { bytes: Buffer; type: string }>,
})

function getToken({ db }: Call): Credentials {
  const secret = () => randomBytes(16).toString('hex')
  const credentials = { accessKeyId: `STS.${secret()}`, accessKeySecret: secret(), securityToken: secret() }
  db.uploadCredentials.push(credentials)
  return credentials
}

/** Checks an upload policy with conditions such as `["content-length-range", min, max]`. Returns the error, if any. */
function policyError(policy: string, size: number): string | undefined {
  const { expiration, conditions } = JSON.parse(Buffer.from(policy, 'base64').toString())
  if (!(Date.parse(expiration) > Date.now())) return 'Policy expired.'
  for (const [rule, min, max] of conditions) {
    if (rule === 'content-length-range' && (size < min || size > max)) return 'EntityTooLarge'
  }
}

/** Stores an uploaded file. Like the real storage service, it ignores form fields after the file. */
async function storeFile({ body, db }: Call): Promise<never> {
  const form = await new Response(body.raw, { headers: { 'Content-Type': body.type } }).formData()
  const fields = [...(form as unknown as Iterable<[string, string | File]>)]
  const place = fields.findIndex(([name]) => name === 'file')
  const before = new Map(fields.slice(0, Math.max(0, place)))
  const field = (name: string) => String(before.get(name) ?? '')

  const file = fields[place]?.[1]
  if (typeof file === 'string' || !file || !field('key'))
    throw new CustomResponse(400, 'Key or file is missing.')
  const owner = db.uploadCredentials.find(({ accessKeyId }) => accessKeyId === field('OSSAccessKeyId'))
  if (!owner) throw new CustomResponse(403, 'InvalidAccessKeyId')
  if (owner.securityToken !== field('x-oss-security-token'))
    throw new CustomResponse(403, 'InvalidSecurityToken')
  const signature = createHmac('sha1', owner.accessKeySecret).update(field('policy')).digest('base64')
  if (signature !== field('signature')) throw new CustomResponse(403, 'SignatureDoesNotMatch')
  const error = policyError(field('policy'), file.size)
  if (error) throw new CustomResponse(403, error)

  db.storedFiles[field('key')] = { bytes: Buffer.from(await file.arrayBuffer()), type: file.type }
  throw new CustomResponse(204)
}

/**
 * Returns the content type of an uploaded file. Only images and videos keep the type that the uploader has set, so that
 * browsers run no uploaded scripts.
 */
const servedType = (type: string) =>
  /^(image|video)\/[\w.+-]+$/i.test(type) ? type : 'application/octet-stream'

function readFile({ path, db }: Call): never {
  const file = db.storedFiles[decodeURIComponent(path.slice(1))]
  if (!file) throw new CustomResponse(404, 'NoSuchKey')
  // The mock server sends uploaded files from the web app's own origin, so no script in them may run.
  throw new CustomResponse(200, file.bytes, {
    'Content-Type': servedType(file.type),
    'Content-Security-Policy': 'sandbox',
    'X-Content-Type-Options': 'nosniff',
  })
}

export const storage: Feature = {
  main: { 'GET /frontserver/basic/aliyun/getToken': getToken },
  files: { '/': storeFile, 'GET *': readFile },
}
