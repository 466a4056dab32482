/*
 * Builds a row of captions and numbers from the system's screen data. The values are read once,
 * while the row is made, so a later change of the screen does not reach the labels.
 */
#include "viewer/shell/diagnostic_row.h"

#include "platform/system.h"
#include "toolkit/design/design.h"
#include "toolkit/visibility.h"
#include "viewer/controls/labeled_field.h"

namespace sarvik {

Ref<HBox> makeDiagnosticRow() {
  const auto row = make<HBox>();
  row->setPercentWidth(100);
  row->setStyle("bottom"_n, 0);
  setShown(*row, false);
  auto tell = [&](const QString& caption, int value) {
    row->add(Design::label(caption, "caption"));
    row->add(Design::label(QString::number(value), "hint"));
  };
  const System& system = System::instance();
  tell("resX:", system.screenSize().width());
  tell("resY:", system.screenSize().height());
  tell("dpi class:", system.densityClass());
  return row;
}

}  // namespace sarvik
