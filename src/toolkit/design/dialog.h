#pragma once

#include "toolkit/controls/containers/title_window.h"
#include "toolkit/design/design.h"
#include "toolkit/design/glyph.h"

namespace sarvik {

class KeyboardEvent;

// A window in the program's own look, with its buttons below the content. On a small screen it shrinks, and
// the content scrolls. The close button, Escape and the device's Back key call close().
class Dialog : public TitleWindow {
 public:
  explicit Dialog(const QString& title = QStringLiteral(""));

  virtual void show(bool modal = true);  // in the middle of the application
  virtual void close();                  // sends "closed"

 protected:
  // The first button is the blue one, which Enter presses.
  Button* addButton(const QString& label, const Listener& clicked, std::optional<Glyph> glyph = {});
  Container* addField(const QString& caption, const Ref<Component>& control);  // returns what holds both
  void appear(bool modal);  // on the display, without a place yet

 private:
  void keyPressed(KeyboardEvent& event);

  Ref<Button> mainButton_;
  WeakRef<Component> formerDefault_;
};

// True for an Escape or Back key that nobody has used yet; it is used then.
bool takeAsDismissal(KeyboardEvent& event);

}  // namespace sarvik
