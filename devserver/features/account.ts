import { ok, refuse, type Call, type Feature } from '../backend'
import { nextId } from '../dates'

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
  [field: string]: unknown
}

const imageCode = '8888'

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

export const seedAccount = () => ({
  members: [demo(501, 'demo01', '王小明'), demo(502, 'demo02', '林美玲')],
  /** Token to member id. */
  sessions: {} as Record<string, string>,
  likes: [] as Record<string, any>[],
  devices: [] as Record<string, any>[],
})

/** What the client may know of a member. */
export const memberRecord = (member: Member) => {
  const record: Record<string, unknown> = { ...member }
  delete record.password
  return record
}

/** Opens a session; the token travels in the reply header. */
export function openSession({ db, setHeader }: Call, member: Member) {
  const token = `token-${member.id}-${nextId()}`
  db.sessions[token] = String(member.id)
  setHeader('authorization', token)
  return ok({ id: member.id, memberCode: member.memberCode, packageNoticeMessage: member.packageNoticeMessage })
}

const findMember = ({ db }: Call, name: string) =>
  db.members.find((member) => [member.account, member.email, member.memberCode, member.mobileNo].includes(name))

const currentMember = (call: Call) => ok({ dataList: [memberRecord(call.signedIn())] })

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
      if (terminal !== 'app' && verifyCode !== undefined && verifyCode !== imageCode) return refuse('图形验证码错误')
      if (!member || member.password !== password) return refuse('账号或密码错误')
      return openSession(call, member)
    },
    '/portal/auth/loginNoCheck': (call) => {
      const member = findMember(call, call.body.username)
      return member && call.body.password === `valid${member.id}` ? openSession(call, member) : refuse('链接已失效')
    },
    '/portal/user/queryCurrentUser': currentMember,
    '/frontserver/userLikes/find': ({ db, body }) => {
      const likes = db.likes.find((one) => one.memberCode === body.memberCode)
      return likes ? ok(likes) : refuse('', { data: { error: '未找到用户喜欢数据' } })
    },
  },
  mall: {
    '/portal/auth/loginTourists': ({ db, param, setHeader }) => {
      const member = db.members.find((one) => one.memberCode === param.thirdPartyId)
      if (!member) return refuse('会员不存在')
      const token = `mall-${member.id}-${nextId()}`
      db.sessions[token] = String(member.id)
      setHeader('authorization', token)
      return ok({ id: member.id })
    },
    '/portal/user/queryCurrentUser': currentMember,
  },
}
