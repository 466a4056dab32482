#pragma once

#include "runtime/objects/property_commit.h"

namespace sarvik {

// For tests of the rooms below the property processor: commits and reads go straight to the member.
struct PlainCommits {
  PlainCommits() {
    commitProperty.install(
        [](Object& target, Name property, const Value& value) { target.set(property, value); });
    readProperty.install([](Object& target, Name property) { return target.get(property); });
  }
};

}  // namespace sarvik
