#pragma once

#include "toolkit/component.h"

namespace sarvik {

// Shows a widget as content of the media component. It measures as large as the widget wants to be, and
// scales it to the size that it gets, or passes that size on.
class WidgetHolder : public Component {
 public:
  explicit WidgetHolder(const Ref<Object>& widget);

  const Ref<Object>& widget() const { return widget_; }
  void setScaling(bool scaling);
  QTransform childrenToOwn() const override;

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  Node* shown() const { return children_.content.empty() ? nullptr : children_.content.front().get(); }

  Ref<Object> widget_;
  bool isScaling_ = true;
};

}  // namespace sarvik
