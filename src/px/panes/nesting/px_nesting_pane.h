#pragma once

#include "dashboard/contracts/iinner_children.h"
#include "px/panes/placing/px_placing_pane.h"

namespace sarvik {

// A pane whose widgets stand in a container of its own. Those that are added move there in the next commit.
class PxNestingPane : public PxPlacingPane, public IInnerChildren {
  KV_OBJECT(PxNestingPane)

 public:
  Container* content() const { return content_; }
  std::vector<Node*> givenChildren() const override;
  Node* addChildAt(Node* child, int index) override;

 protected:
  template <class Part>
  Ref<Part> addPart(Ref<Part> part) {
    parts_.push_back(part);
    PxPlacingPane::addChildAt(part, numChildren());
    return part;
  }
  template <class Part>
  Ref<Part> addContent(Ref<Part> part) {
    content_ = part;
    return addPart(part);
  }
  virtual void nest(Component& widget) { content_->addChild(&widget); }

  void commitProperties() override;
  void measure() override { measureAround(*content_); }
  void placeChildren() override { place(*content_, clientRect()); }

 private:
  std::vector<Ref<Node>> parts_;
  Container* content_ = nullptr;  // one of them
};

}  // namespace sarvik
