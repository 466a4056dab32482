/*
 * Sets up a scrolling box around one text, which the constructor adds as a child and text() hands
 * out for filling.
 */
#include "environment/reading_area.h"
#include "toolkit/design/design.h"

namespace sarvik {

ReadingArea::ReadingArea() : text_(add(make<Text>())) {
  setPercentWidth(100);
  setPercentHeight(100);
  // With no minimum from its content, the area can be smaller than its text, and the rest is
  // scrolled.
  setMinHeight(0);
  setHorizontalScrollPolicy("off");
  setStyle("borderStyle"_n, "solid");
  setStyle("backgroundColor"_n, 0xFFFFFF);
  setStyle("borderColor"_n, Design::hairline);
  setStyle("fontSize"_n, Design::smallFont);
  setStyle("verticalScrollBarStyleName"_n, "slimScrollBar");
  for (Name side : {"paddingLeft"_n, "paddingTop"_n, "paddingRight"_n, "paddingBottom"_n}) setStyle(side, 10);
  text_->setPercentWidth(100);
}

}  // namespace sarvik
