/** A red packet, as it is kept in the file. */
export interface RedPacket {
  id: number;
  giver: string;
  job: number;
  sex: number;
  /** 0 ingots, 1 gold. */
  currency: number;
  amount: number;
  /** 0 guild, 1 team, 2 nation, 3 server, 4 friends. */
  audience: number;
  /** Names of those who may take a share; everyone when left out. */
  names?: string[];
  greeting: string;
  at: number;
  /** Amounts that nobody has taken yet. */
  shares: number[];
  grabs: { name: string; amount: number; at: number; note: string }[];
}
