#pragma once

#include "host_process.h"
#include "rig/rig.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {

// The whole viewer before the sample building, over days: the host's points follow the clock, each tick is
// painted, and the host is down for two minutes of every hour, after which it knows no session.
class SoakRig {
 public:
  static constexpr double hour = 3'600'000;

  struct Memory {  // bytes
    double inUse;
    double resident;
  };

  SoakRig();

  QStringList dashboards();         // of the building's navigation file
  void choose(const QString& ord);  // with the side panel, which slides in and out
  void run(double milliseconds);
  int ticks() const { return ticks_; }

  static Memory memory();
  static void printGrowth(const QString& name, Memory from);

  // Both take the dashboard off the stage and let the program come to rest.
  void noteWhatIsHeld();
  void printWhatIsLeftOver(const QString& name);  // beyond that

 private:
  struct Held {
    double requests;  // sent in ten minutes
    double frames;    // likewise
    double timers;
    double listeners;
    double objects;
    QString classes;  // of those objects, in a debug build
  };

  void tick();
  void sitOutOutage();
  AwaitedHttp::Counts requestsOfAMinute();
  Held held();

  HostProcess host_{{"--time-from-input"}};
  Rig rig_;
  Ref<OrvaltViewerMobile> viewer_;
  Held before_{};
  double nextOutage_;
  int ticks_ = 0;
  int outages_ = 0;
  int recoveries_ = 0;
};

}  // namespace sarvik
