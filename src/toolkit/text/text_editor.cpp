/*
 * Turns keys, pointer presses, clipboard commands and input method events into selection moves and
 * changes of a field's text. What enters passes insert(), which filters it and lets listeners
 * refuse it, then edit(), which records the change before the field replaces its text; undo() and
 * redo() replay these records. Caret moves by key or pointer go through moveTo(), which also ends
 * the word that typing would extend in the history.
 */
#include "toolkit/text/text_editor.h"

#include <QInputMethodEvent>
#include <QTextBoundaryFinder>

#include "platform/clipboard.h"
#include "toolkit/lengths.h"
#include "toolkit/text/text_event.h"
#include "toolkit/text/text_field.h"
#include "toolkit/text/text_layout.h"

namespace sarvik {

// --- focus and caret ---

void TextEditor::setFocus(bool focused) {
  if (hasFocus_ == focused) return;
  if (!focused) {
    // Text still being composed is entered as if typed, not lost with the focus. It is copied
    // first because the next line empties it.
    const QString composed = field_.composition_;
    field_.setComposition({}, 0);
    insert(composed);
  }
  // Set after insert(), which wakes the caret as still focused; the wakeCaret() below then cancels
  // that blinking and starts none.
  hasFocus_ = focused;
  wakeCaret();
  field_.damage();
}

bool TextEditor::showsCaret() const {
  return hasFocus_ && caretIsLit_ && field_.editable();
}

// The caret blinks for a while after the last key and then stays lit, so that a window left alone sleeps.
void TextEditor::wakeCaret() {
  nextBlink_.cancel();
  caretIsLit_ = true;
  blinks_ = 0;
  if (hasFocus_ && field_.editable() && field_.stage()) blink();
}

void TextEditor::blink() {
  constexpr int lastBlink = 20;
  constexpr double timeBetween = 500;
  nextBlink_ = after(timeBetween, &field_, [this] {
    caretIsLit_ = !caretIsLit_;
    field_.damage();
    // Twenty toggles from a lit caret end with a lit one; an odd limit would leave it dark.
    if (++blinks_ < lastBlink) blink();
  });
}

// --- keys ---

bool TextEditor::key(const KeyInput& input) {
  // The result tells whether the key was used up. A field that is selectable but not editable
  // still navigates and copies.
  if (!input.pressed || !(field_.selectable() || field_.editable())) return false;
  if (navigate(input)) return true;
  const auto [control, alt, shift] = input.modifiers;
  if (control && !alt) return command(input);
  if (!field_.editable()) return false;
  switch (input.code) {
    case KeyCode::Backspace:
    case KeyCode::Delete:
      return erase(input.code == KeyCode::Delete, false);
    case KeyCode::Enter:
      if (field_.multiline()) return insert(QStringLiteral("\n"));
      field_.dispatch("enter"_n);
      return false;  // it may press the default button, too
    case KeyCode::Tab:
      return false;
    default:
      if (alt || input.text.isEmpty() || input.text[0].category() == QChar::Other_Control) return false;
      // Used up even if insert() admits nothing, unlike a refused newline above.
      insert(input.text);
      return true;
  }
}

bool TextEditor::command(const KeyInput& input) {
  const bool shift = input.modifiers.shift;
  // Known letters count as used up even when they do nothing, such as cutting in a field that is
  // not editable.
  switch (input.code) {
    case 'A':
      selectAll();
      return true;
    case 'C':
      copy();
      return true;
    case 'X':
      cut();
      return true;
    case 'V':
      paste();
      return true;
    case 'Y':
      redo();
      return true;
    case 'Z':
      if (shift)
        redo();
      else
        undo();
      return true;
    case KeyCode::Backspace:
    case KeyCode::Delete:
      return erase(input.code == KeyCode::Delete, true);
    default:
      return false;
  }
}

bool TextEditor::navigate(const KeyInput& input) {
  const auto [control, alt, shift] = input.modifiers;
  if (alt) return false;
  const int caret = field_.caret();
  switch (input.code) {
    case KeyCode::Left:
    case KeyCode::Right: {
      // In a right-to-left text the two keys swap: Left goes forward.
      const bool forward = (input.code == KeyCode::Right) != field_.text().isRightToLeft();
      // A bare arrow key drops the selection at its edge without a step: with 2 to 5 selected,
      // forward gives 5 and back gives 2.
      if (!shift && !control && field_.selectionBegin() != field_.selectionEnd()) {
        moveTo(forward ? field_.selectionEnd() : field_.selectionBegin(), false);
        return true;
      }
      moveTo(stepped(caret, forward, control ? Unit::Word : Unit::Character), shift);
      return true;
    }
    case KeyCode::Home:
    case KeyCode::End:
      moveTo(stepped(caret, input.code == KeyCode::End, control ? Unit::Text : Unit::Line), shift);
      return true;
    case KeyCode::Up:
      return moveLines(-1, shift);
    case KeyCode::Down:
      return moveLines(1, shift);
    case KeyCode::PageUp:
      return moveLines(-linesInView(), shift);
    case KeyCode::PageDown:
      return moveLines(linesInView(), shift);
    default:
      return false;
  }
}

int TextEditor::stepped(int position, bool forward, Unit unit) const {
  const QString& text = field_.text();
  if (unit == Unit::Line) {
    const TextLayout& layout = field_.layout();
    const int line = layout.lineAt(position);
    return forward ? layout.lineEnd(line) : layout.lineStart(line);
  }
  // Steps by word would give away where the words of a password begin, so they go to the text's
  // end or start.
  if (unit == Unit::Text || (unit == Unit::Word && field_.displayAsPassword()))
    return forward ? int(text.size()) : 0;
  QTextBoundaryFinder finder(unit == Unit::Word ? QTextBoundaryFinder::Word : QTextBoundaryFinder::Grapheme,
                             text);
  finder.setPosition(position);
  // Characters take one turn, so a surrogate pair or combined letter is never split. Words go on
  // until a boundary where one starts: in "ab cd" from 0, the boundary at 2 only ends a word, so
  // the result is 3.
  do {
    const int next = int(forward ? finder.toNextBoundary() : finder.toPreviousBoundary());
    if (next < 0) return forward ? int(text.size()) : 0;
  } while (unit == Unit::Word && !finder.boundaryReasons().testFlag(QTextBoundaryFinder::StartOfItem));
  return int(finder.position());
}

void TextEditor::moveTo(int position, bool extend) {
  history_.endWord();
  // Any move forgets the column; moveLines() sets the flag again after its own call.
  keepsColumn_ = false;
  field_.setSelection(extend ? field_.anchor_ : position, position);
  field_.scrollToCaret();
  wakeCaret();
}

int TextEditor::linesInView() const {
  const double line = field_.caretRect(field_.caret()).height() + field_.format().leading;
  // At least one line, so that paging moves even in a very low field; the inner limit keeps the
  // divisor from being zero.
  return std::max(1, int(lengthOrZero(field_.room().height() / std::max(1.0, line))));
}

bool TextEditor::moveLines(int count, bool extend) {
  if (!field_.multiline()) return false;
  const TextLayout& layout = field_.layout();
  const QRectF caret = layout.caretRect(field_.caret());
  // The column of the first vertical move is kept for those that follow: from x = 80 through a
  // short line, the caret comes back to 80 on the next long one.
  if (!keepsColumn_) column_ = caret.left();
  const double column = column_;
  const int line = layout.lineAt(field_.caret()) + count;
  // Beyond the first or last line the caret goes to the text's start or end.
  const int position = line < 0                     ? 0
                       : line >= layout.lineCount() ? field_.length()
                                                    : layout.positionInLine(line, column);
  moveTo(position, extend);
  keepsColumn_ = true;
  return true;
}

// --- pointer ---

void TextEditor::press(QPointF point, bool extend) {
  constexpr double repeatTime = 400, sameSpot = 5;
  const double now = monotonicTime();
  // Time and distance count from the previous press, not the first, so a series goes on as long as
  // each press follows closely. The second selects a word, the third and later ones everything.
  const bool repeats = now - pressTime_ < repeatTime && (point - pressedAt_).manhattanLength() < sameSpot;
  presses_ = repeats ? presses_ + 1 : 1;
  pressTime_ = now;
  pressedAt_ = point;
  const int position = field_.positionAt(point);
  if (presses_ == 1) return moveTo(position, extend);
  if (presses_ > 2) return selectAll();
  const auto [begin, end] = wordAt(position);
  // The first move sets the anchor, the second extends to the word's end.
  moveTo(begin, false);
  moveTo(end, true);
}

void TextEditor::drag(QPointF point) {
  // After a double or triple press the selection stays as it is while the pointer moves.
  if (presses_ == 1) moveTo(field_.positionAt(point), true);
}

std::pair<int, int> TextEditor::wordAt(int position) const {
  if (field_.displayAsPassword()) return {0, field_.length()};
  QTextBoundaryFinder finder(QTextBoundaryFinder::Word, field_.text());
  finder.setPosition(position);
  // Inside a word this goes back to its begin; on a boundary it takes what starts there, and at
  // the text's end what lies before. In "ab cd", 4 and 5 both give 3 to 5.
  const int begin =
      finder.isAtBoundary() && position < field_.length() ? position : int(finder.toPreviousBoundary());
  finder.setPosition(begin);
  const int end = int(finder.toNextBoundary());
  return {std::max(0, begin), end < 0 ? field_.length() : end};
}

// --- clipboard ---

void TextEditor::copy() const {
  const int begin = field_.selectionBegin(), end = field_.selectionEnd();
  if (begin < end && !field_.displayAsPassword()) setClipboardText(field_.text().mid(begin, end - begin));
}

void TextEditor::cut() {
  // Refused as a whole for a password: copy() would do nothing, and the text would be deleted
  // without reaching the clipboard.
  if (field_.displayAsPassword() || !field_.editable()) return;
  copy();
  if (field_.anchor_ != field_.caret_) edit(field_.selectionBegin(), field_.selectionEnd(), {});
}

void TextEditor::paste() {
  insert(clipboardText());
}

void TextEditor::selectAll() {
  moveTo(0, false);
  moveTo(field_.length(), true);
}

// --- changes ---

bool TextEditor::mayEnter(QChar character) const {
  // Control characters are decided here, whatever restrict_ says.
  if (character < QLatin1Char(' '))
    return field_.multiline() && (character == QLatin1Char('\n') || character == QLatin1Char('\t'));
  if (restrict_.isEmpty()) return true;
  for (int i = 0; i < restrict_.size(); ++i) {
    // A hyphen makes a range only with a character on both sides: "0-9-" admits digits and the
    // hyphen.
    const bool isRange = i + 2 < restrict_.size() && restrict_[i + 1] == QLatin1Char('-');
    const QChar last = restrict_[isRange ? i + 2 : i];
    if (character >= restrict_[i] && character <= last) return true;
    // With the loop's own step this passes all three characters of the range.
    if (isRange) i += 2;
  }
  return false;
}

// What of a text may enter the field.
QString TextEditor::admitted(const QString& text) const {
  QString result;
  for (QChar character : text)
    if (mayEnter(character)) result += character;
  if (maxChars_ <= 0) return result;
  // The selection is about to be replaced, so it counts as room: a limit of 10 with 8 characters,
  // 3 of them selected, leaves 5. Filtering came first, so refused characters use none of it.
  const int room = maxChars_ - field_.length() + field_.selectionEnd() - field_.selectionBegin();
  result.truncate(std::max(0, room));
  // The cut may have split a surrogate pair; its lone first half is dropped.
  if (!result.isEmpty() && result.back().isHighSurrogate()) result.chop(1);
  return result;
}

bool TextEditor::insert(const QString& text) {
  const QString entering = field_.editable() ? admitted(text) : QString();
  if (entering.isEmpty()) return false;
  // A listener may let go of the field, which is still needed below.
  const Ref<TextField> kept = &field_;
  if (field_.willTrigger("textInput"_n) && !field_.dispatchEvent(*make<TextEvent>("textInput"_n, entering)))
    return false;
  // The selection is read after the event, so a listener's change to it takes effect.
  edit(field_.selectionBegin(), field_.selectionEnd(), entering);
  return true;
}

bool TextEditor::erase(bool forward, bool word) {
  if (!field_.editable()) return false;
  int begin = field_.selectionBegin(), end = field_.selectionEnd();
  // Without a selection one side is moved: at 5, Backspace takes 4 to 5 and Delete 5 to 6 for
  // single units. At the text's edge the range stays empty and nothing is recorded.
  if (begin == end) (forward ? end : begin) = stepped(begin, forward, word ? Unit::Word : Unit::Character);
  if (begin < end) edit(begin, end, {});
  return true;
}

void TextEditor::edit(int begin, int end, const QString& text) {
  const Ref<TextField> kept = &field_;
  // Must come before replace(), while the removed text and the old selection can still be read.
  history_.add({begin, field_.text().mid(begin, end - begin), text, field_.anchor_, field_.caret_});
  field_.replace(begin, end, text);
  changed();
}

void TextEditor::changed() {
  keepsColumn_ = false;
  field_.scrollToCaret();
  wakeCaret();
  // Sent last, so listeners find the text, scroll position and caret up to date.
  field_.dispatch("change"_n);
}

void TextEditor::undo() {
  if (!history_.canUndo() || !field_.editable()) return;
  const Ref<TextField> kept = &field_;
  const EditHistory::Change change = history_.undo();
  // Without this, a letter typed next could join an earlier change, or look for a last one in a
  // list that add() has just emptied.
  history_.endWord();
  // What was inserted is the range to replace: "abc" put in place of "x" at 2 is undone by turning
  // 2 to 5 back into "x".
  field_.replace(change.position, change.position + int(change.inserted.size()), change.removed);
  field_.setSelection(change.anchor, change.caret);
  changed();
}

void TextEditor::redo() {
  if (!history_.canRedo() || !field_.editable()) return;
  const Ref<TextField> kept = &field_;
  const EditHistory::Change change = history_.redo();
  history_.endWord();
  // The reverse of undo(): the range has the length of the removed text, as that is what stands
  // there now.
  field_.replace(change.position, change.position + int(change.removed.size()), change.inserted);
  changed();
}

// --- input method ---

void TextEditor::inputMethod(const QInputMethodEvent& event) {
  if (!field_.editable()) return;
  const Ref<TextField> kept = &field_;
  // Each event describes the whole composition anew, so the former one goes first.
  field_.setComposition({}, 0);
  if (event.replacementLength() > 0) {
    // The range counts from the caret: at 8, start -3 and length 3 select 5 to 8, which the
    // committed text then replaces. Without such text the range is erased here.
    const int begin = std::clamp(field_.caret() + event.replacementStart(), 0, field_.length());
    field_.setSelection(begin, std::min(begin + event.replacementLength(), field_.length()));
    if (event.commitString().isEmpty()) erase(false, false);
  }
  insert(event.commitString());
  const QString& composition = event.preeditString();
  int caret = int(composition.size());
  for (const QInputMethodEvent::Attribute& attribute : event.attributes()) {
    if (attribute.type == QInputMethodEvent::Cursor) caret = attribute.start;
    if (attribute.type == QInputMethodEvent::Selection) {
      // The input method counts from the paragraph's begin, as in query(); the field counts from
      // the text's.
      const int start = attribute.start + paragraph().first;
      field_.setSelection(start, start + attribute.length);
    }
  }
  if (composition.isEmpty()) return;
  // The composition takes the place of a selection, which is deleted as a change of its own.
  if (field_.anchor_ != field_.caret_) erase(false, false);
  field_.setComposition(composition, caret);
  field_.scrollToCaret();
  wakeCaret();
}

std::pair<int, int> TextEditor::paragraph() const {
  const QString& text = field_.text();
  const int caret = field_.caret();
  // At 0 the search would start from -1, which Qt takes as the last character. No newline found
  // gives -1, hence begin 0.
  const int begin = caret == 0 ? 0 : int(text.lastIndexOf(QLatin1Char('\n'), caret - 1)) + 1;
  const int end = int(text.indexOf(QLatin1Char('\n'), caret));
  return {begin, end < 0 ? field_.length() : end};
}

// The surrounding text is the caret's paragraph; positions count from its begin.
QVariant TextEditor::query(Qt::InputMethodQuery query) const {
  const auto [begin, end] = paragraph();
  const auto within = [begin = begin, end = end](int position) {
    // Positions outside the paragraph move to its nearest edge: for 10 to 20, 13 gives 3 and 25
    // gives 10.
    return std::clamp(position, begin, end) - begin;
  };
  // One dot for each character hides a password and keeps the positions valid.
  const QString text = field_.displayAsPassword() ? QString(end - begin, QChar(0x25CF))
                                                  : field_.text().mid(begin, end - begin);
  switch (query) {
    case Qt::ImEnabled:
      return field_.editable();
    case Qt::ImCursorRectangle:
      return field_.caretRect(field_.caret());
    case Qt::ImAnchorRectangle:
      return field_.caretRect(field_.anchor_);
    case Qt::ImCursorPosition:
      return within(field_.caret());
    case Qt::ImAnchorPosition:
      return within(field_.anchor_);
    case Qt::ImSurroundingText:
      return text;
    case Qt::ImTextBeforeCursor:
      return text.left(within(field_.caret()));
    case Qt::ImTextAfterCursor:
      return text.mid(within(field_.caret()));
    case Qt::ImCurrentSelection:
      return text.mid(within(field_.selectionBegin()),
                      within(field_.selectionEnd()) - within(field_.selectionBegin()));
    case Qt::ImMaximumTextLength:
      // Without a limit the answer is an invalid variant, not 0.
      return maxChars_ > 0 ? QVariant(maxChars_) : QVariant();
    case Qt::ImHints:
      return int(hints());
    default:
      return {};
  }
}

Qt::InputMethodHints TextEditor::hints() const {
  Qt::InputMethodHints hints = field_.multiline() ? Qt::ImhMultiLine : Qt::ImhNone;
  // Asks the input method to hide the password and neither predict nor capitalise it.
  if (field_.displayAsPassword())
    hints |= Qt::ImhHiddenText | Qt::ImhSensitiveData | Qt::ImhNoPredictiveText | Qt::ImhNoAutoUppercase;
  return hints;
}

}  // namespace sarvik
