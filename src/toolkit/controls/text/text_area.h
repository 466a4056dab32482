#pragma once

#include "toolkit/controls/scrolling/scroll_bars.h"
#include "toolkit/controls/text/text_control.h"

namespace sarvik {

// Several lines to read or to type into, scrolled when they need more room.
class TextArea : public TextControl {
  KV_OBJECT(TextArea)
  KV_MEMBER_THEN(QString, horizontalScrollPolicy, setHorizontalScrollPolicy, invalidateDisplay, "auto")
  KV_MEMBER_THEN(QString, verticalScrollPolicy, setVerticalScrollPolicy, invalidateDisplay, "auto")

 public:
  TextArea();

  virtual QString htmlText() const { return textField().htmlText(); }  // "" while plain text is shown
  virtual void setHtmlText(const QString& markup);
  bool wordWrap() const { return textField().wordWrap(); }
  void setWordWrap(bool wrap);
  int numLines() const { return numLines_; }  // as of the last layout
  double verticalScrollPosition() const { return textField().scrollPosition().y(); }
  void setVerticalScrollPosition(double position);
  double maxVerticalScrollPosition() const { return textField().maxScrollPosition().y(); }
  bool scrollBy(QPointF distance) override;

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void textChanged() override;
  Edges insets() const override { return TextControl::insets() + scrollBars_.metrics(); }

 private:
  ScrollBars scrollBars_{*this};
  QString announcedMarkup_ = QStringLiteral("");
  int numLines_ = 0;
};

}  // namespace sarvik
