#pragma once

#include <gtest/gtest.h>

#include "rig/building_rig.h"
#include "rig/documents.h"

namespace sarvik {

// Documents on the real stage, against the sample host. A test that expects errors takes them out of
// `errors`.
//
//   show(document(R"(<mx:Label id="a" text="Hello"/>)"));
//   EXPECT_EQ(read("a.text").toText(), "Hello");
class DashboardTest : public testing::Test, public BuildingRig {
 protected:
  void TearDown() override {
    EXPECT_EQ(clear(), QStringList()) << "objects outlive their document";
    EXPECT_EQ(errors, QStringList());
  }
};

}  // namespace sarvik
