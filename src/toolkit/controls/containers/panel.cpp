/*
 * Puts a title bar above a container's content and an optional control bar below it, and takes
 * room for both through the border metrics. measure() sets the two heights, borderMetrics() adds
 * them to the container's own edges and layoutChrome() places the bars by them, so a new height
 * counts only once measuring has run. The control bar has no field of its own: controlBar() finds
 * it among the decoration each time.
 */
#include "toolkit/controls/containers/panel.h"

#include "core/class_info.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/containers/panel_skin.h"

namespace sarvik {

KV_REGISTER(Panel, Container, "")
    .element("mx", "Panel")
    .property("title", &Panel::title, &Panel::setTitle)
    .property("titleIcon", &Panel::titleIcon, &Panel::setTitleIcon)
    .property("layout", &Panel::arrangement, &Panel::setArrangement)
    .style("borderSkin", StyleType::Class, PanelSkin::staticClass())
    .style("borderStyle", StyleType::Text, "solid")
    .style("borderThicknessLeft", StyleType::Number)
    .style("borderThicknessTop", StyleType::Number)
    .style("borderThicknessRight", StyleType::Number)
    .style("borderThicknessBottom", StyleType::Number)
    .style("cornerRadius", StyleType::Number, 4)
    .style("backgroundColor", StyleType::Color, 0xFFFFFF)
    .style("dropShadowEnabled", StyleType::Boolean, true)
    .style("headerHeight", StyleType::Number)
    .style("headerColors", StyleType::List, make<List>(std::vector<Value>{0xFFFFFF, 0xEBEEEE}))
    .style("footerColors", StyleType::List, make<List>(std::vector<Value>{0xF7F8F8, 0xEBEEEE}))
    .style("titleStyleName", StyleType::Text)
    .style("horizontalGap", StyleType::Number, 8)
    .style("verticalGap", StyleType::Number, 6)
    .style("horizontalAlign", StyleType::Text, "left")
    .style("verticalAlign", StyleType::Text, "top")
    .event("close");

Panel::Panel() : titleBar_(make<TitleBar>()) {
  setLayout(std::make_unique<BoxLayout>(true));
  addChrome(titleBar_);
}

void Panel::setTitle(const QString& title) {
  assign(title_, title, "title"_n, [this] { titleBar_->setTitle(title_); });
}

void Panel::setTitleIcon(const Value& icon) {
  assign(titleIcon_, icon, "titleIcon"_n, [this] { titleBar_->setIcon(titleIcon_); });
}

void Panel::setArrangement(const QString& arrangement) {
  // Words other than "absolute" and "horizontal" end up as a vertical box.
  assign(arrangement_, arrangement, "layout"_n, [this] {
    if (arrangement_ == QLatin1String("absolute"))
      setLayout(std::make_unique<AbsoluteLayout>());
    else
      setLayout(std::make_unique<BoxLayout>(arrangement_ != QLatin1String("horizontal")));
  });
}

// --- the control bar ---

ControlBar* Panel::controlBar() const {
  for (const Ref<Node>& child : children().above)
    if (auto* bar = dynamic_cast<ControlBar*>(child.get())) return bar;
  return nullptr;
}

Node* Panel::addChildAt(Node* child, int index) {
  // For a control bar the index is ignored, since it does not stand among the children. There is
  // one at most: a second takes the place of the first.
  if (!dynamic_cast<ControlBar*>(child)) return Container::addChildAt(child, index);
  if (ControlBar* old = controlBar()) removeChrome(old);
  // The skin paints the footer by the bar it finds, so it has to be drawn again when the bar comes
  // or goes.
  if (border()) border()->invalidateDisplay();
  return addChrome(Ref<Node>(child));
}

Ref<Node> Panel::removeChild(Node* child) {
  if (!child || child != controlBar()) return Container::removeChild(child);
  // Removing the bar may drop the last other reference to it; this one keeps it alive until it is
  // returned.
  const Ref<Node> kept = child;
  removeChrome(child);
  if (border()) border()->invalidateDisplay();
  invalidateSize();
  invalidateDisplay();
  return child;
}

// --- passes ---

Edges Panel::borderMetrics() const {
  // With a frame of 1, a header of 30 and a footer of 40, the content starts 31 from the top and
  // ends 41 from the bottom.
  return Container::borderMetrics() + Edges{0, headerHeight_, 0, footerHeight_};
}

void Panel::measure() {
  const ControlBar* bar = controlBar();
  // The title bar's own height is used where the style gives none, and a negative style value
  // counts as 0, which hides the title bar in layoutChrome().
  const double header = std::max(0.0, number("headerHeight"_n, titleBar_->preferredHeight()));
  // Stores the new height and compares the old one in a single step; the skin and the layout are
  // only disturbed by a real change.
  if (std::exchange(headerHeight_, header) != header) {
    if (border()) border()->invalidateDisplay();
    invalidateDisplay();
  }
  // Both heights are set before the base class measures, so that borderMetrics() already answers
  // with the new ones.
  footerHeight_ = bar ? bar->preferredHeight() : 0;
  Container::measure();
  const Edges line = Container::borderMetrics();
  const double title = headerHeight() > 0 ? titleBar_->preferredWidth() : 0;
  // Only the width is raised, so that neither bar is wider than the panel asks for. A title of 180
  // and a bar of 220 in a frame of 1 need 222. A hidden title does not count.
  raiseMeasured(std::max(title, bar ? bar->preferredWidth() : 0) + line.left + line.right, 0);
}

void Panel::layoutChrome(QSizeF size) {
  Container::layoutChrome(size);
  const Edges line = Container::borderMetrics();
  const double width = std::max(0.0, size.width() - line.left - line.right);
  titleBar_->setVisible(headerHeight() > 0);
  titleBar_->setActualSize(width, headerHeight());
  titleBar_->move(line.left, line.top);
  if (ControlBar* bar = controlBar()) {
    // The skin reads the footer from the bar's actual height, so this comparison has to come
    // before setActualSize() changes it.
    if (border() && bar->height() != footerHeight_) border()->invalidateDisplay();
    bar->setActualSize(width, footerHeight_);
    bar->move(line.left, size.height() - line.bottom - bar->height());
  }
}

void Panel::styleChanged(Name name) {
  Container::styleChanged(name);
  // Passed on at every style change, whatever its name, because the title bar does not read this
  // style itself.
  titleBar_->setStyleName(getStyle("titleStyleName"_n));
}

}  // namespace sarvik
