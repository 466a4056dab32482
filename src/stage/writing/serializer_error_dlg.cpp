/*
 * The constructor builds the whole window once: a fixed message above an area for the error, and a
 * bar with a button below. Only the error area is kept as a member, because show() has to fill it
 * later. The window's own close event and the button's click both end in close(), which takes the
 * pop-up down again.
 */
#include "stage/writing/serializer_error_dlg.h"

#include "core/class_info.h"
#include "runtime/settings/icons.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/containers/divided_box.h"
#include "toolkit/pop_ups.h"
#include "toolkit/skinned/b_text_area.h"

namespace sarvik {

KV_REGISTER(SerializerErrorDlg, TitleWindow, "com.tolvane.sarvik.views");

// The area is made read-only, not disabled, so its text can still be selected and copied. The box
// holds the new area, and the pointer returned is for further setup.
static TextArea* addReadOnlyArea(Container& box, double percentHeight) {
  TextArea* area = box.add(make<BTextArea>());
  area->setPercentWidth(100);
  area->setPercentHeight(percentHeight);
  area->setEditable(false);
  area->setStyle("fontSize"_n, 14);
  area->setStyle("leading"_n, 0);
  return area;
}

SerializerErrorDlg::SerializerErrorDlg() {
  setStyleName("dialog");
  setTitle("The dashboard was not saved");
  setWidth(500);
  setHeight(400);
  setResizable(true);
  setShowCloseButton(true);
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  setStyle("horizontalAlign"_n, "center");
  for (Name side : {"paddingLeft", "paddingTop", "paddingRight", "paddingBottom"}) setStyle(side, 3);
  addEventListener("close"_n, {this, &SerializerErrorDlg::close});

  DividedBox* body = add(make<DividedBox>());
  body->setPercentWidth(100);
  body->setPercentHeight(100);
  addReadOnlyArea(*body, 30)->setText(
      "An unexpected error has occured during serialization. Dashboard won't be saved in order to not "
      "corrupt "
      "previos version. Please, copy error message and contact to the Tolvane support team. Sorry for "
      "inconvenience.");
  // This 70 and the 30 of the message above share out the full height of the divided box.
  error_ = addReadOnlyArea(*body, 70);

  ControlBar* bar = add(make<ControlBar>());
  bar->setStyle("verticalAlign"_n, "middle");
  bar->setStyle("horizontalAlign"_n, "center");
  Button* button = bar->add(make<Button>());
  button->setLabel("Close");
  button->setStyleName("plainButton");
  button->setIcon(iconFactory(Picture::Cancel, 16));
  button->addEventListener("click"_n, {this, &SerializerErrorDlg::close});
}

// The text is replaced at each call, so one dialog can report a later error too.
void SerializerErrorDlg::show(const QString& error, bool modal) {
  PopUps::growWithWindow(*this);
  PopUps::add(this, nullptr, modal);
  PopUps::center(this);
  error_->setText(error);
}

void SerializerErrorDlg::close() {
  PopUps::remove(this);
}

}  // namespace sarvik
