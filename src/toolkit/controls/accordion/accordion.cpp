/*
 * Stacks pages under headers and slides from one open page to the next. Each page has a section,
 * found by the child and not by its index, with its header and its share of the free height.
 * Clicks and keys only set the selected index; commitProperties() sees that the selection differs
 * from opened_ and calls open(), whose tween moves the shares, and updateDisplay() turns these
 * into places and heights.
 */
#include "toolkit/controls/accordion/accordion.h"

#include "core/class_info.h"
#include "toolkit/effects/tween.h"
#include "toolkit/input/input_events.h"
#include "toolkit/input/key_steps.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(Accordion, ViewStack, "")
    .method("getHeaderAt", &Accordion::getHeaderAt)
    .style("headerStyleName", StyleType::Text)
    .style("headerHeight", StyleType::Number)
    .style("headerColor", StyleType::Color)
    .style("openDuration", StyleType::Number, 250)
    .style("backgroundColor", StyleType::Color, 0xFFFFFF)
    .style("borderColor", StyleType::Color, 0xAAB3B3)
    .style("borderStyle", StyleType::Text, "solid")
    .style("focusThickness", StyleType::Number, 2);

Accordion::Accordion() {
  setTabEnabled(true);
  addEventListener("keyDown"_n, Listener(this, &Accordion::keyPressed));
}

// --- pages ---

AccordionHeader* Accordion::getHeaderAt(int index) const {
  const Section* section = sections_.find(getChildAt(index));
  return section ? section->header.get() : nullptr;
}

Node* Accordion::addChildAt(Node* child, int index) {
  const Ref<Node> kept = child;
  ViewStack::addChildAt(child, index);
  // The base may have put the child elsewhere, and then it gets no header here.
  if (child->parent() != this) return child;
  const auto header = make<AccordionHeader>();
  header->setItem(child);
  header->setStyleName(headerStyleName());
  // The index is looked up at the click, since pages may have moved since they were added.
  header->addEventListener("click"_n,
                           Listener(this, [this, child](Event&) { setSelectedIndex(getChildIndex(child)); }));
  sectionOf(child).header = addChrome(header);
  return child;
}

Ref<Node> Accordion::removeChild(Node* child) {
  const Ref<Node> kept = child;
  if (const Section* section = sections_.find(child)) {
    // The running tween ends while the section still exists, so the remaining pages are not left
    // halfway.
    Tween::finish(this);
    removeChrome(section->header);
    sections_.remove(child);
  }
  // With nothing opened, open() gives the next selected page its height without an animation.
  if (child == opened_) opened_ = nullptr;
  return ViewStack::removeChild(child);
}

// --- opening ---

void Accordion::commitProperties() {
  ViewStack::commitProperties();
  if (selectedChild() != opened_) open(selectedChild());
}

// From wherever the pages stand: an opening that is under way turns round without a jump.
void Accordion::open(Component* page) {
  // Must be read before opened_ is replaced.
  const bool isSeenToOpen = initialized() && opened_;
  opened_ = page;
  std::vector<std::pair<WeakRef<Node>, double>> starts;
  for (Node* child : getChildren()) {
    sectionOf(child).header->setSelected(child == page);
    starts.emplace_back(child, sectionOf(child).share);
  }
  const auto moveOn = [this, starts](double way) {
    for (const auto& [child, start] : starts) {
      Section* section = sections_.find(child);
      if (!section) continue;
      // Turning back to A when A stands at 0.25 and B at 0.75 gives 0.625 and 0.375 halfway: the
      // sum stays 1, so the pages keep filling the room.
      section->share = std::lerp(start, child == opened_ ? 1.0 : 0.0, way);
      if (child != opened_ && start > 0) child->showSilently(section->share > 0);
    }
    invalidateDisplay();
  };
  // Shows closing pages that still have height again before the first step of the tween; they are
  // hidden once their share reaches 0.
  moveOn(0);
  Tween::start(this, isSeenToOpen ? number("openDuration"_n) : 0,
               {{.member = "opening"_n, .to = 1, .read = [] { return 0.0; }, .write = moveOn}},
               {.easing = easing(QStringLiteral("Cubic.easeOut"))});
}

void Accordion::keyPressed(KeyboardEvent& event) {
  const int index = KeySteps{numChildren()}.indexAfter(event.keyCode(), selectedIndex());
  // Keys that bubble up from within a page are left alone, so a field there keeps its arrows.
  if (event.target() != this || index < 0) return;
  event.preventDefault();
  setSelectedIndex(index);
}

void Accordion::drawFocus(bool shown) {
  ViewStack::drawFocus(shown && !Stage::instance().isFocusedByPointer());
}

// --- layout ---

void Accordion::styleChanged(Name name) {
  ViewStack::styleChanged(name);
  for (Node* page : getChildren()) {
    const Section* section = sections_.find(page);
    // A page joins the children before addChildAt() makes its header, so a style change in between
    // finds no section.
    if (!section) continue;
    section->header->setStyleName(headerStyleName());
    section->header->restyle(name);
  }
}

double Accordion::headerHeight() const {
  double highest = 0;
  for (int i = 0; i < numChildren(); ++i) highest = std::max(highest, getHeaderAt(i)->preferredHeight());
  // The style wins over the highest header; either way all headers share one height.
  return std::max(0.0, number("headerHeight"_n, highest));
}

Layout::Measure Accordion::measureAround(const Layout::Measure& page) const {
  const Layout::Measure size = ViewStack::measureAround(page);
  const Edges edges = viewMetrics();
  QSizeF widest(0, 0);
  for (int i = 0; i < numChildren(); ++i)
    widest = widest.expandedTo({getHeaderAt(i)->preferredWidth() + edges.left + edges.right, 0});
  const QSizeF headers(0, numChildren() * headerHeight());
  // Three headers of 24 add 72 to both heights. Wide headers widen only the preferred size.
  return {(size.preferred + headers).expandedTo(widest), size.minimum + headers};
}

void Accordion::updateDisplay(QSizeF size) {
  ViewStack::updateDisplay(size);
  if (numChildren() == 0) return;
  const QRectF inside = contentClip(), content = contentRect();
  // Headers that have no room get lower: all pages can still be opened.
  const double header = std::clamp(std::floor(inside.height() / numChildren()), 0.0, headerHeight());
  // With 400 inside and four headers of 25, 300 remain. If the second page is open, headers stand
  // at 0, 25, 350 and 375.
  const double room = std::max(0.0, inside.height() - numChildren() * header);
  const double padding = inside.height() - content.height();
  double shares = 0;
  for (int i = 0; i < numChildren(); ++i) {
    const Section& section = sectionOf(getChildAt(i));
    // Rounding the running sum and not each height leaves no gaps: two halves of 301 become 151
    // and 150.
    const double above = std::round(room * shares);
    shares += section.share;
    section.header->setActualSize(inside.width(), header);
    section.header->move(inside.x(), inside.y() + i * header + above);
    auto* page = dynamic_cast<Component*>(getChildAt(i));
    if (!page || !page->visible()) continue;
    page->setActualSize(content.width(), std::max(0.0, std::round(room * shares) - above - padding));
    page->move(content.x(), content.y() + (i + 1) * header + above);
  }
}

}  // namespace sarvik
