#pragma once

#include "page.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/text/label.h"

namespace sarvik::gallery {

// The pages beside a list of their names.
class Gallery : public HBox {
 public:
  Gallery();
  bool show(const QString& title);  // false when there is no such page

 private:
  void makeMenu();
  void show(const Page& page);

  std::vector<Button*> buttons_;
  Label* title_;
  Label* subtitle_;
  VBox* page_;
};

}  // namespace sarvik::gallery
