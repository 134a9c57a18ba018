import * as boot from './boot/index';
import type { Feature } from './install';
import * as net from './net/index';
import * as res from './res/index';
import * as ui from './ui/index';

/** What the way to the login and to role select needs. It alone makes up the first script of the page. */
export const launchFeatures: readonly Feature[] = [net, res, ui, boot];
