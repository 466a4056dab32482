#pragma once

#include "host/test_host.h"
#include "rig/rig.h"

namespace sarvik {

// The sample building over days: the host's points follow the clock, each tick is painted, and the host goes
// away for two minutes of every hour.
class SoakRig : public Rig {
 public:
  static constexpr double hour = 3'600'000;

  struct Memory {  // bytes of the process, in which the host runs too
    double inUse;
    double resident;  // never shrinks: the top of the heap is kept
  };

  explicit SoakRig(host::TestHost& host);

  void run(double milliseconds);
  int ticks() const { return ticks_; }

  Memory memory() const;
  void printGrowth(const QString& name, Memory from) const;

  // Both take the document off the stage and let the program come to rest.
  void noteWhatIsHeld();
  void printWhatIsLeftOver(const QString& name);  // beyond that

 private:
  struct Held {
    double requests;  // sent in ten minutes
    double frames;    // likewise
    double timers;
    double listeners;
    double objects;
  };

  void tick();
  void sitOutOutage();
  Held held();

  host::TestHost& host_;
  Held before_{};
  double nextOutage_;
  int ticks_ = 0;
  int outages_ = 0;
  int recoveries_ = 0;
};

}  // namespace sarvik
