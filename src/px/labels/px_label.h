#pragma once

#include "core/timer.h"
#include "dashboard/contracts/iauto_size.h"
#include "dashboard/metadata/class_features.h"
#include "px/brushes/px_background_skin.h"
#include "px/labels/label_layout.h"
#include "px/widgets/picture_loader.h"
#include "px/widgets/px_widget.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// A text and a picture, aligned together; it can blink. Text that arrives while the label cannot be seen
// waits until it can, so that pages which nobody looks at cost no text layout.
class PxLabel : public PxWidget, public IAutoSize, public ImageAddress {
  KV_OBJECT(PxLabel)
  KV_MEMBER_THEN(QString, halign, setHalign, formatChanged, PxHAlign::HALIGN_CENTER)
  KV_MEMBER_THEN(QString, valign, setValign, invalidateLayout, PxVAlign::VALIGN_CENTER)
  KV_MEMBER_THEN(QString, textToIconAlign, setTextToIconAlign, invalidateLayout, LabelLayout::T2I_RIGHT)
  KV_MEMBER_THEN(double, textIconGap, setTextIconGap, invalidateLayout, 4)
  KV_MEMBER_THEN(bool, blink, setBlink, blinkChanged, false)
  KV_MEMBER_THEN(bool, backgroundBlinkEnabled, setBackgroundBlinkEnabled, blinkChanged, true)

 public:
  static DataBinder textBinder();  // for the registration: a point of any kind drives the text

  PxLabel();
  void registerSetters() override;

  // The waiting text, else the shown one. "&#xA;" is a line break, and empty lines are dropped. Writing none
  // only drops what waits, unless a binding does it. "textChanged" says that another text is shown,
  // "textWaits" that one will be.
  const QString& text() const { return pendingText_.isNull() ? appliedText_ : pendingText_; }
  void setText(const QString& text);
  const QString& image() const { return image_; }  // an ord or an address
  void setImage(const QString& address);
  PxBackgroundSkin* foreground() const { return foreground_; }  // its fill paints the text
  void setForeground(const Ref<PxBackgroundSkin>& brush);

  void setBackground(const Ref<Component>& skin) override;
  void setBorder(const Ref<Component>& skin) override;
  bool mouseChildren() const override { return false; }
  bool containsPoint(QPointF local) const override;
  void setEnabled(bool enabled) override;
  void setVisible(bool visible) override;
  Value getStyle(Name name) const override;  // "textAlign" follows `halign`

  void doAutoSize() override;
  bool resizeEnabled() const override { return true; }

 protected:
  void applyText(const QString& text);  // at once
  virtual void changeVisibleState(bool shown);
  bool blinkVisibleState() const { return blinkVisibleState_; }
  TextField& textField() const { return *textField_; }
  PictureLoader* imageComponent() const { return picture_; }  // none until there has been an image
  PictureLoader& makeImageComponent();                        // the one that is there, or a new one
  QSizeF pictureSize() const;                                 // 0 by 0 until it is loaded

  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;
  Name addressField() const override { return "image"_n; }
  QString ownHostText() const override { return QStringLiteral(""); }

 private:
  // px_label_text.cpp
  Component* obstacle(bool sizesCount);
  bool applyPendingText(bool sizesCount);
  void updatePendingText();
  void startRetrying();
  bool retry();

  // px_label_blinking.cpp
  void blinkChanged();
  void commitBlinking();
  void stopBlinking();
  void blinkTick();
  void handOverBlinking(Component* old, Component* skin);

  void formatChanged();
  void loadPicture();
  void pictureFailed();
  void prepareText();
  LabelLayout content();
  Container& frame();

  QString appliedText_;
  QString pendingText_;
  QString image_ = QStringLiteral("");
  Ref<TextField> textField_ = make<TextField>();
  Ref<PictureLoader> picture_;
  Ref<Container> frame_;  // cuts picture and text at the label's edges; made when one may reach beyond them
  Ref<PxBackgroundSkin> foreground_;
  Ref<Timer> blinkTimer_;
  WeakRef<Component> obstacle_;
  int pendingTextDelay_ = 0;
  bool wasCommitted_ = false;
  bool formatIsStale_ = true;
  bool imageChanged_ = false;
  bool blinkChanged_ = false;
  bool backgroundBlinks_ = true;  // as last committed
  bool blinkVisibleState_ = true;
};

}  // namespace sarvik
