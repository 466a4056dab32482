#pragma once

#include "toolkit/component.h"

namespace sarvik {

// What a control opens beside itself. It is as large as the control is on the screen, and is dismissed by a
// press elsewhere, by scrolling there and when the control is hidden or leaves the display.
class DropDown {
 public:
  DropDown(Component& host, std::function<void()> dismiss) : host_(host), dismiss_(std::move(dismiss)) {}
  DropDown(const DropDown&) = delete;
  ~DropDown() { hide(); }

  double scale() const;
  // `prepare` runs when the content is on the display and has its styles, before it is placed.
  void show(Ref<Component> content, const std::function<void()>& prepare = {});
  void hide();
  Component* content() const { return content_; }  // none while hidden

 private:
  Component& host_;
  std::function<void()> dismiss_;
  Ref<Component> content_;
  Ref<Object> listening_;  // the receiver of what dismisses it
};

}  // namespace sarvik
