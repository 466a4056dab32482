/*
 * Shows one child at a time and keeps the choice apart from the display: `selected_` is the page
 * chosen, `shown_` the one visible, and commitProperties() brings the second in line with the
 * first. An index chosen while there are no children waits in `awaited_` until that pass. Whatever
 * may alter the selection, including pages that are added, removed or reordered, runs inside
 * changeSelection(), which compares before and after and announces the differences.
 */
#include "toolkit/controls/containers/view_stack.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ViewStack, Container, "")
    .property("selectedIndex", &ViewStack::selectedIndex, &ViewStack::setSelectedIndex)
    .property("selectedChild", &ViewStack::selectedChild, &ViewStack::setSelectedChild)
    .transient()
    .property("defaultIndex", &ViewStack::defaultIndex, &ViewStack::setDefaultIndex)
    .silent()
    .property("resizeToContent", &ViewStack::resizeToContent, &ViewStack::setResizeToContent)
    .event("change");

class ViewStack::PagesLayout : public Layout {
 public:
  // The stack measures its pages itself in ViewStack::measure(), so this has nothing to add.
  Measure measure(const Container&) const override { return {}; }
  void update(Container& container, QSizeF) const override {
    auto& stack = static_cast<ViewStack&>(container);
    // Under the policy "all", hidden pages are laid out as well; otherwise only the one shown is.
    const bool all = stack.creationPolicy() == QLatin1String("all");
    for (Node* child : stack.getChildren())
      if (auto* page = dynamic_cast<Component*>(child); page && (all || page == stack.shown_))
        stack.layoutPage(*page);
  }
};

ViewStack::ViewStack() {
  setLayout(std::make_unique<PagesLayout>());
}

// --- selection ---

int ViewStack::selectedIndex() const {
  // A waiting index hides the real one, so callers read back what they set.
  return awaited_ >= 0 ? awaited_ : getChildIndex(selected_);
}

Component* ViewStack::selectedChild() const {
  return dynamic_cast<Component*>(getChildAt(selectedIndex()));
}

// Pages that come and go move the index of the selected one as well.
template <class Change>
void ViewStack::changeSelection(Change&& change) {
  const int oldIndex = selectedIndex();
  // Held by reference, because the change may remove this very page and it is still needed for the
  // announcement.
  const Ref<Component> oldPage = selectedChild();
  change();
  const int index = selectedIndex();
  const Ref<Component> page = selectedChild();
  // The first test catches an index that still waits, the second a page chosen but not yet
  // visible. Either needs a commit.
  if (page != selected_ || page != shown_) invalidateProperties();
  if (index != oldIndex) announce("selectedIndex"_n, oldIndex, index);
  if (page != oldPage) announce("selectedChild"_n, oldPage, page);
}

void ViewStack::setSelectedIndex(int index) {
  changeSelection([&] {
    // With no children, 2 is kept as it is and waits. With three children, 9 becomes 2, the last
    // page, and nothing waits any longer.
    awaited_ = numChildren() == 0 ? std::max(index, -1) : -1;
    selected_ = dynamic_cast<Component*>(getChildAt(std::min(index, numChildren() - 1)));
  });
}

void ViewStack::setSelectedChild(Component* page) {
  // A page that is not a child of this stack leaves the selection alone.
  if (const int index = getChildIndex(page); index >= 0) setSelectedIndex(index);
}

void ViewStack::setDefaultIndex(int index) {
  defaultIndex_ = index;
  // Once initialized, the stack only stores the value and its selection stays. The qualified name
  // calls this class's setter, not an override.
  if (!initialized()) ViewStack::setSelectedIndex(index);
}

// --- pages ---

Node* ViewStack::addChildAt(Node* child, int index) {
  changeSelection([&] {
    Container::addChildAt(child, index);
    // Every page starts hidden, and showSelected() reveals the chosen one.
    child->showSilently(false);
    // The first page is chosen by default, but only at the commit, so an index waiting from
    // earlier keeps its claim.
    if (numChildren() == 1 && awaited_ < 0) awaited_ = 0;
  });
  return child;
}

