#pragma once

#include "toolkit/controls/text/label.h"
#include "toolkit/sliders/slider.h"

namespace sarvik {

// A caption and a slider that choose a page, a hundred units a page. A vertical one runs downward from 0,
// under a caption that reads upward. It is shown while there is more than one page.
class PageStrip : public Component {
 public:
  struct Pages {
    std::function<QString(int page)> textOf;
    std::function<void(int page)> choose;
  };

  PageStrip(RuleDirection direction, Object& owner, Pages pages);

  Slider& slider() const { return *slider_; }
  Label& caption() const { return *caption_; }
  void show(int page, int count, const QString& text);

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  Ref<Slider> slider_ = make<Slider>();
  Ref<Label> caption_ = make<Label>();
  const bool isVertical_;
};

}  // namespace sarvik
