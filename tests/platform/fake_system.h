#pragma once

#include <QStringList>
#include <QUrl>

#include "platform/system.h"

namespace sarvik {

// A device of that density, in the real one's place while it lives. It records what would go to the browser.
class FakeSystem : public System {
 public:
  explicit FakeSystem(double dotsPerInch = 96) : density_(dotsPerInch), before_(System::replace(this)) {}
  ~FakeSystem() override { System::replace(before_); }
  double dotsPerInch() const override { return density_; }

  QStringList opened;

 protected:
  bool open(const QUrl& address) override {
    opened += address.toString();
    return true;
  }

 private:
  const double density_;
  System* before_;
};

}  // namespace sarvik
