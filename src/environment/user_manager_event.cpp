#include "environment/user_manager_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(UserManagerEvent, Event, "")
    .property("user", &UserManagerEvent::user, &UserManagerEvent::setUser);

}  // namespace sarvik
