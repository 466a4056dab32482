#pragma once

#include "toolkit/controls/containers/title_window.h"

namespace sarvik {

class Button;

// Shows the agreement that a user has to accept before he works with the program. That he did is kept with
// his record on the server.
class EULADialog : public TitleWindow {
 public:
  // The edition of the product that SarvikSettings names, in place of one that is still open.
  static void open();

  EULADialog(const QString& product, const QString& refusal);

 protected:
  virtual void accepted();
  virtual void refused();

 private:
  Button* addButton(Container& bar, const QString& label, std::function<void()> pressed);
  void agree();
};

}  // namespace sarvik
