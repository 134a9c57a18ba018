import { sessionHandlers } from './handlers';

export const handlers = [sessionHandlers];
