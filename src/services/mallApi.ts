import { accountOperations } from './mallApi/account'
import { affiliateOperations } from './mallApi/affiliate'
import { alibabaOperations } from './mallApi/alibaba'
import { tbGlobalOperations } from './mallApi/tbGlobal'

/** Every operation of the mall back end, by name. */
export const mallApi = {
  ...tbGlobalOperations,
  ...alibabaOperations,
  ...affiliateOperations,
  ...accountOperations,
}
