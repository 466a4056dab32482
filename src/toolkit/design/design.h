#pragma once

#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/text/text.h"
#include "toolkit/design/glyph.h"

namespace sarvik {
class ListBase;
}

// The look of the program's own surfaces: shell, alerts, toasts and dialogs. It is reached through style
// names only, so controls inside dashboards keep the looks that their documents count on.
//
//   windows      "dialog", "toast", "dropDownPanel"
//   buttons      "blueButton" (the one that Enter presses), "plainButton", "quietButton" (no frame),
//                "nightButton" (on `night`), "onoffButton" (a Switch)
//   texts        "heading", "title", "caption", "hint", "warning"
//   fields       "navigationInput", "dialogField" (see dressField)
//   lists        "choiceList", "dialogMenu"
//   scroll bars  "slimScrollBar", "hiddenScrollBar"
namespace sarvik::Design {

// Each text colour has a contrast of at least 4.5 to 1 on the grounds of its group.
constexpr uint32_t surface = 0xFFFFFF, ground = 0xF2F5F8;
constexpr uint32_t ink = 0x16232E, muted = 0x55646F, accent = 0x0B66C3, danger = 0xB3261E;
constexpr uint32_t hairline = 0xDFE5EA, outline = 0x8494A0;

constexpr uint32_t night = 0x11263A;
constexpr uint32_t onNight = 0xFFFFFF, mutedOnNight = 0xA9BCCD, accentOnNight = 0x5CB3FF;

// Pixels are the window's: the device's density scales them.
constexpr double fingerSize = 48;  // of whatever is pressed
constexpr double margin = 20, gap = 12, radius = 8;
constexpr double smallFont = 14, bodyFont = 16, titleFont = 18, headingFont = 24;

using Styles = std::initializer_list<std::pair<Name, Value>>;

void install();  // enters the style names into the application's sheet
// One more style name; it starts as a copy of `base`.
void define(const QString& name, Styles styles, const QString& base = {});
void pad(Component& component, Edges paddings);
void dressField(Component& field);  // a combo box, stepper or date field: for fingers, as wide as its parent
void dressList(ListBase& list);     // rows for fingers; it fills its parent

Ref<Button> button(const QString& label, const QString& styleName, const Listener& clicked);
Ref<Button> toolButton(Glyph glyph, const QString& tip, const Listener& clicked);  // a square without a frame
void enableTool(Button& tool, bool enabled);
Ref<Label> label(const QString& text, const QString& styleName);
Ref<Text> paragraph(const QString& text, const QString& styleName);  // as wide as its parent

}  // namespace sarvik::Design
