#pragma once

#include <QSize>
#include <QUrl>
#include <vector>

#include "core/object.h"

namespace sarvik {

// The device that the program runs on, and what it does for the program.
class System {
 public:
  static System& instance();
  static System* replace(System* system);  // for tests; returns the one before

  virtual ~System() = default;
  virtual QSize screenSize() const;    // in pixels
  virtual double dotsPerInch() const;  // of the screen
  int densityClass() const;            // 160, 240 or 320: what sizes for fingers go by

  // Web pages, mail addresses and telephone numbers only; false for others, and when the device refuses.
  bool openInBrowser(const QString& address);

  struct Fact {
    QString name;
    Value value;
  };
  std::vector<Fact> facts() const;  // what a report of a fault tells about device and program

 protected:
  virtual bool open(const QUrl& address);
};

QString uniqueId();  // 36 characters, in capitals

}  // namespace sarvik
