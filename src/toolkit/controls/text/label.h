#pragma once

#include "toolkit/component.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// One line of text in its styles. What does not fit is cut with "..." and stands whole in the tooltip.
class Label : public Component {
  KV_OBJECT(Label)

 public:
  Label();

  virtual QString text() const { return text_; }
  virtual void setText(const QString& text);
  const QString& htmlText() const { return htmlText_; }  // "" while plain text is shown
  void setHtmlText(const QString& markup);
  bool toolTipIsText() const { return toolTipIsText_ && toolTip() == text_; }  // nobody gave it one
  bool truncateToFit() const { return truncateToFit_; }
  void setTruncateToFit(bool truncate);
  bool selectable() const { return textField_->selectable(); }
  void setSelectable(bool selectable);

  TextField& textField() const { return *textField_; }
  TextField* editedField() const override { return selectable() ? textField_.get() : nullptr; }
  double baselinePosition() const override;

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;
  virtual void contentChanged();
  virtual QSizeF measureText();  // without margin and paddings

 private:
  const TextFormat& format();
  void showWholeTextAsToolTip(bool isCut);

  Ref<TextField> textField_;
  QString text_ = QStringLiteral("");
  QString htmlText_ = QStringLiteral("");
  bool truncateToFit_ = true;
  bool formatIsStale_ = true;
  bool toolTipIsText_ = false;
};

}  // namespace sarvik
