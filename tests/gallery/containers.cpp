/*
 * Shows how containers place their children: boxes that align or share their width, a canvas
 * larger than its frame, and two panels with different styles. Plain coloured blocks from one
 * helper stand in for content. The page puts the first two into cards, while the panels go
 * straight into a row, as they bring their own frame and title.
 */
#include "page.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/containers/panel.h"
#include "toolkit/controls/rule.h"
#include "toolkit/controls/spacer.h"
#include "toolkit/controls/text/label.h"

namespace sarvik::gallery {

namespace {

// The block has no parent yet, so it is returned as a counted reference and lives on once a
// container has taken it.
Ref<Canvas> makeBlock(uint32_t color, double width, double height) {
  auto block = make<Canvas>();
  block->setWidth(width);
  block->setHeight(height);
  block->setStyle("backgroundColor"_n, color);
  block->setStyle("cornerRadius"_n, 3);
  return block;
}

constexpr uint32_t blue = 0x7FC4EE, green = 0x9BD3A0, orange = 0xF2C185;

void fillBoxes(Box& card) {
  for (const char* align : {"left", "center", "right"}) {
    HBox* row = card.add(make<HBox>());
    row->setPercentWidth(100);
    row->setStyle("horizontalAlign"_n, align);
    row->setStyle("verticalAlign"_n, "middle");
    row->setStyle("backgroundColor"_n, 0xF4F6F7);
    for (Name side : {"paddingLeft"_n, "paddingRight"_n, "paddingTop"_n, "paddingBottom"_n})
      row->setStyle(side, 8);
    // Three widths of 56 leave room in a row of full width, which makes the horizontal alignment
    // visible. The unequal heights do the same for the vertical one: beside the block of 32, the
    // block of 20 sits in the middle.
    for (const auto& [color, height] : {std::pair(blue, 20), std::pair(green, 32), std::pair(orange, 26)})
      row->add(makeBlock(color, 56, height));
  }
  card.add(make<Rule>())->setPercentWidth(100);
  HBox* shared = card.add(make<HBox>());
  shared->setPercentWidth(100);
  for (const auto& [color, percent] : {std::pair(blue, 50), std::pair(green, 30), std::pair(orange, 20)}) {
    // The width of 10 is only a start, as the percentage set afterwards decides. The three add up
    // to 100, so they share the row 50 to 30 to 20.
    shared->add(makeBlock(color, 10, 26))->setPercentWidth(percent);
  }
}

void fillScrolling(Box& card) {
  Canvas* canvas = card.add(make<Canvas>());
  canvas->setPercentWidth(100);
  // Lets the canvas become narrower than its blocks, so that it scrolls instead of widening the
  // card.
  canvas->setMinWidth(0);
  canvas->setHeight(230);
  canvas->setStyle("borderStyle"_n, "solid");
  canvas->setStyle("backgroundColor"_n, 0xFAFBFB);
  for (int i = 0; i < 48; ++i) {
    // Three colours over rows of eight shift from row to row: the first row starts with blue, the
    // second, at block 8, with orange.
    Canvas* block = canvas->add(makeBlock(std::array{blue, green, orange}[size_t(i % 3)], 88, 52));
    // Eight blocks to a row; the integer division below gives the row. Block 13 lands at 512, 76.
    // The last one ends at 800, 384, beyond the height of 230, so there is something to scroll.
    block->setX(12 + i % 8 * 100);
    block->setY(12 + i / 8 * 64);
  }
}

void fillPanels(Box& row) {
  Panel* panel = row.add(make<Panel>());
  panel->setTitle(QStringLiteral("Heating circuit 2"));
  panel->setTitleIcon(picture(Picture::Gear));
  panel->setPercentWidth(100);
  panel->setHeight(200);
  for (Name side : {"paddingLeft"_n, "paddingRight"_n, "paddingTop"_n, "paddingBottom"_n})
    panel->setStyle(side, 14);
  for (const char* text : {"Flow: 48.2 °C", "Return: 39.7 °C", "Pump: on"}) {
    Label* label = panel->add(make<Label>());
    // The degree sign takes two bytes in UTF-8, which fromLatin1() would turn into two characters.
    label->setText(QString::fromUtf8(text));
  }
  ControlBar* bar = panel->add(make<ControlBar>());
  // The spacer takes up all the free width and so pushes the buttons to the right end.
  bar->add(make<Spacer>())->setPercentWidth(100);
  for (const char* label : {"Details", "Close"}) {
    Button* button = bar->add(make<Button>());
    button->setLabel(QString::fromLatin1(label));
    button->setHeight(30);
  }

  Panel* dark = row.add(make<Panel>());
  dark->setTitle(QStringLiteral("The same in other styles"));
  dark->setPercentWidth(100);
  dark->setHeight(200);
  const std::pair<Name, Value> styles[] = {{"backgroundColor"_n, 0x2C3A43}, {"color"_n, 0xE8EEF1},
                                           {"borderColor"_n, 0x1D272D},     {"cornerRadius"_n, 10},
                                           {"headerColors"_n, 0x1D272D},    {"borderThicknessTop"_n, 4},
                                           {"paddingLeft"_n, 14},           {"paddingTop"_n, 14}};
  for (const auto& [name, value] : styles) dark->setStyle(name, value);
  // No colour is set on this label on purpose: it has to come from the panel's "color" style.
  Label* label = dark->add(make<Label>());
  label->setText(QStringLiteral("Text takes its colour from the panel"));
}

const Page containersPage(30, "Containers", "Rows, columns, scrolled canvases and panels", [](Box& page) {
  Box& first = addRow(page);
  fillBoxes(addCard(first, QStringLiteral("Boxes"),
                    QStringLiteral("Aligned left, centred, right; shared by percent")));
  fillScrolling(addCard(first, QStringLiteral("Scrolled canvas"),
                        QStringLiteral("By bar, wheel or a finger on the content")));
  fillPanels(addRow(page));
});

}  // namespace

}  // namespace sarvik::gallery
