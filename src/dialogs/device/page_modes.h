#pragma once

#include "toolkit/controls/buttons/radio_button.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

// A row of cards, each with the picture of a page, of which one is chosen: "Portrait", "Landscape" and, where
// it is offered, "orientSingle".
class PageModes : public HBox {
 public:
  enum class Offer : uint8_t { Orientations, AlsoSinglePage };
  PageModes(Offer offer, const QString& chosen);  // one that is not offered means "Landscape"

  QString chosen() const;

 private:
  std::vector<Ref<RadioButton>> buttons_;
};

}  // namespace sarvik
