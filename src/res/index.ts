import { alertPrefab } from './alert';

export const prefabs = [alertPrefab];
