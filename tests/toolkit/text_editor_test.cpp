/*
 * Drives the editor of a text field with keys, pasted text, input method events and pointer
 * presses, then compares text, selection and caret. The fixture holds one editable, focused field:
 * write() turns a marked string into text and selection, press() feeds keys, and read() turns the
 * field's state back into a marked string. Most expectations can thus be read as pictures of the
 * field before and after.
 */
#include "toolkit/text/text_editor.h"

#include <gtest/gtest.h>

#include <QInputMethodEvent>

#include "platform/clipboard.h"
#include "toolkit/text/text_event.h"
#include "toolkit/text/text_field.h"

namespace sarvik {
namespace {

class TextEditorTest : public testing::Test {
 protected:
  TextEditorTest() {
    field->setEditable(true);
    field->setWidth(400);
    field->setHeight(100);
    // Counts edits made through the editor. Text set by code does not count, as a test below sets
    // some and still expects zero.
    field->addEventListener("change"_n, Listener(field, [this](Event&) { ++changes; }));
    editor.setFocus(true);
  }

  // "a[bc|]d": "bc" is selected and the caret stands behind it.
  void write(QString text) {
    // Both indices are taken with the marks still in the text, so the mark that stands later is
    // one too high. In "a[bc|d" the caret 4 becomes 3 and the anchor stays 1; in "ab|cd]" the
    // anchor 5 becomes 4 and the caret stays 2.
    int caret = int(text.indexOf('|')), anchor = int(text.indexOf('['));
    if (anchor < 0) anchor = int(text.indexOf(']'));
    if (anchor >= 0 && anchor < caret) --caret;
    if (anchor > caret) --anchor;
    field->setText(text.remove('|').remove('[').remove(']'));
    field->setSelection(anchor < 0 ? caret : anchor, caret);
  }
  QString read() const {
    QString text = field->text();
    const bool isSelected = field->selectionBegin() != field->selectionEnd();
    const bool caretIsLast = field->caret() == field->selectionEnd();
    // The mark at the end goes in first, since an insertion at the beginning would shift the end
    // index.
    if (isSelected) text.insert(field->selectionEnd(), caretIsLast ? "|" : "]");
    return text.insert(field->selectionBegin(), isSelected && caretIsLast ? "[" : "|");
  }
  // Names of keys with "^" for Ctrl and "+" for Shift before them; others are typed.
  void press(const QString& keys) {
    static const QHash<QString, int> codes{
        {"Left", KeyCode::Left},  {"Right", KeyCode::Right},    {"Home", KeyCode::Home},
        {"End", KeyCode::End},    {"Up", KeyCode::Up},          {"Down", KeyCode::Down},
        {"Del", KeyCode::Delete}, {"Back", KeyCode::Backspace}, {"Enter", KeyCode::Enter}};
    // Keys are parted by a single space. "^" must stand before "+", because the prefixes are taken
    // off in that order.
    for (QString key : keys.split(' ')) {
      KeyInput input;
      input.modifiers.control = key.startsWith('^');
      if (input.modifiers.control) key.remove(0, 1);
      input.modifiers.shift = key.startsWith('+');
      if (input.modifiers.shift) key.remove(0, 1);
      // A letter has the code of its capital, so "c" gives that of C. The fallback reads key[0]
      // for named keys too, hence no key may be empty.
      input.code = codes.value(key, key[0].toUpper().unicode());
      // Named keys and Ctrl combinations carry no text. "_" stands for a typed space, which would
      // otherwise part two keys.
      if (!codes.contains(key) && !input.modifiers.control) input.text = key == "_" ? " " : key;
      editor.key(input);
    }
  }

