/** A red packet, as the file keeps it until it is empty or its time is over. */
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
  /** Who may take; everyone when it is left out. */
  names?: string[];
  greeting: string;
  at: number;
  /** What is still in it. */
  shares: number[];
  grabs: { name: string; amount: number; at: number; note: string }[];
}