Ref<Node> ViewStack::removeChild(Node* child) {
  const Ref<Node> kept = child;
  // Read before the removal, as it tells where the successor stands. Of three pages, removing the
  // selected one at 1 selects the next, now at 1; removing the one at 2 selects the new last, at
  // 1.
  const int index = getChildIndex(child);
  changeSelection([&] {
    Container::removeChild(child);
    if (index >= 0 && child == selected_)
      selected_ = dynamic_cast<Component*>(getChildAt(std::min(index, numChildren() - 1)));
  });
  if (index < 0) return child;
  if (child == shown_) shown_ = nullptr;
  // Undoes the hiding done by the stack, or the page would stay invisible in its next place.
  child->showSilently(true);
  return child;
}

void ViewStack::setChildIndex(Node* child, int index) {
  // The selected page stays the same, yet its index may differ afterwards and is then announced.
  changeSelection([&] { Container::setChildIndex(child, index); });
}

// --- passes ---

void ViewStack::commitProperties() {
  Container::commitProperties();
  if (awaited_ >= 0 && numChildren() > 0)
    changeSelection([this] {
      // By now the children added since are there: a waiting 2 finds its page among three, but
      // among two it becomes 1.
      selected_ = dynamic_cast<Component*>(getChildAt(std::min(awaited_, numChildren() - 1)));
      awaited_ = -1;
    });
  if (selected_ != shown_) showSelected();
}

void ViewStack::showSelected() {
  // `shown_` is already the new page when the old one is hidden, so listeners see the new state.
  // The references keep both pages alive meanwhile.
  const Ref<Component> old = std::exchange(shown_, selected_).get(), page = shown_.get();
  // What is there from the start was never hidden: it sends no "show" and plays no effect.
  const bool isFirst = !initialized();
  // A page that has gone to another parent is no longer this stack's to hide.
  if (old && old->parent() == this) old->setVisible(false);
  if (page) {
    if (isFirst)
      page->showSilently(true);
    else
      page->setVisible(true);
  }
  if (page) instantiateSelectedChild();
  invalidateSize();
  invalidateDisplay();
  // Sent last, when the new page is already visible.
  if (!isFirst) dispatch("change"_n);
}

void ViewStack::setResizeToContent(bool resize) {
  assign(resizeToContent_, resize, "resizeToContent"_n, [this] { invalidateSize(); });
}

void ViewStack::measure() {
  // Normally the first page measured sets the size for good, so changing pages does not make the
  // stack jump. With resizeToContent, each measuring asks the selected page again.
  if (!isMeasured_ || resizeToContent_) {
    const Component* page = selectedChild();
    const auto* container = dynamic_cast<const Container*>(page);
    page_ = page ? Layout::Measure{{page->preferredWidth(), page->preferredHeight()},
                                   {page->minWidth(), page->minHeight()}}
                 : Layout::Measure{{0, 0}, {0, 0}};
    // A container without children does not count as measured, so the stack asks again at the next
    // measuring, when it may have content.
    isMeasured_ = page && (!container || container->numChildren() > 0);
  }
  // The edges are added outside the stored page size, so a new padding counts even when the page
  // is not measured again. A page of 200 by 100 with 10 on every side gives 220 by 120.
  const Layout::Measure size = measureAround(page_);
  setMeasured(size.preferred.width(), size.preferred.height(), size.minimum.width(), size.minimum.height());
}

Layout::Measure ViewStack::measureAround(const Layout::Measure& page) const {
  const Edges edges = viewMetricsAndPadding();
  const QSizeF around(edges.left + edges.right, edges.top + edges.bottom);
  return {page.preferred + around, page.minimum + around};
}

QRectF ViewStack::contentRect() const {
  return {QPointF(number("paddingLeft"_n), number("paddingTop"_n)), contentSize()};
}

void ViewStack::layoutPage(Component& page) {
  const QRectF room = contentRect();
  // Pages fill the room whatever size they prefer.
  page.setActualSize(room.width(), room.height());
  page.move(room.x(), room.y());
}

}  // namespace sarvik
