#pragma once

#include "core/event.h"
#include "live/nodes/user.h"

namespace sarvik {

// About the user who is logged in.
class UserManagerEvent : public Event {
  KV_OBJECT(UserManagerEvent)
  KV_MEMBER(Ref<SarvikUser>, user, setUser)

 public:
  static inline const Name USER_UPDATED = "sarvikUserUpdated";  // his record has arrived
  static inline const Name USER_FAILED = "sarvikUserFailed";    // the host does not tell who he is; no record

  explicit UserManagerEvent(Name type = USER_UPDATED, Ref<SarvikUser> user = {}, bool bubbles = false,
                            bool cancelable = false)
      : Event(type, bubbles, cancelable), user_(std::move(user)) {}
  Ref<Event> clone() const override { return make<UserManagerEvent>(type(), user_, bubbles(), cancelable()); }
};

}  // namespace sarvik
