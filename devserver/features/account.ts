/*
 * Keeps members, sessions and verification codes in the in-memory `db` and answers the account
 * routes from them. Handlers check the request, change `db` and reply with `ok` or `fail`; the
 * sign-in handlers of the main backend end in `openSession`, which records a token that identifies
 * the member afterwards. Flows that depend on a code need an earlier request that stored it with
 * `sendCode`, and `isCode` then compares it. The mall backend has a sign-in of its own but reads
 * the same members and sessions.
 */
import { ok, fail, type Call, type Feature } from '../backend'
import { nextId } from '../dates'
import { addVocabulary } from '../translate'

export interface Member {
  id: number
  memberCode: string
  account: string
  password: string
  realName: string
  nickname?: string
  email?: string
  mobileNo?: string
  mobileAreaNum?: string
  groupCode?: string
  avatarUrl?: string
  inviteCode?: string
  extendList?: object[]
  /**
   * Lets handlers store further fields, such as `source` or `invitedCode`. The price is that the
   * compiler does not report a misspelt field name.
   */
  [field: string]: unknown
}

/**
 * Drawn into the picture and compared again by the routes that ask for the image code, so the
 * picture and the check cannot drift apart.
 */
const imageCode = '8888'
const messageCode = '123456'

/**
 * Each entry holds the stored value, then the Chinese, English and Japanese label.
 */
const sources: [string, string, string, string][] = [
  ['FRIEND', '朋友推荐', 'A friend', '知人の紹介'],
  ['SEARCH', '搜索引擎', 'Search engine', '検索エンジン'],
  ['SOCIAL', '社交媒体', 'Social media', 'SNS'],
  ['OTHER', '其他', 'Other', 'その他'],
]
// Runs when the module loads. Only the labels are registered, with the Chinese one as key: 朋友推荐
// maps to `A friend` and 知人の紹介.
addVocabulary(Object.fromEntries(sources.map(([, name, en, ja]) => [name, [en, ja]])))

/**
 * Derives everything from the id: 501 gives the member code `HT501`, the invite code `INV501` and
 * a phone number ending in 01. Only the last two digits go into the number, so ids 501 and 601
 * would share one. `newMember` also starts from this record and therefore blanks the phone.
 */
const demo = (id: number, account: string, realName: string): Member => ({
  id,
  memberCode: `HT${id}`,
  account,
  password: 'pass123',
  realName,
  nickname: realName,
  email: `${account}@example.com`,
  mobileNo: `09123450${String(id).slice(-2)}`,
  mobileAreaNum: '886',
  groupCode: 'GOLD',
  inviteCode: `INV${id}`,
  avatarUrl: '',
  extendList: [],
})

/**
 * A function rather than a constant, so that each call returns fresh arrays and objects and no
 * state carries over.
 */
export const seedAccount = () => ({
  members: [demo(501, 'demo01', '王小明'), demo(502, 'demo02', '林美玲')],
  /** Member ids by token. */
  sessions: {} as Record<string, string>,
  likes: [] as Record<string, any>[],
  devices: [] as Record<string, any>[],
  /** The latest verification code for each phone number or e-mail address. */
  codes: {} as Record<string, string>,
  /** Member ids by linked third-party account. */
  links: {} as Record<string, number>,
})

const memberRecord = (member: Member) => {
  // The copy matters: deleting the password from `member` itself would remove it from the stored
  // record and break later sign-ins.
  const record: Record<string, unknown> = { ...member }
  delete record.password
  return record
}

/** Starts a session. The token is sent in a response header. */
function openSession({ db, setHeader }: Call, member: Member) {
  // The number from `nextId` tells several sessions of one member apart.
  const token = `token-${member.id}-${nextId()}`
  db.sessions[token] = String(member.id)
  setHeader('authorization', token)
  return ok({
    id: member.id,
    memberCode: member.memberCode,
    packageNoticeMessage: member.packageNoticeMessage,
  })
}

/**
 * One sign-in name can be the account, e-mail address, member code or phone number without area
 * code. Registration uses the same lookup, so a new account name may not equal any of these for
 * another member.
 */
