#pragma once

#include "core/event.h"

namespace sarvik {

// "textInput": these characters are about to enter a field, whatever their source (a key, an input method,
// the clipboard); preventing the default keeps them out. "link": the address of a link was chosen.
class TextEvent : public Event {
  KV_OBJECT(TextEvent)

 public:
  TextEvent() = default;
  TextEvent(Name type, const QString& text) : Event(type, true, true), text_(text) {}

  const QString& text() const { return text_; }
  Ref<Event> clone() const override { return make<TextEvent>(type(), text_); }

 private:
  QString text_;
};

}  // namespace sarvik
