import type { RenderGroup } from 'pixi.js';

/** Whether anything in the group has moved or changed since it was last drawn. */
export function hasChanged(group: RenderGroup): boolean {
  if (group.structureDidChange || group.childrenRenderablesToUpdate.index) return true;
  for (const depth in group.childrenToUpdate) if (group.childrenToUpdate[depth]!.index) return true;
  return group.renderGroupChildren.some(hasChanged);
}
