#pragma once

#include "core/function.h"

namespace sarvik {

// The web page around the program. A program of its own has none: nothing is available, calls give undefined.
// So does a call that fails in the page: its exceptions are not passed back.
class PageBridge : public Object {
 public:
  static PageBridge& instance();
  static Ref<PageBridge> replace(Ref<PageBridge> bridge);  // for tests; returns the one before

  virtual bool available() const { return false; }
  virtual Value call(const QString& /*function*/, const Arguments& /*arguments*/ = {}) { return {}; }
  virtual Value evaluate(const QString& /*script*/) { return {}; }
  virtual void addCallback(const QString& /*name*/, const Ref<Function>& /*callback*/) {}
  virtual QString pageAddress() const { return {}; }

  // Leaves the program for another page of its host, to log out for instance. Without a page the request is
  // sent, the host's cookies are dropped and "left" is sent here, which leads to the login screen.
  virtual void leaveTo(const QString& address, const std::vector<std::pair<QString, QString>>& fields = {});
};

}  // namespace sarvik
