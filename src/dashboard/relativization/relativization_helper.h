#pragma once

#include "live/ords/relativizable_data_item.h"
#include "toolkit/container.h"

// Makes all references of a container to servers relative to the place of its document, or absolute again.
// Included documents keep theirs, and so does what lies in a container that stands for a component of the
// server.
namespace sarvik::RelativizationHelper {

void relativize(Container* container, bool hostItemsOnly = false);
void unrelativize(Container* container);
// Returns what changed. `operations` are of FindReplaceOperation. Data definitions are loaded anew once all
// is replaced.
std::vector<Ref<Object>> findAndReplace(Container* container, const QString& find, const QString& replacement,
                                        int operations);
std::vector<Ref<RelativizableDataItem>> getAllRelativizableDataItems(Container* container,
                                                                     bool intoIncludes = false);

}  // namespace sarvik::RelativizationHelper
