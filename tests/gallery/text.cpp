/*
 * Shows text that is read and text that is typed: labels, single-line inputs, a text area, and
 * inputs inside transformed canvases. Each fill function serves one card, and the four cards stand
 * in two rows. addInput gives the inputs of the second card a common look, while those in the
 * scaled canvases are made directly and keep their default style.
 */
#include "toolkit/controls/text/text.h"
#include "page.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/controls/text/text_area.h"
#include "toolkit/controls/text/text_input.h"

namespace sarvik::gallery {

namespace {

TextInput* addInput(Box& card, const QString& prompt) {
  TextInput* input = card.add(make<TextInput>());
  input->setPercentWidth(100);
  input->setHeight(34);
  input->setPrompt(prompt);
  for (Name side : {"paddingLeft"_n, "paddingRight"_n}) input->setStyle(side, 6);
  input->setStyle("paddingTop"_n, 6);
  input->setStyle("cornerRadius"_n, 4);
  return input;
}

void fillLabels(Box& card) {
  // The texts are read as UTF-8 because of the degree sign, which takes two bytes there and would
  // come out as two characters if read as Latin-1.
  for (const auto& [size, text] : {std::pair(11, "Supply air temperature"),
                                   std::pair(16, "Supply air temperature"), std::pair(24, "21.5 °C")}) {
    Label* label = card.add(make<Label>());
    label->setText(QString::fromUtf8(text));
    label->setStyle("fontSize"_n, size);
  }
  Label* cut = card.add(make<Label>());
  cut->setText(QStringLiteral("A label that is cut where its room ends says the rest in its tip"));
  // The fixed width is what makes this label too narrow for its text. Without it the label could
  // grow and nothing would be cut.
  cut->setWidth(240);
  Label* marked = card.add(make<Label>());
  marked->setHtmlText(
      QStringLiteral("<b>Bold</b>, <i>italic</i>, <u>underlined</u> and <font color=\"#D9534F\">red</font>"));
}

void fillInputs(Box& card) {
  addInput(card, QStringLiteral("Name"));
  // The restriction is a range of characters, so "0-9" admits the ten digits and no sign or
  // decimal point.
  addInput(card, QStringLiteral("Only digits"))->setRestrict(QStringLiteral("0-9"));
  TextInput* password = addInput(card, QStringLiteral("Password"));
  password->setDisplayAsPassword(true);
  password->setText(QStringLiteral("not a secret"));
  // It gets an empty prompt, as its text is set right away and a prompt would have no empty field
  // to stand in.
  TextInput* disabled = addInput(card, {});
  disabled->setText(QStringLiteral("Not available"));
  disabled->setEnabled(false);
}

void fillAreas(Box& card) {
  TextArea* area = card.add(make<TextArea>());
  area->setPercentWidth(100);
  area->setHeight(130);
  // The pieces join into one string. The sole line breaks in it are the two blank lines between
  // paragraphs, so the rest of the wrapping is left to the area.
  area->setText(
      QStringLiteral("Several lines to type into. They are broken where the width ends, and scrolled by the "
                     "wheel or a finger when "
                     "there are more of them than fit.\n\nThe pump of the second circuit runs between 6:00 "
                     "and 21:00. Outside these "
                     "hours it is started by the frost guard alone.\n\nService: first Monday of each month. "
                     "Filters are changed when "
                     "the pressure across them has doubled, at the latest after half a year."));
}

// Fields keep working when a canvas around them is scaled and turned.
void fillScaled(Box& card) {
  Canvas* canvas = card.add(make<Canvas>());
  canvas->setPercentWidth(100);
  // A minimum of zero lets the canvas become narrower than its content, which reaches beyond x
  // 400, so that the fields do not dictate the width of the card.
  canvas->setMinWidth(0);
  canvas->setHeight(150);
  // A turned field leaves the upright bounds of its canvas, and clipping would cut its corners.
  canvas->setClipContent(false);
  // The first field is 145 * 1.5 = 217.5 wide and so ends before the second begins at 250. The
  // second is 174 long, and its 8 degrees lower the far end by about 24.
  for (const auto& [x, scale, turn] : {std::tuple(0.0, 1.5, 0.0), std::tuple(250.0, 1.2, 8.0)}) {
    Canvas* scaled = canvas->add(make<Canvas>());
    scaled->setX(x);
    scaled->setY(16);
    scaled->setScaleX(scale);
    scaled->setScaleY(scale);
    scaled->setRotation(turn);
    // The input has no scale or turn of its own and gets both from the canvas around it.
    TextInput* input = scaled->add(make<TextInput>());
    input->setText(QStringLiteral("Type here"));
    input->setWidth(145);
  }
}

const Page textPage(20, "Text", "Shown, cut, wrapped and typed", [](Box& page) {
  Box& first = addRow(page);
  fillLabels(addCard(first, QStringLiteral("Labels")));
  fillInputs(addCard(first, QStringLiteral("Text inputs")));
  Box& second = addRow(page);
  fillAreas(addCard(second, QStringLiteral("Text area")));
  fillScaled(addCard(second, QStringLiteral("In scaled canvases")));
});

}  // namespace

}  // namespace sarvik::gallery
