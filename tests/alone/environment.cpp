#include "environment/navigation/navigation_manager_adapter.h"

namespace sarvik {

// Where a room is tested alone, links lead nowhere.
static const auto none = makeNavigationManager.install([] { return make<INavigationManager>(); });

}  // namespace sarvik
