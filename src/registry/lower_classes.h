#pragma once

#include "runtime/objects/member_features.h"

// Live values and the toolkit's series, axes and chart elements stand in rooms below the metadata and cannot
// declare any. It is said here for them, and for all that derive from them.
namespace sarvik {

bool isInspectableByKind(const ClassInfo& type);
const std::vector<MemberFeatures>& linesByKind(const ClassInfo& type);  // they come before its other lines

}  // namespace sarvik
