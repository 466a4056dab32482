#include "environment/users/user_manager_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(UserManagerEvent, Event, "");

}  // namespace sarvik
