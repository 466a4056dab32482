#pragma once

#include "live/contracts/api.h"
#include "platform/fake_files.h"
#include "platform/fake_http.h"
#include "platform/fake_system.h"
#include "platform/printing.h"
#include "rig/rig.h"

namespace sarvik::fuzz {

// A user who cancels every print dialog.
struct NoPrinting : Printing {
  ~NoPrinting() override { replace(before); }
  void start(Object*, OnConfirmed) override {}
  Printing* before = replace(this);
};

// A small screen whose host has nothing, cut off from all that is outside the process.
struct ClosedRig : Rig {
  ClosedRig() : Rig({400, 300}) { stage().setHost("host"); }
  ~ClosedRig() override { SarvikAPI::unregisterAPIInstance("host"); }

  FakeHttp network{[](const HttpRequest&) { return FakeHttp::text("", 404); }};
  FakeSystem system;
  FakeFiles files;
  NoPrinting printing;
};

}  // namespace sarvik::fuzz
