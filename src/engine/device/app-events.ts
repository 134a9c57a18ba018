import { EventEmitter } from '../event-emitter';

/** The application comes to the front, goes to the back, starts anew, runs short of memory or changes its size. */
export const appEvents = new EventEmitter<Record<'show' | 'hide' | 'restart' | 'low-memory' | 'resize', undefined>>();
