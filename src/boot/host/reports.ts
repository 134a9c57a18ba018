import { Config } from '../../defs/config';

export interface RoleInfo {
  roleName: string;
  level: number | string;
  uploadType: number;
  /** Name of the job. */
  job: string;
  /** Empty while it is not known. */
  gender: number | '';
}

/** Hosts count the sexes from 1. */
export const hostGender = (gender: unknown) => (gender === 0 || gender === 1 ? gender + 1 : gender);

/** The report about a role for the host. Only the first report of a new role marks it as new. */
export function createRoleReport({ roleName, level, uploadType, job, gender }: RoleInfo) {
  const isCreateRole = Config.E_NewRoleName === roleName;
  if (isCreateRole) Config.E_NewRoleName = '';
  return JSON.stringify({
    isCreateRole,
    ServerId: Config.g_Server_Name,
    ServerName: Config.g_Server_Name,
    RoleId: Config.E_NewPlayerID,
    RoleName: Config.g_RoleNameOnly,
    RoleLevel: level,
    RoleCTime: Config.E_NewRoleTime,
    Balance: 0,
    RoleVip: 0,
    Reincarnation: Config.g_relevel,
    FightingCapacity: 0,
    PartyName: Config.G_Guild_Name,
    UploadType: uploadType,
    account: Config.g_RoleAccountId ?? '',
    profession: job,
    sex: gender,
    newServerId: Config.g_selectServerId ?? '',
  });
}

export interface Purchase {
  count: number;
  productName: string;
  exchangeRate: number | string;
  money: number | string;
}

/** The order, as JSON, with which a host opens its payment. */
export const createPaymentOrder = ({ count, productName, exchangeRate, money }: Purchase) =>
  JSON.stringify({
    Money: money,
    ProductName: productName,
    ProductDec: productName,
    ProductId: Config.g_selectProductId ?? '',
    ProductCount: count,
    // Hosts expect the time of the role's creation here. The name of the currency is sent as the product's name.
    CurrencyName: Config.E_NewRoleTime,
    ExchangeRate: exchangeRate,
    ExtInfo: 0,
    ServerId: Config.g_Server_Name,
    ServerName: Config.g_Server_Name,
    RoleId: Config.E_NewPlayerID,
    RoleName: Config.g_RoleName,
    RoleLevel: Config.g_levelForCaiji,
    Balance: 0,
    RoleVip: 0,
    PartyName: Config.G_Guild_Name,
    account: Config.g_RoleAccountId ?? '',
    newServerId: Config.g_selectServerId ?? '',
  });
