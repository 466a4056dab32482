#include "environment/navigation/inavigation_manager_editable.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(INavigationManagerEditable, INavigationManager, "").abstract();

}  // namespace sarvik
