#pragma once

#include <limits>

#include "core/frames.h"
#include "toolkit/node.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

class TextField;

constexpr double unset = std::numeric_limits<double>::quiet_NaN();

struct Edges {
  double left = 0, top = 0, right = 0, bottom = 0;
  friend Edges operator+(const Edges& a, const Edges& b) {
    return {a.left + b.left, a.top + b.top, a.right + b.right, a.bottom + b.bottom};
  }
};

// A node with styles, sizes of its own and work that is put off: setters store and mark, and once a frame the
// marked components commit their properties (parents first), measure themselves (children first) and update
// their display (parents first). A subclass calls its base's hook first.
class Component : public Node, public IStyleClient {
  KV_OBJECT(Component)
  KV_MEMBER(QString, id, setId)
  KV_MEMBER(Ref<Object>, document, setDocument)
  KV_MEMBER(QString, toolTip, setToolTip)

 public:
  Component();
  ~Component() override;

  virtual bool enabled() const { return enabled_; }
  virtual void setEnabled(bool enabled);  // false: presses and clicks end here undelivered, children's too
  virtual bool includeInLayout() const { return includeInLayout_; }
  virtual void setIncludeInLayout(bool include);
  bool initialized() const { return initialized_; }  // its first passes are done
  void setVisible(bool visible) override;            // plays the styles showEffect and hideEffect

  // --- marks, passes and their hooks ---
  void invalidateProperties() { mark(Properties); }
  void invalidateSize() { mark(Size); }
  void invalidateDisplay() { mark(Display); }
  void invalidateLayout();  // size and display
  void validateNow();       // all passes, for this component and everything below
  void callLater(std::function<void()> call) { sarvik::callLater(this, std::move(call)); }

 protected:
  virtual void createChildren() {}  // once, on the first time on the display
  virtual void commitProperties() {}
  virtual void measure() {}              // writes the measured sizes and minimums, unscaled
  virtual void updateDisplay(QSizeF) {}  // own, unscaled size
  virtual void validateDisplay();        // around the whole display pass of this component
  virtual void parentChanged(Component* parent);
  virtual void styleChanged(Name name);  // the empty name: all of them

 public:
  // --- sizes, in the parent's coordinates; NaN is unset ---
  void setX(double x) override;
  void setY(double y) override;
  void setWidth(double width) override;  // the explicit size
  void setHeight(double height) override;
  void setScaleX(double scale) override;
  void setScaleY(double scale) override;
  double explicitWidth() const { return explicitWidth_; }
  double explicitHeight() const { return explicitHeight_; }
  double percentWidth() const { return percentWidth_; }
  virtual void setPercentWidth(double percent);
  double percentHeight() const { return percentHeight_; }
  virtual void setPercentHeight(double percent);
  double measuredWidth() const { return measuredWidth_; }
  double measuredHeight() const { return measuredHeight_; }
  double measuredMinWidth() const { return measuredMinWidth_; }
  double measuredMinHeight() const { return measuredMinHeight_; }
  double minWidth() const { return std::isnan(minWidth_) ? measuredMinWidth_ : minWidth_; }
  double minHeight() const { return std::isnan(minHeight_) ? measuredMinHeight_ : minHeight_; }
  double maxWidth() const { return std::isnan(maxWidth_) ? 10000 : maxWidth_; }
  double maxHeight() const { return std::isnan(maxHeight_) ? 10000 : maxHeight_; }
  double explicitMinWidth() const { return minWidth_; }
  double explicitMinHeight() const { return minHeight_; }
  void setMinWidth(double width);
  void setMinHeight(double height);
  void setMaxWidth(double width);
  void setMaxHeight(double height);
  double preferredWidth() const;  // explicit, else measured, within minimum and maximum
  double preferredHeight() const;
  virtual double baselinePosition() const { return unset; }
  virtual void setActualSize(double width, double height);  // the parent's result; no explicit size
  virtual void move(double x, double y);

