#pragma once

namespace sarvik {

// What limits of time are multiplied with: the sanitizers slow everything down.
constexpr int slowness = __has_feature(address_sanitizer) ? 4 : 1;

}  // namespace sarvik
