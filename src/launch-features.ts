import * as boot from './boot/index';
import type { Feature } from './install';
import * as net from './net/index';
import * as res from './res/index';
import * as ui from './ui/index';

/** The features that login and role select need. The first script of the page contains only these. */
export const launchFeatures: readonly Feature[] = [net, res, ui, boot];