const findMember = ({ db }: Call, name: string) =>
  db.members.find((member) =>
    [member.account, member.email, member.memberCode, member.mobileNo].includes(name),
  )

/**
 * Compares the number with and without the area code, since clients may send either form. The
 * default keeps a missing area code from turning into the text `undefined`.
 */
const isPhoneTaken = ({ db }: Call, phoneNo: string) =>
  db.members.some(({ mobileNo, mobileAreaNum = '' }) =>
    [mobileNo, mobileAreaNum + mobileNo].includes(phoneNo),
  )

/**
 * Compares exactly, so upper and lower case count as different.
 */
const isEmailTaken = ({ db }: Call, address: string) => db.members.some(({ email }) => email === address)

/** Stores a verification code, which is only valid for the phone number or e-mail address to which it was sent. */
const sendCode = ({ db }: Call, address: string) => void (db.codes[address] = messageCode)
/**
 * If no code was sent, the stored value is `undefined`, which never equals a string, so the check
 * fails. `String` lets clients send the code as a number. A successful check leaves the code in
 * place.
 */
const isCode = ({ db }: Call, address: string, code: unknown) =>
  Boolean(address) && db.codes[address] === String(code)

/**
 * The order of the spreads decides the result: template, blanked fields, `more`, and the password
 * last so that `more` cannot replace it. A key in `more` that is present but `undefined` still
 * overrides, so registering by phone without an e-mail address leaves it unset instead of keeping
 * the template's.
 */
function newMember({ db }: Call, account: string, password: string, more: Partial<Member>) {
  const id = nextId()
  const member: Member = {
    ...demo(id, account, account),
    groupCode: 'NORMAL',
    mobileNo: '',
    mobileAreaNum: '',
    ...more,
    password,
  }
  db.members.push(member)
  return member
}

function registerByPhone(call: Call) {
  const { account, passwd, confirmPasswd, phoneNo, email, smsCode, defaultCountryCode, source } = call.param
  if (!account || !passwd || passwd !== confirmPasswd) return fail('注册资料不完整')
  if (findMember(call, account)) return fail('账号已存在')
  if (isPhoneTaken(call, phoneNo)) return fail('手机号已注册')
  // The message code counts only while the shop's `openSmsVerify` is 1; with another value
  // registration goes on without it.
  if (call.db.shop.openSmsVerify === 1 && !isCode(call, phoneNo, smsCode)) return fail('短信验证码错误')
  const { id } = newMember(call, account, passwd, { email, mobileNo: phoneNo, defaultCountryCode, source })
  // Returns just the id and opens no session, so the client has to sign in afterwards.
  return ok({ id })
}

function registerByEmail(call: Call) {
  // Renamed because `inviteCode` on a member is the member's own code. Passed on under that name,
  // the inviter's code would overwrite it.
  const { account, email, emailCode, passwd, confirmPasswd, inviteCode: invitedCode } = call.param
  if (!passwd || passwd !== confirmPasswd) return fail('注册资料不完整')
  if (findMember(call, account) || isEmailTaken(call, email)) return fail('邮箱已注册')
  if (!isCode(call, email, emailCode)) return fail('邮箱验证码错误')
  return ok({ id: newMember(call, account, passwd, { email, invitedCode }).id })
}

function signInByEmail(call: Call) {
  const { email, code } = call.param
  const member = call.db.members.find((one) => one.email === email)
  if (!member) return fail('该邮箱未注册')
  return isCode(call, email, code) ? openSession(call, member) : fail('邮箱验证码错误')
}

/** The first sign-in with a third-party account links it to a new or an existing member. */
function signInByProvider(call: Call) {
  const { db, param, headers } = call
  const { createAccount, username, password, token, userInfo = {} } = param
  if (!token) return fail('授权已失效，请重新登录')
  // Includes the provider from the header, so the same user id at two providers gives two separate
  // links.
  const key = `${headers['oauth2-sourceplatform']}:${userInfo.id}`
  const linked = db.members.find(({ id }) => id === db.links[key])
  if (linked) return openSession(call, linked)
  // The client's first request may carry only the provider's data. This code tells it that no
  // account is linked yet, and a second request can then bring a user name.
  if (!username) return fail('尚未绑定账号', { code: 'BASIC_USER_E_010' })
  const existing = findMember(call, username)
  if (createAccount && existing) return fail('账号已存在')
  if (!createAccount && existing?.password !== password) return fail('账号或密码错误')
  // A member that was found is linked as is; otherwise a new one takes the provider's name, or the
  // user name if there is none.
  const member =
    existing ??
    newMember(call, username, password, { realName: userInfo.name || username, email: userInfo.email })
  db.links[key] = member.id
  return openSession(call, member)
}

