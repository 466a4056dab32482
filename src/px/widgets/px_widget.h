#pragma once

#include "px/ipx_component.h"
#include "px/px_enumerations.h"
#include "toolkit/container.h"

namespace sarvik {

// The base of the widgets and panes of station graphics, of the root canvas and of groups: a container with a
// background and a border under its content, a place in percent of its parent, and a hyperlink.
class PxWidget : public Container, public IPxComponent {
  KV_OBJECT(PxWidget)
  // While false, a new skin of that layer waits and the one in place stays as it is.
  KV_MEMBER_THEN(bool, backgroundEnabled, setBackgroundEnabled, invalidateDisplay, true)
  KV_MEMBER_THEN(bool, borderEnabled, setBorderEnabled, invalidateDisplay, true)
  KV_MEMBER_THEN(Ref<List>, ordValueListeners, setOrdValueListeners, listenersChanged)

 public:
  static constexpr QLatin1String BACKGROUND_SKIN_NAME{"pxBackgroundSkin"};
  static constexpr QLatin1String BORDER_SKIN_NAME{"pxBorderSkin"};

  PxWidget();
  void registerSetters() override;

  Component* background() const;  // without one it adopts a child of the skin's name
  virtual void setBackground(const Ref<Component>& skin);
  Component* border() const { return border_.skin; }
  virtual void setBorder(const Ref<Component>& skin);

  // Setting x or y ends the following of the matching percentage.
  double percentX() const { return percentX_; }
  void setPercentX(double percent);
  double percentY() const { return percentY_; }
  void setPercentY(double percent);
  void setX(double x) override;
  void setY(double y) override;

  // Any text, also the empty one, makes it a link: a click asks the document's stage to show that ord.
  const QString& clickOrd() const { return clickOrd_; }
  void setClickOrd(const QString& ord);

 protected:
  // Where the content goes: inside the border that the style "pxBorderSkin" holds.
  virtual QRectF calculateClientRect(const QRectF& rect) const;
  QRectF clientRect() const { return calculateClientRect({QPointF(), ownSize()}); }
  void measureAround(const Component& content);  // so that it fills that rectangle
  static void place(Component& part, const QRectF& rect);
  // Where background and border go.
  virtual QRectF calculateBorderRect(const QRectF& rect) const { return rect; }

  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  void parentChanged(Component* parent) override;
  void createBorder() override {}

 private:
  struct SkinLayer {
    Ref<Component> skin;
    bool changed = false;
  };

  Node* skinNamed(QLatin1String name) const;
  void setSkin(SkinLayer& layer, const Ref<Component>& skin, Name property);
  void installSkin(SkinLayer& layer, QLatin1String name, int index);
  void placeSkin(Component& skin, const QRectF& rect, int contentIndex);
  void followParent();
  void applyPercentages();
  void followLink();
  void listenersChanged();

  mutable SkinLayer background_;
  SkinLayer border_;
  QString clickOrd_;
  WeakRef<Component> lastParent_;
  double percentX_ = unset, percentY_ = unset;
  bool layoutInProgress_ = false;
  bool listenersChanged_ = false;
};

}  // namespace sarvik
