#pragma once

#include "toolkit/container.h"
#include "toolkit/controls/containers/title_bar.h"

namespace sarvik {

class ControlBar;

// A container with a title above its content and, when a ControlBar is added to it, that bar below. Both are
// decoration: they do not scroll and are not among its children.
class Panel : public Container {
  KV_OBJECT(Panel)

 public:
  Panel();

  const QString& title() const { return title_; }
  virtual void setTitle(const QString& title);
  const Value& titleIcon() const { return titleIcon_; }
  void setTitleIcon(const Value& icon);
  // `layout`: "vertical", "horizontal", "absolute".
  const QString& arrangement() const { return arrangement_; }
  virtual void setArrangement(const QString& arrangement);

  TitleBar& titleBar() const { return *titleBar_; }
  TextField& titleTextField() const { return titleBar_->textField(); }
  double headerHeight() const { return headerHeight_; }  // as of the last measuring
  ControlBar* controlBar() const;                        // none without one

  Edges borderMetrics() const override;
  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;

 protected:
  void measure() override;
  void layoutChrome(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  Ref<TitleBar> titleBar_;
  QString title_ = QStringLiteral("");
  Value titleIcon_;
  double headerHeight_ = 0, footerHeight_ = 0;
  QString arrangement_ = QStringLiteral("vertical");
};

}  // namespace sarvik
