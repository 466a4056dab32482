#pragma once

#include "toolkit/controls/containers/title_window.h"

namespace sarvik {

class TextArea;

// Says that a dashboard was not saved, with the writer's error to select and copy.
class SerializerErrorDlg : public TitleWindow {
  KV_OBJECT(SerializerErrorDlg)

 public:
  SerializerErrorDlg();
  void show(const QString& error, bool modal = false);

 private:
  void close();

  Ref<TextArea> error_;
};

}  // namespace sarvik