  // --- styles ---
  Value getStyle(Name name) const override;
  void setStyle(Name name, const Value& value) override;
  void clearStyle(Name name) override;
  Value styleName() const override { return styles_.styleName(); }
  void setStyleName(const Value& name) override;  // throws for one that takes its styles from this
  void setDocumentStyles(Ref<StyleDeclaration> styles) override;
  bool isOwnStyle(Name name) const { return styles_.isOwn(name); }
  void setDefaultStyle(Name name, const Value& value) { styles_.setDefault(name, value); }
  StyleChain& styles() { return styles_; }
  const StyleChain& styles() const { return styles_; }
  Component* styleParent() const { return styleParent_ ? styleParent_.get() : parent(); }
  void setStyleParent(Component* parent);
  virtual void notifyStyleChangeInChildren(Name name, bool recursive);

  // Moves what is in view by this way; false when it cannot. The wheel and dragging fingers ask from the
  // innermost component up.
  virtual bool scrollBy(QPointF) { return false; }

  // --- decoration: skins, scroll bars, title bars. Not laid out, scrolled or written. ---
  enum class Layer : uint8_t { Behind, Above };
  template <class T>
  T* addChrome(Ref<T> node, Layer layer = Layer::Above) {
    T* raw = node;
    insertChild(chromeList(layer), std::move(node), -1);
    return raw;
  }
  Node* addChromeAt(Ref<Node> node, int index, Layer layer = Layer::Above);  // also moves one that is there
  Node* chromeByName(const QString& name) const;                             // the lowest of that name
  int chromeIndex(const Node* node) const;                                   // in its layer; -1 for others
  void removeChrome(Node* node);
  // False for a node that would close a ring as child or decoration: it holds this or gives it styles.
  bool canHold(const Node& node) const;

  // --- keyboard focus ---
  virtual void setFocus();
  virtual void drawFocus(bool shown);  // a ring as wide as the style focusThickness
  virtual QRectF focusRect() const;
  virtual TextField* editedField() const { return nullptr; }  // what keys and input method write into
  KV_MEMBER(int, tabIndex, setTabIndex, -1)
  KV_MEMBER(bool, focusEnabled, setFocusEnabled, true)

 public:
  QString describe() const override;

 protected:
  const Children* childLists() const override { return &children_; }
  using NodeList = std::vector<Ref<Node>>;
  NodeList& chromeList(Layer layer) { return layer == Layer::Behind ? children_.behind : children_.above; }
  // At the end for -1. Takes it off its old parent first.
  void insertChild(NodeList& list, Ref<Node> node, int index);
  void requireHoldable(const Node* node) const;  // throws
  void takeChild(NodeList& list, int index);
  virtual void giveUp(Node* child);  // it is being added elsewhere
  void setMeasured(double width, double height, double minWidth = 0, double minHeight = 0);
  void raiseMeasured(double width, double height);  // what was measured is not enough

  Children children_;

 private:
  friend class Node;
  friend class Passes;
  friend class Stage;
  friend class StyleSheet;
  enum Mark : uint8_t { Properties, Size, Display };

  void mark(Mark mark);
  void entered();  // on the display, before its children
  void left();
  void prepare();
  void commitMarked();
  bool measureMarked();  // whether its parent must measure too
  void displayMarked();
  void resized(double width, double height);
  void parentMustLayOut();
  bool takesStylesFrom(const Node& other) const;  // true for itself
  void refuseStyleRing(const Component* giver) const;
  void restyleTree();
  void ownStyleChanged(Name name);
  void styleNameChanged(PropertyChangeEvent& event);

  StyleChain styles_;
  WeakRef<Component> styleParent_;  // only when it is not the parent
  double explicitWidth_ = unset, explicitHeight_ = unset;
  double percentWidth_ = unset, percentHeight_ = unset;
  double measuredWidth_ = 0, measuredHeight_ = 0, measuredMinWidth_ = 0, measuredMinHeight_ = 0;
  double minWidth_ = unset, minHeight_ = unset, maxWidth_ = unset, maxHeight_ = unset;
  uint32_t places_[3] = {};  // in the queues of the passes, one for each mark; 0: not queued
  uint8_t marks_ = 0;
  bool enabled_ = true;
  bool includeInLayout_ = true;
  bool prepared_ = false;  // createChildren() has run
  bool sized_ = false;
  bool initialized_ = false;
};

}  // namespace sarvik
