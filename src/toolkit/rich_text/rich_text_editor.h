#pragma once

#include "toolkit/controls/containers/panel.h"
#include "toolkit/rich_text/formatting_bar.h"

namespace sarvik {

// A panel that is filled by a text area with rich text, over a formatting bar. "change" follows each edit.
class RichTextEditor : public Panel {
  KV_OBJECT(RichTextEditor)
  KV_MEMBER_THEN(bool, showControlBar, setShowControlBar, invalidateProperties, true)

 public:
  RichTextEditor();

  QString htmlText() const { return area_->htmlText(); }
  void setHtmlText(const QString& markup) { area_->setHtmlText(markup); }
  QString text() const { return area_->text(); }
  void setText(const QString& text) { setHtmlText(text.toHtmlEscaped()); }

  TextArea& textArea() const { return *area_; }
  FormattingBar* formattingBar() const { return bar_; }  // made when it is first shown

 protected:
  void commitProperties() override;
  void measure() override;
  void layoutChrome(QSizeF size) override;
  virtual void formattingBarCreated(FormattingBar&) {}

 private:
  bool hasBar() const { return bar_ && bar_->parent() == this; }
  bool wantsBar() const { return showControlBar_ && ownSize() != crampedSize_; }

  Ref<TextArea> area_;
  Ref<FormattingBar> bar_;
  QSizeF crampedSize_;  // at which the bar leaves no room for the text
};

}  // namespace sarvik
