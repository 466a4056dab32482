#pragma once

#include "core/weak_table.h"
#include "toolkit/controls/accordion/accordion_header.h"
#include "toolkit/controls/containers/view_stack.h"

namespace sarvik {

// Pages one below the other, each under a header that opens it. One is open and takes all the room that the
// headers leave. It grows while the one before shrinks, for as long as the style openDuration says.
class Accordion : public ViewStack {
  KV_OBJECT(Accordion)

 public:
  Accordion();

  AccordionHeader* getHeaderAt(int index) const;

  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;
  void drawFocus(bool shown) override;

 protected:
  virtual Value headerStyleName() { return getStyle("headerStyleName"_n); }

  void commitProperties() override;
  void styleChanged(Name name) override;
  Layout::Measure measureAround(const Layout::Measure& page) const override;
  void layoutPage(Component&) override {}  // together with the headers
  void updateDisplay(QSizeF size) override;

 private:
  struct Section {
    Ref<AccordionHeader> header;
    double share = 0;  // of the room, which its page has
  };

  Section& sectionOf(Node* page) { return sections_[page]; }
  double headerHeight() const;
  void open(Component* page);
  void keyPressed(KeyboardEvent& event);

  WeakTable<Section> sections_;  // by page
  WeakRef<Component> opened_;
};

}  // namespace sarvik
