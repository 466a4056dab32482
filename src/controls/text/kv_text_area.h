#pragma once

#include "toolkit/controls/text/text_area.h"

namespace sarvik {

// The text area of dashboards, for plain or for rich text. While it cannot be seen, a text that would replace
// another one waits; it reads back all the same.
class KvTextArea : public TextArea {
  KV_OBJECT(KvTextArea)
  KV_MEMBER_THEN(bool, useHtmlText, setUseHtmlText, modeChanged, false)

 public:
  KvTextArea();

  QString text() const override;  // "" with useHtmlText
  void setText(const QString& text) override;
  QString htmlText() const override;  // "" without useHtmlText
  void setHtmlText(const QString& markup) override;
  void setVisible(bool visible) override;

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  Edges insets() const override { return TextArea::insets() + Edges{.top = shift_}; }

 private:
  void modeChanged();
  bool canBeSeen() const;
  void showOrWait();
  bool showPending();  // whether nothing waits any more
  void resized() { showPending(); }

  std::optional<QString> pendingText_, pendingMarkup_;
  double shift_ = 0;
};

}  // namespace sarvik
