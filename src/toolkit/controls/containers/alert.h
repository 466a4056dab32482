#pragma once

#include <functional>

#include "toolkit/controls/containers/title_window.h"

namespace sarvik {

class Button;
class KeyboardEvent;

// A question or message that has to be answered before anything else. Asking never blocks: the answer arrives
// later. Closing the window and the Escape key count as Cancel.
class Alert : public TitleWindow {
  KV_OBJECT(Alert)

 public:
  enum class Answer : uint8_t { Ok, Cancel, Yes, No };
  struct Choice {
    Answer answer = Answer::Ok;
    QString caption = {};  // the usual one without
  };
  struct Question {
    QString text;
    QString title = {};
    std::vector<Choice> choices = {{}};
    Answer standard = Answer::Ok;  // what Enter answers
    Value icon = {};               // 32 pixels
    double buttonWidth = 80;
  };

  static Alert* show(const Question& question, std::function<void(Answer)> answered = {},
                     Component* parent = nullptr);
  void answer(Answer answer);

 private:
  void fill(const Question& question);
  void keyPressed(KeyboardEvent& event);

  std::function<void(Answer)> answered_;
  Ref<Button> standard_;
  WeakRef<Component> previousDefault_;
  WeakRef<Component> previousFocus_;
};

}  // namespace sarvik
