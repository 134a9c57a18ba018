import { netHost } from './host';
import { TextGate } from './text-gate';

export const roleSocket = new TextGate('role_gate', () => netHost.roleView());
