import { accountOperations } from './mallApi/account'
import { affiliateOperations } from './mallApi/affiliate'
import { alibabaOperations } from './mallApi/alibaba'
import { tbGlobalOperations } from './mallApi/tbGlobal'

/** The requests to the mall back end. Error responses resolve, too: check `success`. */
export const mallApi = {
  ...tbGlobalOperations,
  ...alibabaOperations,
  ...affiliateOperations,
  ...accountOperations,
}
