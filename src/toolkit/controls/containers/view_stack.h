#pragma once

#include "toolkit/container.h"

namespace sarvik {

// Several pages in one place, of which one is shown. The others stay on the display, hidden.
//
// A selection takes effect in the next commit pass; "change" follows once the new page is shown. One that is
// made before there are pages is remembered, and a negative index selects none.
class ViewStack : public Container {
  KV_OBJECT(ViewStack)

 public:
  ViewStack();

  int selectedIndex() const;  // as asked for last; -1: none
  virtual void setSelectedIndex(int index);
  Component* selectedChild() const;
  void setSelectedChild(Component* page);
  int defaultIndex() const { return defaultIndex_; }  // of the page that is shown first
  void setDefaultIndex(int index);
  bool resizeToContent() const { return resizeToContent_; }  // the measured size follows the selected page
  void setResizeToContent(bool resize);

  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;
  void setChildIndex(Node* child, int index) override;

 protected:
  // Called for each newly selected page, the first included: the place to make its content.
  virtual void instantiateSelectedChild() {}
  virtual QRectF contentRect() const;  // what the selected page fills, in content coordinates
  // Called for the selected page, and for all of them with the creation policy "all".
  virtual void layoutPage(Component& page);
  // The size of the stack around a page of the given size.
  virtual Layout::Measure measureAround(const Layout::Measure& page) const;

  void commitProperties() override;
  void measure() override;
  QRectF scrollableArea() const override { return {}; }

 private:
  class PagesLayout;

  template <class Change>
  void changeSelection(Change&& change);
  void showSelected();

  WeakRef<Component> selected_;
  WeakRef<Component> shown_;
  int awaited_ = -1;  // asked for while there were no pages
  int defaultIndex_ = 0;
  Layout::Measure page_;  // of the first page with content: a change of page moves nothing around the stack
  bool isMeasured_ = false;
  bool resizeToContent_ = false;
};

}  // namespace sarvik
