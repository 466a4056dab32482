#pragma once

#include "toolkit/controls/containers/title_window.h"

namespace sarvik {

// Asks whether dropped points are to be shown as present values or as histories. "OK" only sends "close".
class SelectTypeDlg : public TitleWindow {
  KV_OBJECT(SelectTypeDlg)

 public:
  SelectTypeDlg();
  QString selectedType() const;  // "realtime", "historic"
};

}  // namespace sarvik
