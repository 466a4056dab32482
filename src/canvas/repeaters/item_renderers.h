#pragma once

#include "dashboard/contracts/irepeater_child_renderer.h"

namespace sarvik::ModelContainerUtil {

enum class RowKind { Plain, TreeNode };  // the renderer of a node also learns its state in the tree

// What a user begins an item renderer with: an empty group that has the container's dynamic properties,
// shared, and one property for each field of the first row.
Ref<Object> getInitialItemRenderer(IModelContainer* container, const Value& rows,
                                   RowKind kind = RowKind::Plain);

// Gives a renderer the container's dynamic properties and the fields of one row. New ones are added, before
// the first group or, when they are groups, at the end; fields that the row lacks become "".
void updateProperties(IRepeaterChildRenderer& renderer, IModelContainer* container, const Value& rows,
                      int row = 0);

}  // namespace sarvik::ModelContainerUtil
