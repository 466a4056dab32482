#pragma once

#include <QVariant>

#include "core/clock.h"
#include "platform/input.h"
#include "toolkit/text/edit_history.h"

class QInputMethodEvent;

namespace sarvik {

class TextField;

// What a user does to a text field. It takes plain calls with points in the field's coordinates, so it works
// the same in scaled and turned canvases. The field sends "textInput" before characters enter it, "change"
// after each edit by the user, and "enter".
class TextEditor {
 public:
  explicit TextEditor(TextField& field) : field_(field) {}

  int maxChars() const { return maxChars_; }  // 0: no limit
  void setMaxChars(int count) { maxChars_ = count; }
  // The characters that may be typed, also as ranges such as "0-9"; empty: all.
  const QString& restrict() const { return restrict_; }
  void setRestrict(const QString& characters) { restrict_ = characters; }

  bool hasFocus() const { return hasFocus_; }
  void setFocus(bool focused);
  bool showsCaret() const;

  bool key(const KeyInput& input);                 // whether it had a use for the key
  bool insert(const QString& text);                // in place of the selection; false when nothing entered
  void press(QPointF point, bool extend = false);  // the second one soon after takes a word, the third all
  void drag(QPointF point);

  void copy() const;  // never what a password field hides
  void cut();
  void paste();
  void selectAll();
  void undo();
  void redo();

  void inputMethod(const QInputMethodEvent& event);
  QVariant query(Qt::InputMethodQuery query) const;  // rectangles in the field's coordinates

 private:
  friend class TextField;
  enum class Unit : uint8_t { Character, Word, Line, Text };

  bool navigate(const KeyInput& input);
  bool command(const KeyInput& input);
  bool erase(bool forward, bool word);
  void moveTo(int position, bool extend);
  bool moveLines(int count, bool extend);
  int linesInView() const;
  int stepped(int position, bool forward, Unit unit) const;
  std::pair<int, int> wordAt(int position) const;
  std::pair<int, int> paragraph() const;  // around the caret
  Qt::InputMethodHints hints() const;
  QString admitted(const QString& text) const;
  bool mayEnter(QChar character) const;
  void edit(int begin, int end, const QString& text);
  void changed();
  void wakeCaret();
  void blink();

  TextField& field_;
  QString restrict_;
  int maxChars_ = 0;
  EditHistory history_;
  double column_ = 0;  // where moves up and down want to go
  bool keepsColumn_ = false;
  QPointF pressedAt_;
  double pressTime_ = 0;
  int presses_ = 0;
  bool hasFocus_ = false;
  bool caretIsLit_ = false;
  int blinks_ = 0;
  PendingCall nextBlink_;
};

}  // namespace sarvik
