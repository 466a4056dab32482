/*
 * Arranges a panel's tool buttons in a row at the right end and gives the room left of them to a
 * caption. The box lays out its children first; then the caption and the painted ground are fitted
 * to where the first button came to lie. The bar finds its panel through its owner and takes the
 * ground's colour from the panel's header.
 */
#include "docking/panels/title_hbox.h"

#include "core/class_info.h"
#include "docking/looks/dock_colors.h"
#include "docking/looks/tool_button.h"
#include "docking/panels/title_panel.h"
#include "toolkit/styles/built_in_styles.h"

namespace sarvik {

KV_REGISTER(TitleHBox, HBox, "net.pranto.mx.dockable")
    .inheritedStyle("color", StyleType::Color, DockColors::quiet)
    .style("horizontalAlign", StyleType::Text, "right")
    .style("verticalAlign", StyleType::Text, "middle")
    .style("horizontalGap", StyleType::Number, 2 * ToolButton::reach)
    .style("paddingRight", StyleType::Number, ToolButton::reach + 2);

static const BuiltInStyles framelessTitleStyles(".FramelessTitle", {{"backgroundColor", DockColors::slate},
                                                                    {"backgroundAlpha", 0.9},
                                                                    {"color", 0xFFFFFF}});

TitleHBox::TitleHBox() : caption_(make<Label>()) {
  setHorizontalScrollPolicy(QStringLiteral("off"));
  setVerticalScrollPolicy(QStringLiteral("off"));
  // Starts unseen; the panel raises the alpha when it fades the bar in.
  setAlpha(0);
  caption_->setStyle("paddingLeft"_n, 4);
  // Presses and moves over the title count as the bar's own.
  caption_->setMouseEnabled(false);
  caption_->setMouseChildren(false);
  caption_->setVisible(false);
  addChrome(caption_);
}

TitlePanel* TitleHBox::panel() const {
  return dynamic_cast<TitlePanel*>(owner());
}

void TitleHBox::updateDisplay(QSizeF size) {
  HBox::updateDisplay(size);
  const std::vector<Component*> buttons = inLayout(*this);
  // The caption ends one reach before the first button, which the box's layout above must have
  // placed by then.
  const double tools = buttons.empty() ? size.width() : buttons.front()->x() - ToolButton::reach;
  caption_->setActualSize(std::max(0.0, tools), size.height());
  drawing().clear();
  drawing().fillRect(QRectF(QPointF(), size), 0, 0);  // takes the pointer

  // The buttons cover a title that is too long.
  const std::vector<uint32_t> header = panel() ? panel()->colors("headerColors"_n) : std::vector<uint32_t>();
  if (caption_->visible() || header.empty() || buttons.empty()) return;
  constexpr double inset = 4;
  drawing().fillRect(QRectF(QPointF(tools, inset), QPointF(size.width() - inset, size.height() - inset)),
                     header.front());
}

}  // namespace sarvik
