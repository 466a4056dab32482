/*
 * Checks how text is measured, laid out in a field and read from markup. Expected sizes are mostly
 * worked out from measureLine(), the field's margin and the format, so that measuring, wrapping
 * and the field's own layout are held to the same numbers. Only the first test has absolute
 * widths, and the markup test writes the formatted runs out as one string to compare.
 */
#include <gtest/gtest.h>

#include "toolkit/text/fonts.h"
#include "toolkit/text/text_field.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {
namespace {

// Stored layouts count on these widths: thousandths of the size, as the font's design has them.
TEST(TextMetrics, WidthsAreThoseOfTheFontInProportionToItsSize) {
  // A width is thousandths times size: ten digits at size 40 give 5562 * 40 / 1000 = 222.48. The
  // unknown family must measure like the default one.
  const struct {
    const char* text;
    TextFormat format;
    double thousandths;
  } cases[] = {
      {"0123456789", {}, 5562},
      {"0123456789", {.face = "ArialEmbedded", .size = 40}, 5562},
      {"0123456789", {.face = "No Such Family"}, 5562},
      {"WAVE", {.size = 30}, 2945},
      {"WAVE", {.size = 30, .bold = true}, 3000},
      {"23.5 °C", {.size = 11}, 3346},
  };
  for (const auto& expected : cases) {
    const double size = expected.format.size;
    const double width = measureLine(QString::fromUtf8(expected.text), expected.format).width;
    // The tolerance grows with the size too, so large and small text are held to the same relative
    // precision.
    EXPECT_NEAR(width, expected.thousandths * size / 1000, 0.01 * size) << expected.text;
  }
  // Spacing follows each letter, the last included, which makes 3 * 2 = 6. Leading stands only
  // between lines, so three lines have 2 * 5 = 10 of it.
  EXPECT_EQ(measureLine("abc", {.letterSpacing = 2}).width, measureLine("abc", {}).width + 6);
  EXPECT_EQ(measureText("a\nlonger\nb", {.leading = 5}),
            QSizeF(measureLine("longer", {}).width, 3 * measureLine("a", {}).height + 10));
}

// Plain lines take a short path; a selection, a caret or one Hebrew letter takes the long one.
TEST(TextField, BothWaysOfSettingTextAgree) {
  for (TextAlign align : {TextAlign::Left, TextAlign::Center, TextAlign::Right}) {
    TextFormat format{.size = 13, .align = align, .letterSpacing = 1, .indent = 3};
    auto field = make<TextField>("office AVATAR 11.7 kW", format);
    field->setWidth(200);
    // The room left over beside the text: none of it goes before left-aligned text, half before
    // centred and all before right-aligned text, rounded down to whole pixels.
    const double free = 200 - 2 * TextField::margin - field->textWidth();
    const double left =
        align == TextAlign::Left ? 0 : std::floor(align == TextAlign::Right ? free : free / 2);
    EXPECT_EQ(field->caretRect(0).left(), TextField::margin + 3 + left);
    // The indent of 3 is not added here because textWidth() already includes it.
    EXPECT_NEAR(field->caretRect(field->length()).right(), TextField::margin + left + field->textWidth(), 1);
    EXPECT_EQ(field->caretRect(0).height(), field->textHeight());
  }
  auto field = make<TextField>(QString::fromUtf8("ש"));
  EXPECT_GT(field->textWidth(), 0);
}

// Twice the scale makes a digit of 10 px add 20 to the width. The left edge then stays at 100, the
// middle puts x at 100 - 10 = 90 and the right edge at 100 - 20 = 80. With "none" neither x nor
// the width changes.
TEST(TextField, TakesTheSizeOfItsTextFromTheEdgeThatStays) {
  const struct {
    const char* edge;
    double x;
  } cases[] = {{"left", 100}, {"center", 90}, {"right", 80}, {"none", 100}};
  for (const auto& expected : cases) {
    auto field = make<TextField>();
    field->setX(100);
    // Shrinks the field to its empty text with x still at 100, so that each edge begins from the
    // same state.
    field->setAutoSize("left");
    field->setScaleX(2);
    const double empty = field->width();
    field->setAutoSize(expected.edge);
    TextFormat tenWide{.size = 18};  // a digit is 10 px wide
    field->setFormat(tenWide);
    field->setText("1");
    EXPECT_NEAR(field->x(), expected.x, 0.1) << expected.edge;
    EXPECT_NEAR(field->width(), *expected.edge == 'n' ? empty : empty + 20, 0.1) << expected.edge;
  }
}

// Without wrapping only the newline breaks, which gives two lines. At the width of "one two" the
// first line falls into "one two", "three" and "four", and "five" makes the fourth.
TEST(TextField, BreaksLinesAtItsWidthAndGrowsDownwards) {
  auto field = make<TextField>("one two three four\nfive");
  field->setMultiline(true);
  EXPECT_EQ(field->numLines(), 2);
  field->setWordWrap(true);
  field->setAutoSize("left");
  field->setWidth(measureLine("one two", {}).width + 2 * TextField::margin);
  EXPECT_EQ(field->numLines(), 4);
  EXPECT_EQ(field->height(), 4 * measureLine("one", {}).height + 2 * TextField::margin);
  EXPECT_EQ(field->textHeight(), wrappedHeight(field->text(), {}, field->width() - 2 * TextField::margin));

  // Quarter steps also try widths that are not whole pixels, where rounding could let a line grow
  // past the field.
  for (double width = 20; width < 80; width += 0.25) {
    field->setWidth(width);
    EXPECT_LE(field->textWidth(), width - 2 * TextField::margin) << "it would scroll";
  }
  // Text wrapped at exactly its measured width must not break anew. Were the width rounded down,
  // "62.5 kPa" would part at its space and add a third line.
  for (int size = 6; size <= 60; ++size) {
    const TextFormat format{.size = double(size), .bold = true};
    const QSizeF text = measureText("Air\n62.5 kPa", format);
    EXPECT_EQ(wrappedHeight("Air\n62.5 kPa", format, text.width()), text.height()) << size;
  }
}

// Closing a tag also closes those opened inside it, so after "<b>x<i>y</b>" the z is plain and the
// late "</i>" is ignored. Entities are decoded once: "&amp;lt;" becomes "&lt;" and no further.
// Unknown tags and entities stay as they were written.
TEST(Markup, KnowsItsTagsAndTakesAllElseLiterally) {
  const struct {
    const char* markup;
    const char* shown;  // with its runs in brackets
  } cases[] = {
      {"a <B>bold</B> b", "a [bold]b b"},
      {"<b>x<i>y</b>z</i>", "[x]b[y]biz"},
      {"one<BR/>two<br>three\nfour", "one\ntwo\nthree\nfour"},
      {"<p>one</p><P>two</P>three", "one\ntwo\nthree"},
      {"<li>a<li>b", "\u2022 a\n\u2022 b"},
      {"<font size='20' color=\"red\">big</font>", "[big]20#ff0000"},
      {"<a href='http://host/a?b=1&c=2'>go</a>", "[go]u->http://host/a?b=1&c=2"},
      {"1 < 2 & 3 > 2 <img src='x'> <big>", "1 < 2 & 3 > 2 <img src='x'> <big>"},
      {"&lt;b&gt; &amp;lt; &#176;C &nbsp;&unknown; &#0;", "<b> &lt; \u00B0C \u00A0&unknown; &#0;"},
      {"<b", "<b"},
      {"</b></font>x", "x"},
  };
  for (const auto& expected : cases) {
    const MarkedText marked = readMarkup(QString::fromUtf8(expected.markup), {});
    QString shown;
    int at = 0;
    // Runs must come in order and without overlap, as at marks where the last one ended and the
    // plain text up to the next is copied from there. Letters behind a bracket tell the style,
    // followed by a size other than the default, a colour other than 0 and the link.
    for (const TextRun& run : marked.runs) {
      shown += marked.text.mid(at, run.start - at) + '[' + marked.text.mid(run.start, run.length) + ']';
      if (run.format.bold) shown += 'b';
      if (run.format.italic) shown += 'i';
      if (run.format.underline) shown += 'u';
      if (run.format.size != TextFormat().size) shown += QString::number(run.format.size);
      if (run.format.color) shown += '#' + QString::number(run.format.color, 16);
      if (!run.link.isEmpty()) shown += "->" + run.link;
      at = run.start + run.length;
    }
    EXPECT_EQ((shown + marked.text.mid(at)).toStdString(), expected.shown) << expected.markup;
  }
}

}  // namespace
}  // namespace sarvik
