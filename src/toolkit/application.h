#pragma once

#include "toolkit/container.h"

namespace sarvik {

// The root container, reachable from everywhere; its first child is the stage container of the dashboards.
// "creationComplete" means that its first layout is complete.
class Application : public Container {
  KV_OBJECT(Application)

 public:
  static Application& instance();                  // made at first use and put on the stage
  static void open(Ref<Application> application);  // in place of the present one
  static void close();  // takes everything off the stage; the next call makes a new one
};

}  // namespace sarvik