function changePassword({ param, requireMember }: Call) {
  const member = requireMember()
  if (member.password !== param.password) return fail('当前密码错误')
  if (!param.pwd1 || param.pwd1 !== param.pwd2) return fail('两次输入的密码不一致')
  member.password = param.pwd1
  return ok(true, '密码修改成功')
}

function resetPassword(call: Call) {
  const { email, code, newPassword } = call.param
  const member = call.db.members.find((one) => one.email === email)
  if (!member || !isCode(call, email, code)) return fail('邮箱验证码错误')
  // Checked before the code is deleted, so a request without a new password does not use up the
  // code.
  if (!newPassword) return fail('请输入新密码')
  member.password = newPassword
  // Makes the code good for one reset only.
  delete call.db.codes[email]
  return ok(true, '密码重置成功')
}

function bindEmail(call: Call) {
  const { email, emailCode } = call.body
  const member = call.requireMember()
  if (!isCode(call, email, emailCode)) return fail('邮箱验证码错误')
  // `isEmailTaken` also looks at the caller's own record, so confirming the address already in use
  // would fail without the first condition.
  if (member.email !== email && isEmailTaken(call, email)) return fail('邮箱已注册')
  member.email = email
  return ok(true)
}

/**
 * Other fields in the request are ignored, so this route cannot change the password or the group.
 */
const editableFields = ['realName', 'nickname', 'avatarUrl'] as const

function updateProfile({ param, requireMember }: Call) {
  const member = requireMember()
  // A field that is left out stays as it is, while an empty string is stored and so clears it.
  for (const name of editableFields) if (param[name] !== undefined) member[name] = param[name]
  return ok(true, '修改成功')
}

function saveDevice({ db, param, requireMember }: Call) {
  const userId = requireMember().id
  // Ids are compared as text because stored ids are numbers and request parameters may be strings.
  const existing = db.devices.find(({ id }) => String(id) === String(param.id))
  const device = existing ?? { id: nextId() }
  // The last argument wins, so the id and the owner come from here and not from the request.
  Object.assign(device, param, { id: device.id, userId })
  if (!existing) db.devices.push(device)
  return ok(device)
}

/**
 * Serves both the create and the update route: a member has one record, made on first use. A
 * `likeTypes` that is not a string leaves the stored value alone.
 */
function saveLikes({ db, body, requireMember }: Call) {
  const { memberCode } = requireMember()
  const existing = db.likes.find((one) => one.memberCode === memberCode)
  const likes = existing ?? { id: nextId(), memberCode }
  if (typeof body.likeTypes === 'string') likes.likeTypes = body.likeTypes
  if (!existing) db.likes.push(likes)
  return ok(likes)
}

/**
 * The single record is wrapped in a list, and both backends share this reply.
 */
const currentMember = (call: Call) => ok({ dataList: [memberRecord(call.requireMember())] })