  ManualClock clock;
  Ref<TextField> field = make<TextField>();
  TextEditor& editor = field->editor();
  int changes = 0;
};

// The emoji is two UTF-16 units and the accented e two code points, yet one key passes or removes
// either as a whole. Undo goes by words: after "ab c" the first ^Z leaves "ab" and the second
// nothing. Up twice through the short line "x" comes back to column 4, so the column is remembered
// on the way.
TEST_F(TextEditorTest, KeysMoveSelectAndEdit) {
  const struct {
    const char* before;
    const char* keys;
    const char* after;
    bool multiline = false;
  } cases[] = {
      {"ab|", "c", "abc|"},
      {"a[bc|d", "x", "ax|d"},
      {"one two|", "^Left", "one |two"},
      {"one| two", "^Right", "one |two"},
      {"one |two", "^+Right x", "one x|"},
      {"one two|", "^Back", "one |"},
      {"|one two", "^Del", "|two"},
      {"a[bc|d", "Left", "a|bcd"},
      {"abcd|", "+Left +Left", "ab|cd]"},
      {"ab|cd", "Home x End y", "xabcdy|"},
      {"a\xF0\x9F\x98\x80|", "Back", "a|"},
      {"e\xCC\x81|x", "Left Del", "|x"},
      {"ab|cd", "Enter Up Down", "ab|cd"},
      {"ab|cd", "Enter", "ab\n|cd", true},
      {"long line\nx\nlong| line", "Up Up", "long| line\nx\nlong line", true},
      {"one\ntwo|", "Home ^+Home", "|one\n]two", true},
      {"|", "a b _ c ^Z", "ab|"},
      {"|", "a b _ c ^Z ^Z", "|"},
      {"|", "a b _ c ^Z ^Z ^Y", "ab|"},
      {"a[bc|]d", "^X ^V ^V", "abcbc|d"},
      {"a[bc|]d", "^X ^Z", "a[bc|d"},
  };
  for (const auto& expected : cases) {
    // All cases share one field, so the mode has to be set each time or the one of the case before
    // would remain.
    field->setMultiline(expected.multiline);
    write(QString::fromUtf8(expected.before));
    press(expected.keys);
    EXPECT_EQ(read().toStdString(), expected.after) << expected.before << " / " << expected.keys;
  }
}

// Typing, pasting and committing each ask with a "textInput" event, and preventing it keeps the
// text out without a "change". Deleting is not refused by this listener: Del takes the "1" and
// counts as the first change.
TEST_F(TextEditorTest, TextInputCanBeRefusedWhateverItsSource) {
  QString asked;
  field->addEventListener("textInput"_n, Listener(field, [&](Event& event) {
                            asked += static_cast<TextEvent&>(event).text();
                            event.preventDefault();
                          }));
  field->setText("12");
  press("a");
  setClipboardText("b");
  press("^V");
  editor.inputMethod(QInputMethodEvent("", {}));
  QInputMethodEvent commit;
  commit.setCommitString("c");
  editor.inputMethod(commit);
  EXPECT_EQ(asked, "abc");
  EXPECT_EQ(field->text(), "12");
  EXPECT_EQ(changes, 0);
  press("Del");
  EXPECT_EQ(field->text(), "2");
  EXPECT_EQ(changes, 1);
}

// The listener replaces the text after every edit, so ^Z finds nothing to take back: "AB" stays, c
// and Back cancel out, and d makes "ABD".
TEST_F(TextEditorTest, AListenerMayRewriteWhatWasTyped) {
  field->addEventListener("change"_n, Listener(field, [this](Event&) {
                            field->setText(field->text().toUpper());
                            // Puts the caret behind the new text so that the next key is appended.
                            field->setSelection(field->length(), field->length());
                          }));
  press("a b ^Z c Back d");
  EXPECT_EQ(read(), "ABD|");
}

// The last hyphen of the pattern is a literal one, while "0-9" is a range. From "-12a.345" the
// letter is dropped, and the limit of 5 then cuts "-12.345" to "-12.3". Text set by code passes
// both rules, and a field that is only selectable still obeys ^A.
TEST_F(TextEditorTest, OnlyAllowedCharactersEnter) {
  editor.setRestrict("0-9.-");
  editor.setMaxChars(5);
  EXPECT_FALSE(editor.insert("x"));
  EXPECT_TRUE(editor.insert("-12a.345"));
  EXPECT_EQ(field->text(), "-12.3");
  field->setText("by code: anything");
  EXPECT_EQ(field->text(), "by code: anything");
  field->setSelectable(true);
  field->setEditable(false);
  press("^A x Back");
  EXPECT_EQ(read(), "[by code: anything|");
}

TEST_F(TextEditorTest, APasswordIsNeitherShownNorCopied) {
  setClipboardText("before");
  field->setText("secret word");
  field->setDisplayAsPassword(true);
  press("^A ^C ^X");
  EXPECT_EQ(clipboardText(), "before");
  EXPECT_EQ(field->text(), "secret word");
  EXPECT_FALSE(editor.query(Qt::ImSurroundingText).toString().contains('s'));
  // The space in the password must not stop the caret, so ^Left goes from the end straight to 0.
  press("End ^Left");
  EXPECT_EQ(field->caret(), 0) << "words would give its parts away";
}

// While it is composed, "xyz" widens the line but belongs neither to the text nor to the
// positions: the caret is still reported at 2, and the far right is position 4.
TEST_F(TextEditorTest, AnInputMethodComposesAtTheCaret) {
  write("ab|cd");
  const double width = field->textWidth();
  editor.inputMethod(QInputMethodEvent("xyz", {{QInputMethodEvent::Cursor, 1, 1, {}}}));
  EXPECT_EQ(field->text(), "abcd");
  EXPECT_GT(field->textWidth(), width);
  EXPECT_EQ(editor.query(Qt::ImCursorPosition), 2);
  EXPECT_EQ(field->positionAt({399, 5}), 4);
  QInputMethodEvent commit;
  // Replaces one character beginning one before the caret, so "b" gives way to "XYZ". A single ^Z
  // takes back both the removal and the insertion.
  commit.setCommitString("XYZ", -1, 1);
  editor.inputMethod(commit);
  EXPECT_EQ(read(), "aXYZ|cd");
  EXPECT_EQ(editor.query(Qt::ImSurroundingText), "aXYZcd");
  press("^Z");
  EXPECT_EQ(field->text(), "abcd");
}

TEST_F(TextEditorTest, ThePointerPlacesTheCaretAndTakesWords) {
  field->setText("one two three");
  auto pointAt = [&](int position) { return field->caretRect(position).center(); };
  editor.press(pointAt(2));
  editor.drag(pointAt(6));
  EXPECT_EQ(read(), "on[e tw|o three");
  // Lets enough time pass that the next press counts as a first one. The presses after it follow
  // at once and take the word, then the whole line.
  clock.advance(1000);
  editor.press(pointAt(5));
  EXPECT_EQ(read(), "one t|wo three");
  editor.press(pointAt(5));
  EXPECT_EQ(read(), "one [two| three");
  editor.press(pointAt(5));
  EXPECT_EQ(read(), "[one two three|");
}

TEST_F(TextEditorTest, TheCaretStaysInView) {
  field->setWidth(50);
  write("a text that is much wider than its field|");
  press("End");
  EXPECT_GT(field->scrollPosition().x(), 0);
  EXPECT_LE(field->caretRect(field->caret()).right(), 50);
  press("Home");
  EXPECT_EQ(field->scrollPosition().x(), 0);
  field->setText("short");
  EXPECT_EQ(field->maxScrollPosition().x(), 0);
}

}  // namespace
}  // namespace sarvik
