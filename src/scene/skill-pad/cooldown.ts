import { Component } from '../../engine/component';
import type { Label } from '../../engine/label';
import { prefab } from '../../engine/prefab';
import type { Sprite } from '../../engine/sprite';
import { Sprite as Picture } from '../../engine/sprite';
import type { Node } from '../../engine/node';
import { colours, group, outline, text } from '../../ui/kit/index';