export const account: Feature = {
  main: {
    '/portal/auth/getImgCode': () =>
      ok({
        imageUrl: `data:image/svg+xml;utf8,${encodeURIComponent(
          `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="44"><rect width="120" height="44" fill="#eef3ff"/><text x="60" y="31" font-size="26" font-family="monospace" text-anchor="middle" fill="#4770db" letter-spacing="6">${imageCode}</text></svg>`,
        )}`,
        text: imageCode,
        ttl: 60,
      }),
    '/portal/auth/login': (call) => {
      const { username, password, verifyCode, terminal } = call.body
      const member = findMember(call, username)
      // The image code is compared only if the request contains one and does not come from the
      // app.
      if (terminal !== 'app' && verifyCode !== undefined && verifyCode !== imageCode)
        return fail('图形验证码错误')
      if (!member || member.password !== password) return fail('账号或密码错误')
      return openSession(call, member)
    },
    '/portal/auth/verifyMemberPhoneExists': (call) =>
      isPhoneTaken(call, call.param.phoneNo) ? fail('手机号已注册') : ok(),
    '/portal/auth/sendSmsCode': (call) => {
      // Messages need the image code first, whereas e-mail codes only need a well-formed address.
      if (call.param.verifyCode !== imageCode) return fail('图形验证码错误')
      sendCode(call, call.param.phoneNo)
      return ok(true)
    },
    '/portal/auth/validateImgCode': ({ param }) => ok(param.verifyCode === imageCode),
    '/portal/auth/sendEmailVerificationCode': (call) => {
      if (!/^\S+@\S+\.\S+$/.test(call.param.email)) return fail('邮箱格式不正确')
      sendCode(call, call.param.email)
      return ok(true, '验证码已发送')
    },
    '/portal/auth/verifyEmailCode': (call) =>
      isCode(call, call.param.email, call.param.code) ? ok(true) : fail('邮箱验证码错误'),
    '/portal/auth/loginWithEmailVerificationCode': signInByEmail,
    '/portal/auth/regist/memberwithemail': registerByEmail,
    '/portal/auth/restPasswordByEmail': resetPassword,
    '/portal/v2/auth/thirdPartyLogin': signInByProvider,
    '/portal/user/pwd/modify': changePassword,
    '/portal/user/update': updateProfile,
    '/portal/user/bindUserEmail': bindEmail,
    '/user/bindPhone': (call) => {
      const { phoneNo, smsCode } = call.body
      const member = call.requireMember()
      // The code must have been sent to this same number, since codes are stored by recipient.
      if (!isCode(call, phoneNo, smsCode)) return fail('短信验证码错误')
      member.mobileNo = phoneNo
      return ok(true)
    },
    '/portal/userDevice/userDeviceList': ({ db, param }) =>
      ok(
        db.devices.filter(({ userId, cid }) => String(userId) === String(param.userId) && cid === param.cid),
      ),
    '/portal/userDevice/modifyUserDevice': saveDevice,
    '/portal/auth/regist/member': registerByPhone,
    '/customerInfo/getCustomerSource': () =>
      ok({ renderParams: { source: sources.map(([value, label]) => ({ label, value })) } }),
    '/customerInfo/queryCustomerInfo': ({ requireMember }) => ok({ taoBaoUid: requireMember().taoBaoUid }),
    '/customerInfo/generateOauth2BindCode': ({ requireMember }) =>
      ok(`bind-${requireMember().id}-${nextId()}`),
    '/customerInfo/generateTaobaoBindLink': ({ requireMember, origin }) =>
      ok(`${origin}/storage/taobao/bind?member=${requireMember().id}`),
    '/portal/auth/loginNoCheck': (call) => {
      const member = findMember(call, call.body.username)
      return member && call.body.password === `valid${member.id}`
        ? openSession(call, member)
        : fail('链接已失效')
    },
    '/portal/user/queryCurrentUser': currentMember,
    '/frontserver/userLikes/find': ({ db, body }) => {
      const likes = db.likes.find((one) => one.memberCode === body.memberCode)
      // The message is empty here, and the reason is in `data.error` instead.
      return likes ? ok(likes) : fail('', { data: { error: '未找到用户喜欢数据' } })
    },
    '/frontserver/userLikes/create': saveLikes,
    '/frontserver/userLikes/update': saveLikes,
    '/frontserver/userLikes/bind': ({ requireMember }) => ok(Boolean(requireMember())),
  },
  mall: {
    '/portal/auth/loginTourists': ({ db, param, setHeader }) => {
      // `thirdPartyId` is the main backend's member code, such as `HT501`, which ties the mall
      // session to the same member.
      const member = db.members.find((one) => one.memberCode === param.thirdPartyId)
      if (!member) return fail('会员不存在')
      const token = `mall-${member.id}-${nextId()}`
      db.sessions[token] = String(member.id)
      setHeader('authorization', token)
      return ok({ id: member.id })
    },
    '/portal/user/queryCurrentUser': currentMember,
  },
}
