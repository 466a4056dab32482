#pragma once

#include "toolkit/controls/styled_node.h"
#include "toolkit/effects/steps.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// How much of something is done, or, indeterminate, that something goes on. The text of `label` stands above
// the track.
class ProgressBar : public Component {
  KV_OBJECT(ProgressBar)
  KV_MEMBER(QString, mode, setMode, "manual")

 public:
  ProgressBar();

  const QString& label() const { return label_; }
  void setLabel(const QString& label);
  bool indeterminate() const { return indeterminate_; }
  void setIndeterminate(bool indeterminate);
  double value() const { return value_; }
  double maximum() const { return maximum_; }
  void setProgress(double value, double total);

  Node* track() const { return track_.node(); }  // none before it is drawn

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  double trackHeight() const { return number("trackHeight"_n, track_.preferredSize().height()); }
  double labelHeight() const;
  void drawBar();

  StyledNode track_{Layer::Behind};
  Shape* bar_;
  Ref<TextField> textField_;
  Steps steps_;
  QString label_ = QStringLiteral("");
  double value_ = 0, maximum_ = 0;
  double phase_ = 0;  // of the moving piece, 0 to 1
  bool indeterminate_ = false;
};

}  // namespace sarvik
