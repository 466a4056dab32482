#pragma once

#include "toolkit/component.h"
#include "toolkit/controls/scrolling/scroll_bars.h"
#include "toolkit/controls/styled_node.h"
#include "toolkit/layout/layout.h"
#include "toolkit/styles/view_states.h"

namespace sarvik {

class Border;

// Holds content: children that are laid out, scrolled and written to documents. Adding takes a child off its
// old parent first; removing never destroys, so the same object may come back with its children and
// listeners.
//
// A subclass may redirect, replace or refuse a child in addChildAt and removeChild: never assume to be the
// parent afterwards.
class Container : public Component {
  KV_OBJECT(Container)
  KV_MEMBER(QString, label, setLabel, "")
  KV_MEMBER(Value, icon, setIcon)
  KV_MEMBER(Value, data, setData)
  KV_MEMBER(QString, creationPolicy, setCreationPolicy, "auto")
  KV_MEMBER(Value, childDescriptors, setChildDescriptors)  // the document's; never read here

 public:
  Container();

  int numChildren() const { return int(children_.content.size()); }
  std::vector<Node*> getChildren() const;
  Node* getChildAt(int index) const;  // none outside
  Node* getChildByName(const QString& name) const;
  int getChildIndex(const Node* child) const;     // -1 for others
  Node* addChild(Node* child);                    // through addChildAt
  Node* addCheckedChild(Node* child, int index);  // no subclass hears of a child that cannot be held
  virtual Node* addChildAt(Node* child, int index);
  virtual Ref<Node> removeChild(Node* child);  // does nothing for none and for the children of others
  Ref<Node> removeChildAt(int index);
  virtual void removeAllChildren();
  virtual void setChildIndex(Node* child, int index);
  template <class T>
  T* add(Ref<T> child) {
    addChild(child);
    return child.get();
  }

  // --- states: "" is the base, others are told once and entered by name ---
  ViewState& state(const QString& name);
  const QString& currentState() const;
  void setCurrentState(const QString& name);  // "stateChanged" follows

  // --- layout ---
  Layout& layout() const { return *layout_; }
  void setLayout(std::unique_ptr<Layout> layout);
  bool autoLayout() const { return autoLayout_; }
  void setAutoLayout(bool enabled);  // off while many children are added
  bool clipContent() const { return clipContent_; }
  void setClipContent(bool clip);

  Border* border() const { return border_; }  // none while its styles draw nothing
  Edges viewMetrics() const;                  // borders and visible scroll bars
  Edges viewMetricsAndPadding() const;
  virtual Edges borderMetrics() const { return borderMetrics_; }
  bool containsPoint(QPointF local) const override;
  QSizeF contentSize() const;  // inside metrics and paddings

  // --- scrolling ---
  const QString& horizontalScrollPolicy() const { return scrollPolicy_[0]; }  // "on", "off", "auto"
  const QString& verticalScrollPolicy() const { return scrollPolicy_[1]; }
  virtual void setHorizontalScrollPolicy(const QString& policy);
  virtual void setVerticalScrollPolicy(const QString& policy);
  double horizontalScrollPosition() const { return scrollPosition_.x(); }
  double verticalScrollPosition() const { return scrollPosition_.y(); }
  void setHorizontalScrollPosition(double position);
  void setVerticalScrollPosition(double position);
  double maxHorizontalScrollPosition() const { return maxScrollPosition_.x(); }
  double maxVerticalScrollPosition() const { return maxScrollPosition_.y(); }
  ScrollBar* horizontalScrollBar() const { return scrollBars_.horizontal(); }  // none while there is none
  ScrollBar* verticalScrollBar() const { return scrollBars_.vertical(); }
  bool scrollBy(QPointF distance) override;
  QTransform childrenToOwn() const override;
  std::optional<QRectF> childrenClip() const override {
    return clipContent_ ? std::optional(contentClip()) : std::nullopt;
  }
  QRectF contentClip() const;  // inside borders and scroll bars, own coordinates

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;
  virtual void createBorder();             // as the styles ask for; again whenever they change
  virtual void layoutChrome(QSizeF size);  // border and scroll bars
  virtual QRectF scrollableArea() const;   // the point (0, 0) joined with every child in layout

 private:
  void giveUp(Node* child) override;
  void contentChanged(Name event, Node* child);
  void arrangeContent();
  const QString& activePolicy(int axis) const;
  void updateScrollRange(const QRectF& area);
  void scrollTo(QPointF position);

  std::unique_ptr<Layout> layout_;
  std::unique_ptr<ViewStates> states_;
  QString scrollPolicy_[2] = {QStringLiteral("auto"), QStringLiteral("auto")};
  QPointF scrollPosition_;
  QPointF maxScrollPosition_;
  QRectF shownClip_;
  StyledNode borderNode_{Layer::Behind};
  Border* border_ = nullptr;
  Edges borderMetrics_;
  mutable std::optional<Edges> paddings_;  // until a style changes
  ScrollBars scrollBars_{*this};
  bool borderIsStale_ = true;
  bool autoLayout_ = true;
  bool clipContent_ = true;
};

}  // namespace sarvik
