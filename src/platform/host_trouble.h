#pragma once

#include "platform/http.h"

namespace sarvik {

// Whether the host was not there, or had trouble of its own: the same request may succeed later.
inline bool isHostInTrouble(const HttpResponse& response) {
  constexpr int serverError = 500;
  return response.isUnreachable() || response.end == HttpResponse::End::TimedOut ||
         response.status >= serverError;
}

}  // namespace sarvik
