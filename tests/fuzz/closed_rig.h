#pragma once

#include "live/contracts/api.h"
#include "platform/fake_files.h"
#include "platform/fake_http.h"
#include "platform/fake_system.h"
#include "platform/printing.h"
#include "rig/rig.h"

namespace sarvik::fuzz {

// A user who cancels every print dialog.
struct NoPrinting {
  ~NoPrinting() { askWhereToPrint.install(before); }
  decltype(askWhereToPrint)::Body before = askWhereToPrint.install([](Object*, const OnPrintConfirmed&) {});
};

// A small screen, cut off from all that is outside the process. Its host has one dashboard under every name,
// and one reading for every point.
struct ClosedRig : Rig {
  ClosedRig() : Rig({400, 300}) { stage().setHost("host"); }
  ~ClosedRig() override { SarvikAPI::unregisterAPIInstance("host"); }

  HttpResponse answer(const HttpRequest& request) const;

  QString dashboard;
  FakeHttp network{[this](const HttpRequest& request) { return answer(request); }};
  FakeSystem system;
  FakeFiles files;
  NoPrinting printing;
};

}  // namespace sarvik::fuzz
