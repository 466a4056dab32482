/*
 * Keeps the list of pages and builds the parts they are made of. A page's constructor puts its
 * address into one shared list, and Page::all() hands that out sorted. The helpers add a styled
 * container to a parent and return a reference to it, so calls nest: a row or page takes cards,
 * and a card takes lines and captions.
 */
#include "page.h"

#include <algorithm>

#include "toolkit/controls/text/label.h"
#include "toolkit/controls/text/text.h"

namespace sarvik::gallery {

namespace {
constexpr double textMargin = 2;  // that text fields keep around their text

// Pages are constants in several source files, and C++ leaves the order of their construction
// across files open. A static inside a function is built at its first use, so the list exists
// whichever page comes first.
std::vector<const Page*>& pages() {
  static std::vector<const Page*> pages;
  return pages;
}
}  // namespace

Page::Page(int place, const char* title, const char* subtitle, std::function<void(Box& page)> fill)
    : place(place),
      title(QString::fromUtf8(title)),
      subtitle(QString::fromUtf8(subtitle)),
      fill(std::move(fill)) {
  // The address is stored, so a page must stay where it was built. A copy would not be entered.
  pages().push_back(this);
}

std::vector<const Page*> Page::all() {
  // Sorts the shared list itself and returns a copy of it. Pages with equal places would have no
  // settled order.
  std::sort(pages().begin(), pages().end(), [](const Page* a, const Page* b) { return a->place < b->place; });
  return pages();
}

Box& addRow(Box& parent) {
  HBox* row = parent.add(make<HBox>());
  row->setPercentWidth(100);
  row->setClipContent(false);
  row->setStyle("horizontalGap"_n, 16);
  return *row;
}

Box& addCard(Box& parent, const QString& title, const QString& note) {
  VBox* card = parent.add(make<VBox>());
  card->setPercentWidth(100);
  // In a row the cards stretch to one common height. Below one another each keeps the height of
  // its content.
  if (parent.direction() == QLatin1String("horizontal")) card->setPercentHeight(100);
  const std::pair<Name, Value> styles[] = {
      {"backgroundColor"_n, 0xFFFFFF}, {"borderStyle"_n, "solid"},    {"borderColor"_n, 0xE1E6E8},
      {"cornerRadius"_n, 6},           {"dropShadowEnabled"_n, true}, {"verticalGap"_n, 12},
      {"paddingLeft"_n, 18},           {"paddingRight"_n, 18},        {"paddingTop"_n, 14},
      {"paddingBottom"_n, 18}};
  for (const auto& [name, value] : styles) card->setStyle(name, value);
  Label* label = card->add(make<Label>());
  label->setText(title);
  label->setStyle("fontSize"_n, 15);
  label->setStyle("fontWeight"_n, "bold");
  // Minus 2 cancels the margin inside the text field, so the letters line up with the other
  // content of the card.
  label->setStyle("paddingLeft"_n, -textMargin);
  if (!note.isEmpty()) addCaption(*card, note);
  return *card;
}

Box& addLine(Box& card) {
  HBox* line = card.add(make<HBox>());
  line->setPercentWidth(100);
  line->setClipContent(false);
  line->setStyle("horizontalGap"_n, 12);
  line->setStyle("verticalAlign"_n, "middle");
  return *line;
}

void addCaption(Box& parent, const QString& text) {
  Text* caption = parent.add(make<Text>());
  caption->setText(text);
  caption->setPercentWidth(100);
  caption->setStyle("color"_n, 0x6A7880);
  caption->setStyle("paddingLeft"_n, -textMargin);
}

Value picture(Picture picture, uint32_t color) {
  auto shape = make<Shape>();
  Drawing& drawing = shape->drawing();
  // Nothing of this square is seen, but it makes the shape cover 16 by 16 pixels, however little
  // the lines fill.
  drawing.fillRect({0, 0, 16, 16}, 0, 0);
  drawing.lineStyle(1.6, color);
  switch (picture) {
    case Picture::Plus:
      drawing.polyline({{8, 3}, {8, 13}});
      drawing.polyline({{3, 8}, {13, 8}});
      break;
    case Picture::Gear:
      drawing.circle(8, 8, 3);
      // Eight teeth, 45 degrees apart, run from radius 5 to 7 around the middle. Tooth 0 goes from
      // (13, 8) to (15, 8), clear of the circle of radius 3.
      for (int tooth = 0; tooth < 8; ++tooth) {
        const QPointF direction(std::cos(tooth * M_PI / 4), std::sin(tooth * M_PI / 4));
        drawing.polyline({QPointF(8, 8) + direction * 5, QPointF(8, 8) + direction * 7});
      }
      break;
    case Picture::Bell:
      drawing.polyline({{2.5, 12}, {13.5, 12}});
      drawing.moveTo(4, 12);
      drawing.lineTo(4, 8);
      // Two mirrored curves meet at (8, 3) and form the dome between the straight sides at x 4 and
      // 12.
      drawing.curveTo(4, 3, 8, 3);
      drawing.curveTo(12, 3, 12, 8);
      drawing.lineTo(12, 12);
      drawing.polyline({{7, 14.5}, {9, 14.5}});
      break;
    case Picture::Bulb:
      drawing.circle(8, 6.5, 4);
      drawing.polyline({{6.5, 12.5}, {9.5, 12.5}});
      drawing.polyline({{7, 14.5}, {9, 14.5}});
      break;
  }
  return shape;
}

}  // namespace sarvik::gallery
