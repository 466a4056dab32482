#pragma once

#include <QScopedValueRollback>

#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {

// As the first base of a fixture: it logs in to the sample host as to a station.
struct HostsAreStations {
  QScopedValueRollback<QString> hostType{OrvaltViewerMobile::defaultApi, "razorud"};
};

}  // namespace sarvik
