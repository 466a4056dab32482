#pragma once

namespace sarvik {

// Calls whoever asked, if anybody waits.
template <class Reply, class... Arguments>
void respond(const Reply& reply, const Arguments&... arguments) {
  if (reply) reply(arguments...);
}

}  // namespace sarvik
