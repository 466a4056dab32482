/*
 * Checks rich text from markup to screen and back: reading and writing it, editing it through the
 * formatting bar, and two skinned text controls built on the same base. Looks are kept as runs
 * beside the plain text, so positions in the editing test count characters of the text and not of
 * the markup.
 */
#include "../stage_test.h"
#include "toolkit/rich_text/rich_text_editor.h"
#include "toolkit/skinned/b_text_area.h"
#include "toolkit/skinned/b_text_input.h"

namespace sarvik {
namespace {

using RichTexts = StageTest;

TEST_F(RichTexts, AreReadAsDocumentsStoreThemAndWrittenBack) {
  const std::pair<const char*, const char*> cases[] = {
      {R"(<TEXTFORMAT LEADING="2"><P ALIGN="RIGHT"><FONT SIZE="20" LETTERSPACING="1">a<B>b</B></FONT></P>)"
       R"(</TEXTFORMAT><P></P> <P>c &lt; d</P>)",
       "ab\n\nc < d"},
      {R"(<LI>one</LI><LI><A HREF="http://a/?b&amp;c">two</A></LI><P></P>)", "\u2022 one\n\u2022 two\n"},
      {R"(1 < 2<img src="x"/><span>!</span>)", "1 < 2!"}};
  // An empty paragraph stays as an empty line, white space between paragraphs is dropped, and a
  // bullet becomes part of the text. Unknown tags vanish but their content stays, as does a bare
  // "<". What is written may differ from the markup read, so text and looks are compared instead.
  for (const auto& [markup, text] : cases) {
    const MarkedText read = readRichText(markup, {});
    EXPECT_EQ(read.text, text);
    const auto looks = looksOf(read.runs, int(read.text.size()), {});
    const MarkedText again = readRichText(writeRichText(read.text, looks, {}), {});
    EXPECT_EQ(again.text, text);
    EXPECT_TRUE(looksOf(again.runs, int(again.text.size()), {}) == looks) << markup;
  }
}

TEST_F(RichTexts, KeepTheirLooksWhileTheyAreEdited) {
  RichTextEditor* editor = show(make<RichTextEditor>());
  editor->setHtmlText("<b>Pump</b> runs<br>now");
  for (int round = 0; round < 3; ++round) frame();
  TextField& field = editor->textArea().textField();
  FormattingBar& bar = *editor->formattingBar();
  // The insertion at 4 takes the bold of "Pump" and moves the rest by two: "runs" is then 7 to 11,
  // and "now" is 12 to 15.
  field.setSelection(4, 4);
  field.editor().insert(" 2");
  field.setSelection(7, 11);
  tap(bar.italicButton());
  field.setSelection(15, 15);
  tap(bar.alignButton(TextAlign::Right));
  EXPECT_GT(field.caretRect(12).x(), 200);
  tap(bar.bulletButton());
  // Nothing is selected, so the underline applies to what is typed next, the "!".
  tap(bar.underlineButton());
  field.editor().insert("!");
  EXPECT_EQ(editor->htmlText(),
            R"(<P ALIGN="LEFT"><B>Pump 2</B> <I>runs</I></P><LI ALIGN="RIGHT">now<U>!</U></LI>)");
}

TEST_F(RichTexts, TabTypesATabWhereItIsAskedFor) {
  BTextArea* area = show(make<BTextArea>());
  area->setUseTab(true);
  area->setText("abc");
  area->setFocus();
  // The tab goes in before the selected "bc" without replacing it, the caret ends behind it at 2,
  // and the focus stays in the area.
  area->setSelection(1, 3);
  pressKey(KeyCode::Tab);
  EXPECT_EQ(area->text(), "a\tbc");
  EXPECT_EQ(area->selectionEnd(), 2);
  EXPECT_EQ(Stage::instance().focus(), area);
}

TEST_F(RichTexts, TheRedBorderOfAnInputGivesItsStylesBack) {
  BTextInput* input = show(make<BTextInput>());
  input->setStyle("focusThickness"_n, 3);
  // The second round shows that the saved styles survive being put back and are not overwritten by
  // those of the red border.
  for (int round = 0; round < 2; ++round) {
    input->setDrawBorder(true);
    EXPECT_EQ(input->getStyle("borderStyle"_n).toText(), "none");
    input->setDrawBorder(false);
    EXPECT_EQ(input->getStyle("borderStyle"_n).toText(), "solid");
    EXPECT_EQ(input->number("focusThickness"_n), 3);
  }
}

}  // namespace
}  // namespace sarvik
