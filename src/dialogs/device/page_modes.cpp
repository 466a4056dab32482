/*
 * Offers page layouts as radio buttons drawn as cards. pageModes() supplies label, value and
 * picture of each, PageModes makes one button per offered mode, and chosen() reads the value back
 * from the selected button. The buttons share a group name.
 */
#include "dialogs/device/page_modes.h"

#include "toolkit/design/design.h"

namespace sarvik {

namespace {

struct PageMode {
  const char* label;
  const char* orientation;
  std::vector<QRectF> outlines;  // of its picture, around the middle
};

std::vector<PageMode> pageModes() {
  // Each outline is x, y, width and height: {-20, -30, 40, 60} reaches from -20 to 20 across and
  // from -30 to 30 down. The single page has one wide box above two half as wide.
  return {{"Portrait", "Portrait", {{-20, -30, 40, 60}}},
          {"Landscape", "Landscape", {{-30, -20, 60, 40}}},
          {"Single Bitmap", "orientSingle", {{-30, -20, 60, 20}, {-30, 0, 30, 20}, {0, 0, 30, 20}}}};
}

// A card with the picture of a page over its name, all of which takes the finger.
class PageModeButton : public RadioButton {
 public:
  explicit PageModeButton(const PageMode& mode) : outlines_(mode.outlines) {
    setLabel(mode.label);
    setValue(mode.orientation);
    setGroupName("pageOrientation");
    setPercentWidth(100);
    setMinWidth(0);
    setHeight(108);
    setStyle("icon"_n, nullptr);
    setStyle("textAlign"_n, "center");
    setStyle("fontSize"_n, Design::smallFont);
    setStyle("paddingTop"_n, 76);
    // Line width and colours depend on the selection, so the card must be drawn anew when it
    // changes.
    addEventListener("change"_n, Listener(this, &PageModeButton::invalidateDisplay));
  }

 protected:
  void updateDisplay(QSizeF size) override {
    RadioButton::updateDisplay(size);
    Drawing& card = drawing();
    card.clear();
    card.lineStyle(selected() ? 2 : 1, selected() ? Design::accent : Design::hairline);
    card.roundRect(QRectF(QPointF(), size).adjusted(1, 1, -1, -1), Design::radius);
    card.lineStyle(2, selected() ? Design::accent : 0xCCCCCC);
    // The middle of the picture lies 42 below the top. The tallest outline, 60 high, thus covers
    // 12 to 72 and ends above the label, whose padding is 76.
    for (const QRectF& outline : outlines_)
      card.roundRect(outline.translated(std::round(size.width() / 2), 42), 2);
    card.noLine();
  }

 private:
  std::vector<QRectF> outlines_;
};

}  // namespace

PageModes::PageModes(Offer offer, const QString& chosen) {
  setPercentWidth(100);
  setClipContent(false);
  setStyle("horizontalGap"_n, 6);
  std::vector<PageMode> modes = pageModes();
  // Relies on the single page being last in pageModes().
  if (offer == Offer::Orientations) modes.pop_back();
  const bool isOffered =
      std::ranges::any_of(modes, [&](const PageMode& mode) { return chosen == mode.orientation; });
  for (const PageMode& mode : modes) {
    buttons_.emplace_back(add(make<PageModeButton>(mode)));
    // One card starts out selected: "orientSingle" among mere orientations falls back to
    // "Landscape".
    buttons_.back()->setSelected((isOffered ? chosen : "Landscape") == mode.orientation);
  }
}

QString PageModes::chosen() const {
  const auto button = std::ranges::find_if(buttons_, [](const auto& one) { return one->selected(); });
  return button == buttons_.end() ? "Landscape" : (*button)->value().toText();
}

}  // namespace sarvik
